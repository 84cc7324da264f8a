#pragma once

#include <vector>

#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::Services::Revive {

// Says what somebody loses of the events that run when he gives a level up now.
class IReviveProgressLossBuilder {
public:
    virtual ~IReviveProgressLossBuilder() = default;
    virtual std::vector<Windows::AreYouSureProgressLossData> Build() = 0;
};

}
