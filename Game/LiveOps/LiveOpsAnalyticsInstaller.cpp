#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventAnalytics.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsAnalytics.h"
#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureAnalytics.h"
#include "Game/LiveOps/LavaQuest/LavaQuestAnalytics.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventAnalytics.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"

#include "Game/LiveOps/FeatureContributors.h"

namespace Game::LiveOps {

void InstallLiveOpsAnalytics(Engine::Container& container) {
    using namespace CascadeEvents;
    using namespace DailyRewards;
    using namespace Digging;
    using namespace EndlessTreasure;
    using namespace LavaQuest;
    using namespace PuzzleEvent;
    using namespace WeekendRace;
    // The order matters: if several contributors set the same key of an analytics event, the first one wins.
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
