#pragma once

#include "Engine/Tasks/Task.h"
#include "Game/Session/LevelStartService.h"

namespace Game::MainScreen {

enum class LaunchDecision : int32_t { Continue, Abort };

struct LevelStartContext {
    Session::LevelStartCheckResult check;
};

// A step between a press on "Play" and the level. Steps run in the order of registration.
class ILevelStartStep {
public:
    virtual ~ILevelStartStep() = default;
    virtual Engine::Task<LaunchDecision> RunAsync(LevelStartContext& context) = 0;
};

}
