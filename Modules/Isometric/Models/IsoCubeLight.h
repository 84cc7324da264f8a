#pragma once

#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Models/ModelLight.h"

namespace Velmora::Isometric::inline Models {

// The light on all models below it.
class IsoCubeLight : public Engine::Component, public ModelLight {
public:
    // The nearest one at or above a component; null if there is none.
    static const IsoCubeLight* Resolve(const Engine::Component* component);

    // To be called when a value has changed: models don't look by themselves.
    void NotifyChanged();
    // A clip or a template may have changed it.
    void AfterLoad() {
        if (IsActive()) NotifyChanged();
    }

    RECORD(IsoCubeLight);

protected:
    void OnEnable() override { NotifyChanged(); }
};

}
