#pragma once

#include <cstdint>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// Won levels bring pieces for a picture.
class IPuzzleEventFeatureService {
public:
    virtual ~IPuzzleEventFeatureService() = default;
    virtual Engine::Task<bool> NeedShowMainFlowAsync() = 0;
    // Ends when the player is done with it.
    virtual Engine::Task<> ShowMainFlowAsync() = 0;

    // The player knows the event, and has not finished it.
    virtual bool IsRewardPerLevelAvailable() const = 0;
    virtual int32_t RewardPerLevel() const = 0;
    virtual void ChangeCurrency(int32_t amount, int32_t levelOrderDelta) = 0;
};

}
