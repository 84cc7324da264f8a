#include "Game/Services/Player/Lives/LivesInstaller.h"

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Player/Economy/RewardProcessors.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Game/Services/Player/Lives/LivesService.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Lives {

using Engine::Container;
using Saves::UserDataService;
using Time::TimerHandler;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;

static void InstallInfiniteLives(Container& container) {
    Register<InfiniteLivesModule, IInfiniteLivesModule, IInfiniteLivesTimeLeftProvider>(container);
    Register<InfiniteLivesAwardService, IInfiniteLivesAwardService>(container);
    Register<Economy::InfiniteLivesRewardProcessor, Rewards::IRewardProcessor>(container);
    Register<Economy::InfiniteLivesRewardsApplier, RewardsBuffer::RewardsApplier>(container);
}

void InstallLives(Container& container) {
    Register<LivesClock>(container);
    InstallInfiniteLives(container);
    Register<LimitedLivesModule, ILimitLifeTimeLeftProvider>(container);
    Register<LifePurchaser>(container);
    Register<LivesService, ILivesService, ILivesState, TopBar::IHoodCounterAvailabilityProvider>(container);
    Register<LivesSpendProvider>(container);
    Register<LivesAnalyticsParamsContributor, Analytics::ILevelAnalyticsContributor, Analytics::IScreenAnalyticsContributor>(
        container);
    Register<LivesFullNotificationDataProvider, Notifications::INotificationsDataProvider>(container);
    AddCallStep<IPostBootStep>(container, "LivesSystemStep", [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
        c.Get<LivesService>().Initialize();
        co_return;
    });
    AddCallStep<IPostBootStep>(container, "InfiniteLivesAwardStartupStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<InfiniteLivesAwardService>().FlushPending();
                                   c.Get<InfiniteLivesAwardService>().BeginListening();
                                   co_return;
                               });
}

}
