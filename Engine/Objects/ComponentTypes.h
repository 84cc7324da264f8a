#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Engine/Objects/Component.h"

namespace Engine {

// The components that templates may name. Each room adds its own, and an application has one such list.
class ComponentTypes {
public:
    struct Type {
        std::function<std::unique_ptr<Component>()> make;
        const RecordType& record;
        // From the component to the record that its members are counted from; null if it is of another type.
        void* (*members)(Component& component);
        // Whether it can only stand on an object with a place; see SetPlace.
        bool needsPlace = false;
    };

    template <class T>
    void Add(std::string name) {
        Add<T>(std::move(name), [] { return std::make_unique<T>(); });
    }
    // For a component that needs something from the application.
    template <class T, class Make>
    void Add(std::string name, Make make) {
        constexpr bool needsPlace = requires { T::NeedsPlace; };
        const auto members = [](Component& component) -> void* { return dynamic_cast<T*>(&component); };
        m_types.emplace(std::move(name), Type{std::move(make), T::Describe(), members, needsPlace});
    }

    // The component whose members may be written on `object` itself, as if they were the object's own. It is added to
    // objects that name one of them, and to those with a component that says `NeedsPlace`.
    void SetPlace(std::string_view name) { m_place = Find(name); }
    const Type* Place() const { return m_place; }

    const Type* Find(std::string_view name) const {
        const auto found = m_types.find(name);
        return found == m_types.end() ? nullptr : &found->second;
    }

private:
    std::map<std::string, Type, std::less<>> m_types;
    const Type* m_place = nullptr;
};

}
