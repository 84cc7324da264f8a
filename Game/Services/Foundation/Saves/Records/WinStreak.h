#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// All members are -1 before the first event.
struct CurrentStreakMilestoneInfo {
    int32_t stageIndex = -1;
    int32_t currentProgress = -1;
    int32_t maxProgress = -1;

    RECORD(CurrentStreakMilestoneInfo);
};

struct StoredWinStreakAward {
    std::optional<std::string> iconId;  // also determines the type of the reward
    int32_t amount = 0;

    RECORD(StoredWinStreakAward);
};

// The configuration of a stage, copied when the event starts.
struct StoredWinStreakMilestone {
    std::optional<std::vector<StoredWinStreakAward>> rewards;
    std::optional<std::string> chestId;
    int32_t maxProgress = 0;  // number of keys that complete the stage

    RECORD(StoredWinStreakMilestone);
};

struct WinStreakData {
    bool hasPlayerStartedEvent = false;
    Engine::StoredTime eventStartTime;
    Engine::StoredTime eventEndTime;
    CurrentStreakMilestoneInfo currentStreakMilestoneInfo;
    int32_t lastClaimedMilestoneIndex = -1;
    bool shouldShowWinStreakInfoPopup = true;
    int32_t winStreakKeyAmountPerWin = 1;
    std::vector<StoredWinStreakMilestone> winStreakMilestones;
    int32_t lastShownStageProgress = -1;            // keys that the event's screen showed last; its animation starts there
    bool hasUserAcceptedLoseStreak = false;         // if true, the streak is reset on return to the main screen
    int32_t pendingResourceRewardAmountForWin = 0;  // keys that have not been added to a stage yet
    bool eventEndTimeStoredAsUtc = false;           // false in older saves, whose end time is in the player's local time
    double utcOffsetHours = 0;  // offset of the player's clock at the start of the event, used until its end

    RECORD(WinStreakData);
};

}
