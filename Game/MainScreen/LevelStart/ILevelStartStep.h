#pragma once

#include "Engine/Tasks/Task.h"
#include "Game/Session/LevelStartService.h"

namespace Game::MainScreen {

enum class LaunchDecision : int32_t { Continue, Abort };

// Data that the steps of one level start share.
struct LevelStartContext {
    Session::LevelStartCheckResult check;
};

// A step between a press on "Play" and the level. Steps run in the order of registration. A step can abort the start, for
// example because it has opened a window.
class ILevelStartStep {
public:
    virtual ~ILevelStartStep() = default;
    virtual Engine::Task<LaunchDecision> RunAsync(LevelStartContext& context) = 0;
};

}
