#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"

namespace Game::Session {

enum class LevelStartResult : int32_t { Success, FailNotEnoughLife, FailHasNoLevel, InternetIssue };

struct LevelStartCheckResult {
    LevelStartResult result = LevelStartResult::Success;
    bool isContinueGame = false;  // the player has left that level in the middle

    bool IsSuccess() const { return result == LevelStartResult::Success; }
    bool operator==(const LevelStartCheckResult&) const = default;
};

// Asked before any screen starts a level: is there one, does the connection allow it, has the player a life for it? What is
// missing of the connection the player has been told then.
class LevelStartService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // `placement` says where the player is: "main", "level_failed", ...
    Engine::Task<LevelStartCheckResult> CanStartLevelAsync(std::string placement);

private:
    Services::Levels::LevelAvailabilityService& m_levels = Get();
};

}
