#include "Game/MainScreen/LevelStart/MainLevelStartFlow.h"

#include "Game/MainScreen/FlowSteps.h"
#include "Game/MainScreen/LevelStart/LevelStartSteps.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Session/MainFlow.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::MainScreen {

using namespace Services::LayerCommunication;
using Services::Windows::StarterBoosterSelectionPopupSource;
using Velmora::Layers::LayerCommunicatorService;

MainLevelStartFlow::MainLevelStartFlow(Engine::Container& services, IMainLevelStartContext& context)
    : ServiceUser(services), m_context(context) {
    m_subscriptions.Bind(Get<Session::GameplayNavigator>().GoToGameplayRequested,
                         [this](LevelAnalyticsPlacement placement) { GoToGamePlay(placement); });
    m_subscriptions.Bind(Get<LayerCommunicatorService>().Subscribe<StartGameFromBoosterSelectionPopupEvent>(
        [this](const auto& event) { HandleStartGameFromBoosterSelection(event.source); }));
}

Engine::Task<> MainLevelStartFlow::HandlePlayPressedAsync() {
    LevelStartContext context;
    for (ILevelStartStep* step : Services().All<ILevelStartStep>()) {
        // A step that fails does not stop the start of the level.
        auto decision = LaunchDecision::Continue;
        co_await Get<FlowSteps>().RunAsync("Level start",
                                           [&]() -> Engine::Task<> { decision = co_await step->RunAsync(context); });
        if (decision == LaunchDecision::Abort) co_return;
    }
    GoToGamePlay();
}

void MainLevelStartFlow::GoToGamePlay(LevelAnalyticsPlacement placement, OfferBoosters offerBoosters) {
    if (placement == LevelAnalyticsPlacement::WinStreak) {
        const bool offersThem = offerBoosters == OfferBoosters::Yes && !m_context.IsContinueGame();
        if (offersThem && Get<StarterBoosterSelectionLauncher>().TryShow(StarterBoosterSelectionPopupSource::WinStreak))
            return;
        Get<MainInterstitialLauncher>().Show();
    }
    // The entry flow activates the coins button when it ends. So it must end before the button is switched off below.
    m_context.CancelMainFlow();
    m_context.HideUi();
    auto& layers = Get<LayerCommunicatorService>();
    layers.Send(BeforePopupCloseAnimationsEvent{});
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    layers.Send(UpdateShopPlacementEvent{"in_game"});
    layers.Send(Services::Levels::GameplayUIStateEvent{Services::Levels::GameplayState::NextLevel,
                                                       Services::Levels::TriggerSource::Gameplay});
    const bool isAnotherTry = !m_context.HasLevelSave() && m_context.IsContinueGame();
    if (placement == LevelAnalyticsPlacement::Main && isAnotherTry) placement = LevelAnalyticsPlacement::Restart;
    Get<Services::Analytics::LevelAnalytics>().SetCurrentPlacement(placement);
    m_context.CompletePlay();
}

void MainLevelStartFlow::HandleStartGameFromBoosterSelection(StartGameFromBoosterSelectionPopupSource source) {
    if (source == StartGameFromBoosterSelectionPopupSource::WinStreak) {
        GoToGamePlay(LevelAnalyticsPlacement::WinStreak, OfferBoosters::No);
    } else if (source == StartGameFromBoosterSelectionPopupSource::MainMenu) {
        Get<MainInterstitialLauncher>().Show();
        GoToGamePlay();
    }
}

}
