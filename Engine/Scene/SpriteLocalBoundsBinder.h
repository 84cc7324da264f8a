#pragma once

#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Gives an effect the place of the sprite beside it, in the space of their object. Empty while it is switched off. No effect
// uses it yet.
class SpriteLocalBoundsBinder : public Component {
public:
    Rect LocalBounds() const {
        const auto* renderer = IsActive() ? Owner().Get<SpriteRenderer>() : nullptr;
        return renderer ? renderer->Bounds() : Rect();
    }
    RECORD(SpriteLocalBoundsBinder);
};

}
