#pragma once

#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Gives effects the bounds of the sprite on the same object, in the object's own space. No effect uses this component
// yet.
class SpriteLocalBoundsBinder : public Component {
public:
    Rect LocalBounds() const {
        const auto* renderer = IsActive() ? Owner().Get<SpriteRenderer>() : nullptr;
        return renderer ? renderer->Bounds() : Rect();
    }
    RECORD(SpriteLocalBoundsBinder);
};

}
