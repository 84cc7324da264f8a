#pragma once

#include <stdexcept>
#include <string>

#include "Engine/Composition/Container.h"

namespace Velmora::Controllers {

// The controller to run, and its context.
template <class Controller>
class ControllerBlueprint {
public:
    using Context = typename Controller::Context;

    explicit ControllerBlueprint(Context context = {}) : m_context(std::move(context)) {}

    // Returns a copy whose controller gets its own scope, below the scope of its parent. `Installer` fills that scope
    // with the services that only this controller and its children need.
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
