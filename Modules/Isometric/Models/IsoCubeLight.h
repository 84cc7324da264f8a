#pragma once

#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Models/ModelLight.h"

namespace Velmora::Isometric::inline Models {

// The light on all models at or below its object.
class IsoCubeLight : public Engine::Component, public ModelLight {
public:
    // The nearest light at or above a component, or null.
    static const IsoCubeLight* Resolve(const Engine::Component* component);

    // Call it after changing a value. The models don't notice changes by themselves.
    void NotifyChanged();
    // Called when a clip or template has changed members.
    void AfterLoad() {
        if (IsActive()) NotifyChanged();
    }

    RECORD(IsoCubeLight);

protected:
    void OnEnable() override { NotifyChanged(); }
};

}
