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
    container
        .Single<InfiniteLivesModule>([](Container& c) {
            return std::make_unique<InfiniteLivesModule>(c.Get<UserDataService>(), c.Get<LivesClock>(),
                                                         c.Get<TimerHandler>());
        })
        .As<IInfiniteLivesModule, IInfiniteLivesTimeLeftProvider>();
    container
        .Single<InfiniteLivesAwardService>([](Container& c) {
            return std::make_unique<InfiniteLivesAwardService>(c.Get<UserDataService>(), c.Get<InfiniteLivesModule>(),
                                                               c.Get<Analytics::IItemsAnalyticsService>(),
                                                               c.Get<Velmora::Lifecycle::ApplicationEventsInvoker>());
        })
        .As<IInfiniteLivesAwardService>();
    container
        .Single<Economy::InfiniteLivesRewardProcessor>([](Container& c) {
            return std::make_unique<Economy::InfiniteLivesRewardProcessor>(
                c.Get<IInfiniteLivesModule>(), c.Get<IInfiniteLivesTimeLeftProvider>(), c.Get<IInfiniteLivesAwardService>());
        })
        .As<Rewards::IRewardProcessor>();
    container
        .Single<Economy::InfiniteLivesRewardsApplier>([](Container& c) {
            return std::make_unique<Economy::InfiniteLivesRewardsApplier>(c.Get<IInfiniteLivesModule>(),
                                                                          c.Get<IInfiniteLivesTimeLeftProvider>(),
                                                                          c.Get<Analytics::IItemsAnalyticsService>());
        })
        .As<RewardsBuffer::RewardsApplier>();
}

void InstallLives(Container& container) {
    container.Single<LivesClock>([](Container& c) {
        return std::make_unique<LivesClock>(c.Get<Time::IServerTimeProvider>(), c.Get<Engine::Frame>().Clock());
    });
    InstallInfiniteLives(container);
    container
        .Single<LimitedLivesModule>([](Container& c) {
            return std::make_unique<LimitedLivesModule>(c.Get<Configuration::LivesConfig>(), c.Get<UserDataService>(),
                                                        c.Get<LivesClock>(), c.Get<TimerHandler>());
        })
        .As<ILimitLifeTimeLeftProvider>();
    Register<LifePurchaser>(container);
    Register<LivesService, ILivesService, ILivesState, TopBar::IHoodCounterAvailabilityProvider>(container);
    Register<LivesSpendProvider>(container);
    Register<LivesAnalyticsParamsContributor, Analytics::ILevelAnalyticsContributor, Analytics::IScreenAnalyticsContributor>(
        container);
    container
        .Single<LivesFullNotificationDataProvider>([](Container& c) {
            return std::make_unique<LivesFullNotificationDataProvider>(c.Get<ILivesService>(), c.Get<UserDataService>(),
                                                                       c.Get<LivesClock>());
        })
        .As<Notifications::INotificationsDataProvider>();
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
