#pragma once

#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Gives effects the bounds of the sprite on the same object. They are in the object's own space, and empty while this
// component is inactive. No effect reads them yet.
class SpriteLocalBoundsBinder : public Component {
public:
    Rect LocalBounds() const {
        const auto* renderer = IsActive() ? Owner().Get<SpriteRenderer>() : nullptr;
        return renderer ? renderer->Bounds() : Rect();
    }
    RECORD(SpriteLocalBoundsBinder);
};

}
