#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Math/Matrix3x2.h"
#include "Engine/Objects/Component.h"
#include "Engine/Objects/Lifetime.h"

namespace Engine {

enum class Keep : uint8_t { LocalPlace, WorldPlace };

// A node in the tree of the world.
class Object final : public HandleTarget {
public:
    Object(Engine::World& world, std::string name);
    ~Object();

    Engine::World& World() const { return m_world; }
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    // The order of the children is the order in which the interface draws them and `Find` searches them.
    Object* Parent() const { return m_parent; }
    std::span<const std::unique_ptr<Object>> Children() const { return m_children; }
    Object& AddChild(std::string name);
    Object& AddChild(std::unique_ptr<Object> child);
    void SetParent(Object& parent, Keep keep = Keep::LocalPlace);
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetAsLastSibling() { SetSiblingIndex(SIZE_MAX); }
    bool IsBelow(const Object& ancestor) const;

    // The object at a path of names, such as "Panel/Buttons/Ok", or null. ".." is the parent, an empty path is this
    // object, and "**/Ok" is the first object named Ok at any depth below.
    Object* Find(std::string_view path);

    // Destroys the object and everything below it. Its components are notified and its handles become null at once. The
    // memory is freed at the end of the frame, so that an object can destroy itself.
    void Destroy();

    // `IsActiveSelf` is the object's own switch. `IsActive` is true if this object and all objects above it are switched
    // on.
    bool IsActiveSelf() const { return m_isActiveSelf; }
    bool IsActive() const { return m_isActive; }
    void SetActive(bool isActive);

    // Animations and other work can be tied to this lifetime, so that they end when the object is destroyed or, if they
    // ask for it, already when it becomes inactive. When the object is destroyed, its lifetime ends before the
    // components' `OnDisable` and `OnDestroy` run.
    operator Lifetime&() { return m_lifetime; }

    // Position, rotation and scale relative to the parent.
    Vector3 Position() const { return m_position; }
    Vector3 Rotation() const { return m_rotation; }
    Vector3 Scale() const { return m_scale; }
    void SetPosition(Vector3 position);
    void SetPosition(Vector2 position) { SetPosition(Vector3(position, m_position.z)); }
    void SetRotation(Vector3 degrees);
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale(Vector3(scale, scale, scale)); }

    const Matrix3x2& WorldMatrix() const;
    Vector2 WorldPosition() const { return WorldMatrix().Position(); }
    void SetWorldPosition(Vector2 position);

    template <class T, class... Arguments>
    T& Add(Arguments&&... arguments) {
        auto component = std::make_unique<T>(std::forward<Arguments>(arguments)...);
        T& added = *component;
        Add(std::unique_ptr<Component>(std::move(component)));
        return added;
    }
    void Add(std::unique_ptr<Component> component);
    std::span<const std::unique_ptr<Component>> Components() const { return m_components; }

    // The first component that is a T, or null. `Get` searches this object, `GetInChildren` also everything below it,
    // and `GetInParents` also everything above it. Inactive objects are searched as well.
    template <class T>
    T* Get() const {
        for (const auto& component : m_components) {
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInChildren() const {
        if (auto* found = Get<T>()) return found;
        for (const auto& child : m_children) {
            if (auto* found = child->GetInChildren<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInParents() const {
        for (auto* object = this; object; object = object->m_parent) {
            if (auto* found = object->Get<T>()) return found;
        }
        return nullptr;
    }

    template <class T, class Function>
    void ForEach(Function&& function) const {
        for (const auto& component : m_components) {
            if (auto* found = dynamic_cast<T*>(component.get())) function(*found);
        }
        for (const auto& child : m_children) child->ForEach<T>(function);
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> all;
        ForEach<T>([&](T& component) { all.push_back(&component); });
        return all;
    }

private:
    friend class Engine::World;
    friend class Templates;

    std::unique_ptr<Object> Detach();
    void UpdateActivity();
    void NotifyDestroyed();
    void MovedInTree();
    void NotifyParentChanged();
    void NotifyChildrenChanged();

    Engine::World& m_world;
    std::string m_name;
    Object* m_parent = nullptr;
    std::vector<std::unique_ptr<Object>> m_children;
    std::vector<std::unique_ptr<Component>> m_components;

    Vector3 m_position;
    Vector3 m_rotation;
    Vector3 m_scale{1, 1, 1};
    mutable Matrix3x2 m_worldMatrix;
    mutable bool m_hasMoved = true;

    bool m_isActiveSelf = true;
    bool m_isActive = false;
    Lifetime m_lifetime;
};

}
