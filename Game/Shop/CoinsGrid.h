#pragma once

#include "Engine/Interface/Layout.h"

namespace Game::Shop {

// Packs of coins, which are higher on a long screen.
class CoinsGrid : public Engine::GridLayout {
public:
    float mostHeight = 0;
    RECORD(CoinsGrid);

protected:
    void Arrange() override;
};

}
