#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Engine/Objects/Component.h"

namespace Engine {

// The component types that templates can use, by name. Each part of the program registers its own types. An application
// has one such list.
class ComponentTypes {
public:
    struct Type {
        std::function<std::unique_ptr<Component>()> make;
        const RecordType& record;
        // Returns the address to which the offsets of the members are added. Null if the component has another type.
        void* (*members)(Component& component);
        // True if the component needs the place component on its object; see SetPlace.
        bool needsPlace = false;
    };

    template <class T>
    void Add(std::string name) {
        Add<T>(std::move(name), [] { return std::make_unique<T>(); });
    }
    // For a component whose constructor needs a part of the application.
    template <class T, class Make>
    void Add(std::string name, Make make) {
        constexpr bool needsPlace = requires { T::NeedsPlace; };
        const auto members = [](Component& component) -> void* { return dynamic_cast<T*>(&component); };
        m_types.emplace(std::move(name), Type{std::move(make), T::Describe(), members, needsPlace});
    }

    // Sets the place component, which gives an object its place in the interface, such as Area. Templates can set its
    // members directly on an object, as if they were the object's own. It is added to objects that set one of these
    // members, and to objects with a component that declares `NeedsPlace`.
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
