#pragma once

#include "Engine/Interface/Layout.h"

namespace Game::RewardFlights::Bought {

// How the rewards of a pack lie on the screen: whatever is wide has a row for itself and comes first, the others stand in even
// rows below. A few by themselves are larger.
class RewardRows : public Engine::Layout {
public:
    int32_t mostInRow = 4;
    int32_t few = 3;
    float scaleOfFew = 1.4f;
    RECORD(RewardRows);

    float ContentWidth() const override { return 0; }
    float ContentHeight(float) const override { return 0; }

protected:
    void Arrange() override;
};

}
