#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The stage that is being filled. Before the first event there is none.
struct CurrentStreakMilestoneInfo {
    int32_t stageIndex = -1;
    int32_t currentProgress = -1;
    int32_t maxProgress = -1;

    RECORD(CurrentStreakMilestoneInfo);
};

// One reward of a stage.
struct StoredWinStreakAward {
    std::optional<std::string> iconId;  // also says what the reward is
    int32_t amount = 0;

    RECORD(StoredWinStreakAward);
};

// A stage as it was configured when the event began.
struct StoredWinStreakMilestone {
    std::optional<std::vector<StoredWinStreakAward>> rewards;
    std::optional<std::string> chestId;
    int32_t maxProgress = 0;  // keys that it takes

    RECORD(StoredWinStreakMilestone);
};

// The win streak event: its window, its stages, and the keys collected.
struct WinStreakData {
    bool hasPlayerStartedEvent = false;
    Engine::StoredTime eventStartTime;
    Engine::StoredTime eventEndTime;
    CurrentStreakMilestoneInfo currentStreakMilestoneInfo;
    int32_t lastClaimedMilestoneIndex = -1;
    bool shouldShowWinStreakInfoPopup = true;
    int32_t winStreakKeyAmountPerWin = 1;
    std::vector<StoredWinStreakMilestone> winStreakMilestones;
    int32_t lastShownStageProgress = -1;            // from here the bar on the main screen goes on filling
    bool hasUserAcceptedLoseStreak = false;         // the next look at the streak starts it anew
    int32_t pendingResourceRewardAmountForWin = 0;  // keys that are in no stage yet
    bool eventEndTimeStoredAsUtc = false;           // older versions kept the end in the player's own time
    double utcOffsetHours = 0;                      // of the player's clock when the event began, which holds until it ends

    RECORD(WinStreakData);
};

}
