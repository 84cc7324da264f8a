#pragma once

#include "Engine/Tasks/Task.h"
#include "Game/Session/LevelStartService.h"

namespace Game::MainScreen {

enum class LaunchDecision : int32_t { Continue, Abort };

// What the steps of one press on "Play" know of each other.
struct LevelStartContext {
    Session::LevelStartCheckResult check;
};

// Something that comes between "Play" and the level. The steps run in the order in which they are registered; each may have the
// level not start, mostly because it shows something in its place.
class ILevelStartStep {
public:
    virtual ~ILevelStartStep() = default;
    virtual Engine::Task<LaunchDecision> RunAsync(LevelStartContext& context) = 0;
};

}
