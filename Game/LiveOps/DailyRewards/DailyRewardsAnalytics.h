#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"

namespace Game::LiveOps::DailyRewards {

std::string GetAnalyticsContextJson(const Services::LiveOps::DailyRewardsAnalyticsContext& context);

class DailyRewardsAnalytics : public Services::Analytics::IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(Services::Analytics::EventParams& event,
                    const Services::Analytics::GameplayScreenAnalyticsEventContext& screen) override;
};

}
