#pragma once

#include "Engine/Interface/Layout.h"

namespace Game::Shop {

// On tall screens, the packs are taller, up to `mostHeight`.
class CoinsGrid : public Engine::GridLayout {
public:
    float mostHeight = 0;
    RECORD(CoinsGrid);

protected:
    void Arrange() override;
};

}
