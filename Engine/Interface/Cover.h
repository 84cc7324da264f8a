#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// Makes what stands on its area larger, with its proportions kept, until nothing of the area is left open: the ground of a
// screen of any shape.
class Cover : public Component, public IResized {
public:
    static constexpr bool NeedsPlace = true;
    RECORD(Cover);

    void OnResized() override;
};

}
