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

// Checks whether the player can start a level: there must be a next level, a connection if one is needed, and a life. If
// the connection is missing, a popup tells the player.
class LevelStartService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // `placement` is the screen from which the level is started: "main", "level_failed", ...
    Engine::Task<LevelStartCheckResult> CanStartLevelAsync(std::string placement);
    // Like CanStartLevelAsync. If only a life is missing, opens the popup in which the player can get one.
    Engine::Task<LevelStartCheckResult> CanStartLevelOrGetLifeAsync(std::string placement);

private:
    Services::Levels::LevelAvailabilityService& m_levels = Get();
};

}
