#pragma once

#include <cstdint>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

struct DailyRewardsAnalyticsContext {
    std::string entryPoint;
    int32_t dayInWeek = 0;
    int32_t weekIndex = 0;
    bool rewardAvailable = false;
    int32_t daysTotal = 0;
    bool milestoneAvailable = false;
};

// A gift for every day on which the player comes.
class IDailyRewardsService {
public:
    virtual ~IDailyRewardsService() = default;
    virtual bool CanShowPopup(std::string_view placement) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowDailyRewardsPopupAsync(std::string placement) = 0;
    // The player has come home and seen everything that was new.
    virtual void MarkMainEntryProcessed() {}
    virtual DailyRewardsAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
