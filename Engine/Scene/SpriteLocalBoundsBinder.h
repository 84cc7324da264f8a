#pragma once

#include "Engine/Scene/SpriteRenderer.h"

namespace Engine {

// Says where the sprite beside it lies in its object's space, whatever sprite that is by now, for effects that spread over
// it. While it is switched off there is nothing to spread over.
class SpriteLocalBoundsBinder : public Component {
public:
    Rect LocalBounds() const {
        const auto* renderer = IsActive() ? Owner().Get<SpriteRenderer>() : nullptr;
        return renderer ? renderer->Bounds() : Rect();
    }
    RECORD(SpriteLocalBoundsBinder);
};

}
