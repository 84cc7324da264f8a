#pragma once

#include <stdexcept>
#include <string>

#include "Engine/Composition/Container.h"

namespace Velmora::Controllers {

// Says which controller is to run, and with what.
template <class Controller>
class ControllerBlueprint {
public:
    using Context = typename Controller::Context;

    explicit ControllerBlueprint(Context context = {}) : m_context(std::move(context)) {}

    // The same with a scope of its own below that of its parent, in which `Installer` registers what only this controller
    // and its children need. An installer is any class with a function `Install(Engine::Container&)`.
    template <class Installer>
    ControllerBlueprint InScope() const {
        if (m_installer) {
            throw std::logic_error("Blueprint for '" + std::string(Engine::KeyOf<Controller>()->name) +
                                   "' already has a scope installer.");
        }
        auto blueprint = *this;
        blueprint.m_installer = Engine::KeyOf<Installer>();
        blueprint.m_install = [](Engine::Container& scope) { Installer().Install(scope); };
        return blueprint;
    }

private:
    friend class ControllerRunner;
    Context m_context;
    Engine::TypeKey m_installer = nullptr;
    void (*m_install)(Engine::Container&) = nullptr;
};

}
