#pragma once

#include <cstdint>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The puzzle event, in which won levels give puzzle pieces.
class IPuzzleEventFeatureService {
public:
    virtual ~IPuzzleEventFeatureService() = default;
    virtual Engine::Task<bool> NeedShowMainFlowAsync() = 0;
    // Ends when the player has left the event.
    virtual Engine::Task<> ShowMainFlowAsync() = 0;

    // Whether won levels give puzzle pieces: the player has seen the event and not finished it.
    virtual bool IsRewardPerLevelAvailable() const = 0;
    virtual int32_t RewardPerLevel() const = 0;
    virtual void ChangeCurrency(int32_t amount, int32_t levelOrderDelta) = 0;
};

}
