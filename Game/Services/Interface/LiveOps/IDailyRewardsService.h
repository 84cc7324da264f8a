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

class IDailyRewardsService {
public:
    virtual ~IDailyRewardsService() = default;
    virtual bool CanShowPopup(std::string_view placement) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowDailyRewardsPopupAsync(std::string placement) = 0;
    // Call this when the main screen has shown its rewards and popups, or when it skips them. Analytics record
    // whether the daily rewards popup opens before or after this call.
    virtual void MarkMainEntryProcessed() {}
    virtual DailyRewardsAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
