#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"

namespace Game::Session {

enum class LevelStartResult : int32_t { Success, FailNotEnoughLife, FailHasNoLevel, InternetIssue };

struct LevelStartCheckResult {
    LevelStartResult result = LevelStartResult::Success;
    bool isContinueGame = false;  // the player has left this level unfinished

    bool IsSuccess() const { return result == LevelStartResult::Success; }
    bool operator==(const LevelStartCheckResult&) const = default;
};

class LevelStartService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // If the level cannot start without internet, a popup tells the player. `placement` is the screen from which the
    // level is started: "main", "level_failed", ...
    Engine::Task<LevelStartCheckResult> CanStartLevelAsync(std::string placement);
    Engine::Task<LevelStartCheckResult> CanStartLevelOrGetLifeAsync(std::string placement);

private:
    Services::Levels::LevelAvailabilityService& m_levels = Get();
};

}
