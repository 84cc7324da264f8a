#pragma once

#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Models/ModelLight.h"

namespace Velmora::Isometric::inline Models {

// Lights the models of its object and of all descendants, except those with a nearer IsoCubeLight.
class IsoCubeLight : public Engine::Component, public ModelLight {
public:
    // The nearest light, on the component's object or an ancestor. Null if there is none.
    static const IsoCubeLight* Resolve(const Engine::Component* component);

    // Call this after changing a value.
    void NotifyChanged();
    void AfterLoad() {
        if (IsActive()) NotifyChanged();
    }

    RECORD(IsoCubeLight);

protected:
    void OnEnable() override { NotifyChanged(); }
};

}
