#include "Game/MainScreen/MainScreenController.h"

#include "Game/MainScreen/OldTownAtHome.h"
#include "Game/MainScreen/Rewards/MainRewardsQueuePlayer.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaStore.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::MainScreen {

using namespace Services::LayerCommunication;
using Engine::DisposableAction;
using Services::LiveOps::ICascadeEventsProgressBar;
using Velmora::Controllers::ControllerEmptyResult;
using Velmora::Layers::LayerCommunicatorService;

MainScreenController::MainScreenController(Engine::Container& services)
    : PresenterControllerBase(services), m_mainFlow(Get<Engine::Frame>().Errors()) {}

void MainScreenController::OnOpening(MainWindowView& view) {
    m_steps.Do("Town", [&] {
        const auto& town = Get<Town::IMetaStore>().State();
        const auto& balance = Get<Town::MetaConfigStore>().Balance();
        view.ShowTown([&](auto& region, auto& object) { return IsBuilt(town, balance, region, object); });
    });
    // When the player returns from another tab, the next level is already known.
    if (const auto& level = Get<MainEntryState>().levelView) ShowLevelOnPlayButton(Services(), view, *level);
}

// When the screen closes, the destructors of the locals end everything in reverse order.
Task<ControllerEmptyResult> MainScreenController::ViewAsyncFlow(Velmora::Windows::PresenterControllerContext,
                                                                MainWindowView& view, Velmora::Windows::WindowsInstanceToken,
                                                                Engine::CancellationToken token) {
    m_view = view;
    const auto access = Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::MainWindow);
    const MainRewardTargetResolver targets(Services(), view);
    Get<Services::LoadingScreen::LoadingScreenService>().ForceRelease();
    auto& layers = Get<LayerCommunicatorService>();
    layers.Send(UpdateShopPlacementEvent{"main"});
    layers.Send(UpdateHoodStateEvent{InvokeSource::MainScreen});
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    view.SetInputBlocked(false);

    std::optional<OldTownAtHome> oldTown;
    m_steps.Do("Old town", [&] {
        using namespace Services::Configuration;
        if (Get<FeatureFlagService>().IsEnabled(FeatureFlags::MetaOld)) oldTown.emplace(Services(), view);
    });

    auto& widgets = Get<Services::Widgets::MainWidgetsOrchestrator>();
    m_cascadeBar = ShowCascadeBar(view);
    widgets.Attach(view.LeftWidgets(), view.RightWidgets());
    m_levelStart.emplace(Services(), *this);
    m_entry.emplace(Services(), view, *m_levelStart);
    const DisposableAction leave([&] {
        m_signals.IsRootScreenShown.SetValue(false);
        m_signals.PlayRequested.Reset();
        m_signals.MiniGameRequested.Reset();
        m_events.Dispose();
        m_mainFlow.EndAll();
        m_cascadeBar.Dispose();
        m_levelStart.reset();
        widgets.Detach();
    });
    BindEvents(view);
    m_mainFlow.Run(m_steps.RunAsync("Entry", [this] { return m_entry->RunAsync(); }));
    m_signals.IsRootScreenShown.SetValue(true);
    co_await TaskSource<>().Wait(std::move(token));
    co_return ControllerEmptyResult();
}

void MainScreenController::BindEvents(MainWindowView& view) {
    const auto& errors = Get<Engine::Frame>().Errors();
    m_events.Bind(view.PlayPressed, [this] { return m_levelStart->HandlePlayPressedAsync(); }, errors);
    m_events.Bind(view.SettingsPressed, [this] {
        Get<Velmora::Windows::StateWindows>().ShowInBackground(
            Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(WindowsNames::SettingsWindow));
    });

    // Events and offers are unavailable until the server time is known.
    m_events.Bind(Get<Services::Time::IServerTimeProvider>().OnTimeSynced, [this] { RefreshFeatures(); });
    m_events.Bind(Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::Low));

    auto& layers = Get<LayerCommunicatorService>();
    // If there are new levels, events invite the player again.
    m_events.Bind(layers.Subscribe<UpdatePlayButtonStateEvent>([this](const auto&) {
        m_entry->RefreshPlayButton();
        RefreshFeatures();
    }));
    m_events.Bind(layers.Subscribe<AfterPopupShowAnimationsEvent>([this](const auto&) { m_view->ShowUI(); }));
    m_events.Bind(
        layers.Subscribe<Services::Levels::MiniGameStateEvent>([this](const auto&) { m_signals.MiniGameRequested.Fire(); }));
    m_events.Bind(layers.Subscribe<PuzzleEventLayerEvent>([this](const auto& event) {
        if (event.eventType == PuzzleLayerEventType::SystemInitialized) m_entry->RefreshWidgets();
    }));

    m_events.Bind(layers.Subscribe<CascadeEventUnlockBarEvent>([this](const auto&) {
        if (m_shownBar) m_shownBar->TriggerBarUnlockAnimation();
    }));
    // The sender waits for `completionSource`, so it must be completed even if there is no bar.
    m_events.Bind(layers.Subscribe<CascadeEventRewardsTriggeredEvent>([this](const auto& event) {
        m_mainFlow.Run([this, source = event.completionSource]() mutable -> Task<> {
            const DisposableAction played([source]() mutable { source.SetValue(); });
            if (!m_shownBar) co_return;
            co_await m_steps.RunAsync("Cascade bar", [this] { return m_shownBar->TriggerBarAnimationsIfNeeded(); });
        });
    }));
    m_events.Bind(layers.Subscribe<CascadeEventBarUpdateEvent>([this](const auto&) {
        if (!m_shownBar) return;
        m_mainFlow.Run(m_steps.RunAsync("Cascade bar", [this] { return m_shownBar->TriggerBarReinitialize(); }));
    }));
}

// Refreshes events and offers, because the application may have been in the background for days. Waits until no popup
// is open, because the refresh can end the event that an open popup belongs to.
Task<> MainScreenController::OnFocus(bool hasFocus) {
    if (!hasFocus) co_return;
    m_mainFlow.Run([this]() -> Task<> {
        const auto& windows = Get<Velmora::Windows::WindowsService>();
        co_await Get<Engine::Frame>().Until([&] { return !windows.IsPopupOpen(); });
        RefreshFeatures();
    });
}

void MainScreenController::RefreshFeatures() {
    if (!m_shownBar) {
        m_cascadeBar = ShowCascadeBar(*m_view);
        if (m_shownBar) {
            m_mainFlow.Run(m_steps.RunAsync("Cascade bar", [this] { return m_shownBar->TriggerBarAnimationsIfNeeded(); }));
        }
    }
    Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
}

DisposableAction MainScreenController::ShowCascadeBar(MainWindowView& view) {
    auto* bar = Services().Try<ICascadeEventsProgressBar>();
    const bool isAvailable = bar && bar->IsAvailableAndSynced();
    view.SetWidgetsTopOffset(isAvailable);
    if (!isAvailable) return {};
    m_steps.Do("Cascade bar", [&] { bar->Initialize(view.CascadeEventsBar()); });
    m_shownBar = bar;
    return DisposableAction([this] { std::exchange(m_shownBar, nullptr)->Dispose(); });
}

void MainScreenController::CancelMainFlow() {
    m_mainFlow.EndAll();
    m_cascadeBar.Dispose();
}

void MainScreenController::CompletePlay() { m_signals.PlayRequested.Fire(); }

}
