#pragma once

#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Tells an effect the bounds of the sprite on the same object, in the object's own space. They are empty while this
// component is inactive. No effect uses it yet.
class SpriteLocalBoundsBinder : public Component {
public:
    Rect LocalBounds() const {
        const auto* renderer = IsActive() ? Owner().Get<SpriteRenderer>() : nullptr;
        return renderer ? renderer->Bounds() : Rect();
    }
    RECORD(SpriteLocalBoundsBinder);
};

}
