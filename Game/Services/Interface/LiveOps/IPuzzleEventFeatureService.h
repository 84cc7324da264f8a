#pragma once

#include <cstdint>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

class IPuzzleEventFeatureService {
public:
    virtual ~IPuzzleEventFeatureService() = default;
    virtual Engine::Task<bool> NeedShowMainFlowAsync() = 0;
    // Opens the announcement of the event or the event itself, whichever is due. Ends when the player has left it.
    virtual Engine::Task<> ShowMainFlowAsync() = 0;

    // Whether won levels give puzzle pieces. They do so after the player has accepted the event's first gift, until all
    // pictures are revealed.
    virtual bool IsRewardPerLevelAvailable() const = 0;
    virtual int32_t RewardPerLevel() const = 0;
    // Adds puzzle pieces, or removes them if `amount` is negative. For added pieces, analytics record the number
    // of the last won level plus `levelOrderDelta`.
    virtual void ChangeCurrency(int32_t amount, int32_t levelOrderDelta) = 0;
};

}
