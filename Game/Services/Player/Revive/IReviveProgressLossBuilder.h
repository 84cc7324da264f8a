#pragma once

#include <vector>

#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::Services::Revive {

// Lists the progress in running events that the player loses by giving up the level now.
class IReviveProgressLossBuilder {
public:
    virtual ~IReviveProgressLossBuilder() = default;
    virtual std::vector<Windows::AreYouSureProgressLossData> Build() = 0;
};

}
