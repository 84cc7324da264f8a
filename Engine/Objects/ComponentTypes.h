#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Engine/Objects/Component.h"

namespace Engine {

// The component types that templates can use, by name.
class ComponentTypes {
public:
    struct Type {
        std::function<std::unique_ptr<Component>()> make;
        const RecordType& record;
        // Returns the address from which `record` counts the offsets of its members. Null if the component has another
        // type.
        void* (*members)(Component& component);
        // True if an object with this component also needs the place component, such as an Area (see `SetPlace`).
        bool needsPlace = false;
    };

    // `parts` are the parameters of the constructor, such as `application.tweens`.
    template <class T, class... Parts>
    void Add(std::string name, Parts&... parts) {
        Add<T>(std::move(name), [&parts...] { return std::make_unique<T>(parts...); });
    }
    template <class T, std::invocable Make>
    void Add(std::string name, Make make) {
        constexpr bool needsPlace = requires { T::NeedsPlace; };
        const auto members = [](Component& component) -> void* { return dynamic_cast<T*>(&component); };
        m_types.emplace(std::move(name), Type{std::move(make), T::Describe(), members, needsPlace});
    }

    // Sets the component type that gives objects their place in the interface, such as Area. Templates can set its
    // members directly on an object, as if they were the object's own. An object gets this component if its template
    // sets one of these members, or if another of its components declares `NeedsPlace`.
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
