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

// Whether an object that gets another parent stays where it is seen, or keeps its place relative to its parent.
enum class Keep : uint8_t { LocalPlace, WorldPlace };

// Something in the world: a place, children that move with it, and components that make it what it is.
class Object final : public Mortal {
public:
    Object(Engine::World& world, std::string name);
    ~Object();

    Engine::World& World() const { return m_world; }
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    // The tree. Children are drawn and found in their order.
    Object* Parent() const { return m_parent; }
    std::span<const std::unique_ptr<Object>> Children() const { return m_children; }
    Object& AddChild(std::string name);
    Object& AddChild(std::unique_ptr<Object> child);
    void SetParent(Object& parent, Keep keep = Keep::LocalPlace);
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetAsLastSibling() { SetSiblingIndex(SIZE_MAX); }
    bool IsBelow(const Object& ancestor) const;

    // The object at a path of names, "Panel/Buttons/Ok", or null. ".." leads to the parent, "" here, and "**/Ok" to the
    // first one of that name however far below.
    Object* Find(std::string_view path);

    // Ends the object with all below it. Its components are told at once and handles no longer lead to it; it is removed
    // at the end of the frame, so that it may do this from inside one of its own calls.
    void Destroy();

    // Its own switch, and whether everything above it is switched on as well.
    bool IsActiveSelf() const { return m_isActiveSelf; }
    bool IsActive() const { return m_isActive; }
    void SetActive(bool isActive);

    // Movements and other work that must not outlast the object, or its being active, are tied to this. They end before
    // the components hear of it.
    operator Lifetime&() { return m_lifetime; }

    // Its place relative to the parent: rotation in degrees about each axis, where a turn about y makes a card flip.
    Vector3 Position() const { return m_position; }
    Vector3 Rotation() const { return m_rotation; }
    Vector3 Scale() const { return m_scale; }
    void SetPosition(Vector3 position);
    void SetPosition(Vector2 position) { SetPosition(Vector3(position, m_position.z)); }
    void SetRotation(Vector3 degrees);
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale(Vector3(scale, scale, scale)); }

    // From its own space to the world's.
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

    // The first component of this kind, or that fulfils this contract: on the object, on it or below it in the order of
    // the tree, on it or above it. Null if there is none. Inactive objects are searched as well.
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

    // Calls `function` for each of them on this object and below it.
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
    void TellDestroyed();
    void MovedInTree();
    void TellParentChanged();
    void TellChildrenChanged();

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
