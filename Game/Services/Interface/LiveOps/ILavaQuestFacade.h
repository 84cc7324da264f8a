#pragma once

#include <cstdint>

namespace Game::Services::LiveOps {

enum class LavaQuestEventState : int32_t {
    NotStarted,
    WaitingForRunJoin,
    RunActive,
    WaitingForRewardClaim,
    CooldownBetweenAttempts,
    TimeExpired
};

// The lava quest: the player crosses a lake of lava. Each won level is one step, and a lost or restarted level ends
// the run.
class ILavaQuestFacade {
public:
    virtual ~ILavaQuestFacade() = default;
    virtual LavaQuestEventState EventState() const = 0;
    virtual int32_t PassedSteps() const = 0;
    virtual int32_t CurrentEventMaxSteps() const = 0;
};

}
