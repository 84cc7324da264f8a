#pragma once

#include "Engine/Interface/Layout.h"

namespace Game::Shop {

// The grid with the packs of coins. The packs are taller on tall screens.
class CoinsGrid : public Engine::GridLayout {
public:
    float mostHeight = 0;
    RECORD(CoinsGrid);

protected:
    void Arrange() override;
};

}
