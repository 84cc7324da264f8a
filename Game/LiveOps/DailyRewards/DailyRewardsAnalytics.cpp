#include "Game/LiveOps/DailyRewards/DailyRewardsAnalytics.h"

#include "Game/Services/Connections/Analytics/ContextJson.h"

namespace Game::LiveOps::DailyRewards {

using namespace Services::Analytics;

std::string GetAnalyticsContextJson(const Services::LiveOps::DailyRewardsAnalyticsContext& context) {
    return WriteContext({{"entry_point", context.entryPoint},
                         {"day_in_week", context.dayInWeek},
                         {"week_index", context.weekIndex},
                         {"reward_available", context.rewardAvailable},
                         {"days_total", context.daysTotal},
                         {"milestone_available", context.milestoneAvailable}});
}

void DailyRewardsAnalytics::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& screen) {
    const auto* days = Services().Try<Services::LiveOps::IDailyRewardsService>();
    if (!days || !event.Has(AnalyticsParams::ScreenName, ScreenAnalyticsKeys::DailyRewards)) return;
    event.Add(AnalyticsParams::Context, screen.contextOverrideJson ? *screen.contextOverrideJson
                                                                   : GetAnalyticsContextJson(days->GetAnalyticsContext()));
}

}
