#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// Enlarges the children of its object until they fill its area, and keeps their proportions.
class Cover : public Component, public IResized {
public:
    static constexpr bool NeedsPlace = true;
    RECORD(Cover);

    void OnResized() override;
};

}
