#pragma once

#include "Engine/Objects/Handle.h"
#include "Engine/Records/Record.h"

namespace Engine {

class Lifetime;
class Object;
class World;

// A part of an object that gives it its appearance or behaviour. Templates create components by name and set their
// members. For this, a component is declared as a record:
//
//     class Spinner : public Engine::Component {
//     public:
//         float degreesPerSecond = 180;
//         RECORD(Spinner);
//     };
//
// `OnAwake` is called once, as soon as the object is in the world and active. Templates have set all members by then.
// For a component that code adds to an active object, `OnAwake` runs inside `Object::Add`, before the code can set
// members. `OnEnable` and `OnDisable` are called each time the component becomes active or inactive.
class Component : public HandleTarget {
public:
    virtual ~Component() = default;

    Engine::Object& Owner() const { return *m_object; }
    Engine::World& World() const;
    // The lifetime of the component's object.
    operator Lifetime&() const;

    bool IsEnabled() const { return m_isEnabled; }
    void SetEnabled(bool isEnabled);
    // True if the component is enabled and its object and all objects above it are active.
    bool IsActive() const { return m_isActive; }

protected:
    virtual void OnAwake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Called when the object is destroyed, after `OnDisable`. Skipped if `OnAwake` was never called. The object and its
    // other components still exist.
    virtual void OnDestroy() {}

    // Called when children of the component's object were added, removed or reordered.
    virtual void OnChildrenChanged() {}
    // Called when the component's object, or one above it, got a new parent.
    virtual void OnParentChanged() {}

private:
    friend class Engine::Object;
    friend class Templates;
    void UpdateActivity();

    Engine::Object* m_object = nullptr;
    const void* m_templateType = nullptr;
    bool m_isEnabled = true;
    bool m_isAwake = false;
    bool m_isActive = false;
};

}
