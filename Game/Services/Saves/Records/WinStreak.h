#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The stage that is being filled.
struct CurrentStreakMilestoneInfo {
    int32_t stageIndex = -1;  // Index of the current stage in winStreakMilestones
    int32_t currentProgress = -1;  // Keys collected in the current stage
    int32_t maxProgress = -1;  // Keys the current stage needs

    RECORD(CurrentStreakMilestoneInfo);
};

// One reward of a stage.
struct StoredWinStreakAward {
    std::optional<std::string> iconId;  // Id of the reward's icon
    int32_t amount = 0;  // Amount of the reward

    RECORD(StoredWinStreakAward);
};

// A stage as it was configured when the event began.
struct StoredWinStreakMilestone {
    std::optional<std::vector<StoredWinStreakAward>> rewards;  // The stage's rewards in configuration order
    std::optional<std::string> chestId;  // Id of the chest picture of the stage
    int32_t maxProgress = 0;  // Keys the stage needs

    RECORD(StoredWinStreakMilestone);
};

// The win streak event: its window, its stages, and the keys collected.
struct WinStreakData {
    bool hasPlayerStartedEvent = false;  // The player takes part in the current event
    // Start of the current event window (the closest window when the event was enabled)
    Engine::StoredTime eventStartTime;
    Engine::StoredTime eventEndTime;  // End of the current event window
    CurrentStreakMilestoneInfo currentStreakMilestoneInfo;  // The current stage and its progress
    // Index in winStreakMilestones of the last stage whose rewards were claimed
    int32_t lastClaimedMilestoneIndex = -1;
    bool shouldShowWinStreakInfoPopup = true;  // The event's info popup is still to be shown
    // Keys that one level win adds to the streak, copied from the configuration when the event is enabled
    int32_t winStreakKeyAmountPerWin = 1;
    std::vector<StoredWinStreakMilestone> winStreakMilestones;  // The event's stages in order
    int32_t lastShownStageProgress = -1;  // The stage progress the widget last showed
    bool hasUserAcceptedLoseStreak = false;  // The player has confirmed losing the streak
    int32_t pendingResourceRewardAmountForWin = 0;  // Keys earned and not yet added to the streak progress
    bool eventEndTimeStoredAsUtc = false;  // eventEndTime holds a UTC instant
    double utcOffsetHours = 0;  // The device's offset from UTC in hours, frozen when the event is enabled

    RECORD(WinStreakData);
};

}
