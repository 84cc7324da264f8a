#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"

#include "Game/LiveOps/FeatureContributors.h"
#include "Game/LiveOps/LavaQuestAnalytics.h"
#include "Game/LiveOps/TokenEventsAnalytics.h"
#include "Game/LiveOps/WeekendRaceAnalytics.h"

namespace Game::LiveOps {

void InstallLiveOpsAnalytics(Engine::Container& container) {
    // Where two have something to say under one key, the first one does.
    Register<WinStreakAnalytics, IScreenAnalyticsContributor, ILevelAnalyticsContributor>(container);
    Register<StarterOfferAnalytics, IScreenAnalyticsContributor>(container);
    Register<PiggyBankAnalytics, IScreenAnalyticsContributor>(container);
    Register<DecoyOfferAnalytics, IScreenAnalyticsContributor>(container);
    Register<DailyRewardsAnalytics, IScreenAnalyticsContributor>(container);
    Register<EndlessTreasureAnalytics, IScreenAnalyticsContributor>(container);
    Register<WeekendRaceAnalytics, ILevelAnalyticsContributor>(container);
    Register<CascadeEventContributorAnalytics, IScreenAnalyticsContributor, ILevelAnalyticsContributor>(container);
    Register<LavaQuestAnalyticsContributor, IScreenAnalyticsContributor, ILevelAnalyticsContributor>(container);

    Register<LavaQuestAnalytics>(container);
    Register<DiggingAnalytics>(container);
    Register<PuzzleEventAnalytics>(container);
    Register<EndlessTreasureEventAnalytics>(container);
    Register<CascadeEventAnalytics>(container);
}

}
