#include "Game/Session/SessionInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Hints/MissedValidMoveHintService.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Trade/Ads/AdSettingsAnalytics.h"
#include "Game/Session/Coordinators/CascadeEventsHook.h"
#include "Game/Session/FeaturePopups/FeaturePopupsInstaller.h"
#include "Game/Session/GameGameplayController.h"
#include "Game/Session/LevelFailedPopupService.h"
#include "Game/Session/LevelStartService.h"
#include "Game/Session/MainFlow.h"
#include "Game/Session/MiniGames.h"
#include "Game/Session/WinCoins.h"
#include "Modules/SceneControllers/ControllerService.h"

namespace Game::Session {

using namespace Services;
using Engine::Container;

struct AdSettingsLevelListener : ILevelLifecycleListener, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    void OnLevelStarted() override { Get<Ads::AdSettingsConfigUpdateHandler>().OnLevelStarted(); }
};

struct StarterBoosterProvisionLifecycleListener : ILevelLifecycleListener, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    void OnLevelCompleted(bool) override { Get<Boosters::StarterBoosterProvisionService>().TryProvisionAll(); }
};

struct AdBreakLifecycleListener : ILevelLifecycleListener, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    void OnLevelRestarted() override {
        if (auto* breaks = Services().Try<Ads::IAdsBreakService>()) breaks->ResetCurrentLevelIntersCount();
    }
};

struct LevelLoader : Levels::ILoaderWithSpinnerPopupService, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    Engine::Task<> ShowAsync() override {
        using namespace Analytics;
        co_await Get<Popups::LoaderWithSpinnerPopupService>().ShowAsync();
        Get<LoadingScreenAnalytics>().SendLoadingScreenShowEvent(LoadingScreenPlacementKeys::LoadingLevel);
    }
    Engine::Task<> CloseAsync() override { return Get<Popups::LoaderWithSpinnerPopupService>().CloseAsync(); }
};

void InstallSession(Container& container) {
    Register<Levels::DynamicDifficultyService>(container);
    Register<Board::MissedValidMoveHintService>(container);
    Register<LevelObservation>(container);
    Register<LevelLifecycleService>(container);
    Register<AdBreakLifecycleListener, ILevelLifecycleListener>(container);
    Register<StarterBoosterProvisionLifecycleListener, ILevelLifecycleListener>(container);
    Register<AdSettingsLevelListener, ILevelLifecycleListener>(container);
    Register<Coordinators::CascadeEventsHook, ILevelLifecycleListener>(container);
    Register<Coordinators::AdBreakAnimationDelay, Ads::IAdsBreakDelay>(container);
    Register<LevelFeaturePipeline>(container);
    Register<CurrentLevel>(container);
    Register<StarterBoosterLevelDataService>(container);
    Register<StarterBoosterConsumer>(container);
    Register<LevelBootstrapper>(container);
    Register<WinCoinsContextProvider>(container);
    Register<WinFlowRewardsCollectHandler, IRewardsCollectHandler>(container);
    container.Transient<GameGameplayController>([](Container& c) { return std::make_unique<GameGameplayController>(c); });
    Register<LevelLoader, Levels::ILoaderWithSpinnerPopupService>(container);
    Register<LevelStartService>(container);
    Register<LevelFailedPopupService>(container);
    Register<StarterBoosterFailPopupService>(container);
    Register<MiniGameService>(container);
    Register<MainFlowAvailabilityService>(container);
    Register<MainFlowPopupsOrchestrator>(container);
    Register<GameplayNavigator>(container);
    Register<MenuStateTransitionAwaiter>(container);
    container.Transient<MiniGameController>([](Container& c) { return std::make_unique<MiniGameController>(c); });
    FeaturePopups::InstallFeaturePopups(container);
    using Velmora::SceneControllers::RegisterController;
    RegisterController<MiniGameController>(container, GameControllersId::MiniGame, "MiniGamesController");
    RegisterController<GameGameplayController>(container, GameControllersId::GameplayMain, "Root.Controller");
    RegisterController<GameGameplayController>(container, GameControllersId::GameplayMainNewUi, "Root.Controller");
}

void AddSessionTypes(Engine::Application& application) {
    application.types.Add<GameplayControllerBehaviour>("GameplayControllerBehaviour");
    application.types.Add<MiniGameControllerBehaviour>("MiniGameControllerBehaviour");
}

}
