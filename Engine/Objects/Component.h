#pragma once

#include "Engine/Objects/Handle.h"
#include "Engine/Records/Record.h"

namespace Engine {

class Lifetime;
class Object;
class World;

// What an object shows or does. A template names it and sets its members, which it describes as a record does:
//
//     class Spinner : public Engine::Component {
//     public:
//         float degreesPerSecond = 180;
//         RECORD(Spinner);
//     };
//
// It is told of its life by the functions below. `OnAwake` comes once, when the object is in the world, active, and all
// members are set; `OnEnable` and `OnDisable` come in turns as the object appears and disappears.
class Component : public Mortal {
public:
    virtual ~Component() = default;

    Engine::Object& Owner() const { return *m_object; }
    Engine::World& World() const;
    // That of its object.
    operator Lifetime&() const;

    bool IsEnabled() const { return m_isEnabled; }
    void SetEnabled(bool isEnabled);
    // Enabled, on an object that is active with all above it.
    bool IsActive() const { return m_isActive; }

protected:
    virtual void OnAwake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // The last call. The object and its other components are still there.
    virtual void OnDestroy() {}

    // The children of this object have changed in number or order; or it, or one above it, hangs below another parent.
    virtual void OnChildrenChanged() {}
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
