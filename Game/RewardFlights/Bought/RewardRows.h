#pragma once

#include "Engine/Interface/Layout.h"

namespace Game::RewardFlights::Bought {

// Arranges the rewards of a pack. Wide items come first, each in a row of its own. The others follow in rows of about
// equal length. If no item is wide and there are at most `few` items, they are enlarged.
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
