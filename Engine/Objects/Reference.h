#pragma once

#include <string>
#include <string_view>

#include "Engine/Objects/Object.h"

namespace Engine {

// A member of a component that refers to another object or component of the same template. The template sets it to a path
// from the component's own object, such as "Panel/Play". ".." is the parent and "." the object itself. "**/Play" finds
// the object at any depth, so that it can be moved without changing the path.
//
//     Reference<Button> play;    <ShopView play="Panel/Play"/>
template <class T>
class Reference {
public:
    Reference() = default;
    Reference(T* target) : m_target(target) {}

    T* Get() const { return m_target.Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    const std::string& Path() const { return m_path; }

    // Called by the template loader once all objects exist.
    bool Resolve(void* owner) {
        if (m_path.empty()) return true;
        auto* object =
            static_cast<Component*>(owner)->Owner().Find(m_path == "." ? std::string_view() : std::string_view(m_path));
        if (!object) return false;
        if constexpr (std::is_same_v<T, Object>) {
            m_target = object;
        } else {
            m_target = object->template Get<T>();
        }
        return m_target.Get() != nullptr;
    }

private:
    friend bool FromText(std::string_view text, Reference& reference) {
        reference.m_path = text;
        return true;
    }

    std::string m_path;
    Handle<T> m_target;
};

}
