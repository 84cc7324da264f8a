#include "Game/Flow/Hooks.h"

#include "Engine/Application/Application.h"
#include "Game/Flow/BootSteps.h"
#include "Game/Flow/GameRootTree.h"
#include "Game/OldTown/MetaGates.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodDisplayService.h"
#include "Game/Services/Interface/UiAnimations/UiAnimationsService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Session/MainFlow.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"

namespace Game::Flow {

using Engine::KeyOf;
using Services::CloudSave::CloudSaveAnalyticsPlacement;
using Services::Configuration::Switched;
using Services::LayerCommunication::AfterPopupShowAnimationsEvent;
using Services::LoadingScreen::LoadingScreenService;
using Services::LoadingScreen::StartupLoadingWindowLifetime;
using Services::Windows::TransitionType;

std::vector<Engine::TypeKey> MemoryActivityHook::StateTypes() const {
    return {KeyOf<GameplayState>(), KeyOf<MenuState>(), KeyOf<MiniGameState>(), KeyOf<LogoState>(),
            KeyOf<StartupLoadingState>()};
}

Task<> StateTransition::InAsync(TransitionType type) {
    // The logo's transition is the same in the classic and the new look.
    Velmora::Windows::WindowRegistrationId id = Services::Windows::WindowsNames::TransitionWindow;
    if (type == TransitionType::Game) id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(id);
    m_window = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        id, Services::Windows::TransitionPayload{type}, Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
}

namespace {

class Hook : public StateHook, protected Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

protected:
    // If the step fails, logs the error, so that the hook's next steps still run.
    Task<> Settle(Task<> step) {
        co_await step.Settled();
        if (step.Error()) Get<Velmora::Logging::IGlobalLogger>().Error(step.Error(), "[Hooks] A step has failed");
    }
    template <class Work>
        requires std::is_void_v<std::invoke_result_t<Work&>>
    void Do(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "[Hooks] A step has failed");
        }
    }
};

class LogoStateTransitionHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<LogoState>()}; }
    Task<> BeforeExitAsync(CancellationToken) override { return Get<StateTransition>().InAsync(TransitionType::Logo); }
};

class StateTransitionHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override {
        return {KeyOf<MenuState>(), KeyOf<GameplayState>(), KeyOf<MiniGameState>()};
    }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override { return Get<StateTransition>().OutAsync(); }
    Task<> BeforeExitAsync(CancellationToken) override { return Get<StateTransition>().InAsync(TransitionType::Game); }
};

Task<> WaitForBannerAsync(Engine::Frame& frame, Services::Ads::IAdsService& ads) {
    if (!ads.BannerReady()) co_await frame.Until([&ads] { return ads.BannerReady(); });
    ads.ShowBanner();
}

// Shows the counters at the top, and the loading screen while the state changes.
class Surroundings : public Hook {
public:
    explicit Surroundings(Engine::Container& services) : Hook(services), m_work(Get<Engine::Frame>().Errors()) {}

protected:
    Task<> ShowHood() { return Settle(Get<Services::TopBar::HoodDisplayService>().TryShowHoodAsync()); }
    void ApplyVibrationSetting() {
        Get<Velmora::Input::IVibrationService>().SetEnabled(
            Get<Services::Saves::UserDataService>().Data<Services::Saves::UserSettingsData>().vibrationEnabled);
    }
    void Arrive(const char* placement, CloudSaveAnalyticsPlacement screen) {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(AfterPopupShowAnimationsEvent{});
        Get<Services::Analytics::LoadingScreenAnalytics>().SetLoadingScreenAnalyticsPlacement(placement);
        Get<Services::CloudSave::ICloudSaveAnalyticsPlacementHolder>().SetScreen(screen);
    }
    void Leave() {
        m_work.EndAll();
        Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
        // The next state releases the loading screen when its own screen is visible.
        Get<LoadingScreenService>().Acquire();
    }

    Engine::TaskScope m_work;
};

// Applies a new configuration before the main screen opens, because it can add and remove buttons there.
class ConfigurationHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }
    Task<> BeforeEnterAsync(MemoryContext, CancellationToken) override { return ApplyNewConfigurationAsync(Services()); }
};

class MenuHook : public Surroundings {
    using Surroundings::Surroundings;
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }

    Task<> BeforeEnterAsync(MemoryContext memory, CancellationToken) override {
        auto& widgets = Get<Services::Widgets::MainWidgetsOrchestrator>();
        Do([&] { widgets.Initialize(); });
        co_await Settle(widgets.PreloadAssetsAsync(std::move(memory)));
        if (IsBannerForLevelsOnly()) Do([&] { m_ads.HideBanner(); });
        ApplyVibrationSetting();
        Get<Services::UiAnimations::UiAnimationsService>().BeginActivity();
        co_await ShowHood();
    }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        Do([&] { Arrive("main", CloudSaveAnalyticsPlacement::Main); });
        if (!IsBannerForLevelsOnly()) m_work.Run(WaitForBannerAsync(Get<Engine::Frame>(), m_ads));
        m_work.Run(Get<Services::Purchases::IPurchaseOrchestrator>().SyncNoAdsState());
        m_work.Run(Get<Services::Purchases::IAPPurchaseService>().FinishIncompleteTransactions());
        co_await Settle(Get<Switched<OldTown::IMetaService>>()->TryShowMetaAsync());
        Get<LoadingScreenService>().ForceRelease();
    }
    Task<> BeforeExitAsync(CancellationToken) override {
        Leave();
        Do([&] { Get<Services::Widgets::MainWidgetsOrchestrator>().Teardown(); });
        Get<Services::UiAnimations::UiAnimationsService>().EndActivity();
        co_await Settle(Get<Switched<OldTown::IMetaService>>()->TryHideMetaAsync());
    }

    bool IsBannerForLevelsOnly() const { return Get<Services::Configuration::AdsConfigs>().inGameBannerEnabled; }

    Services::Ads::IAdsServiceProvider& m_ads = Get();
};

class GameplayHook : public Surroundings {
    using Surroundings::Surroundings;
    StateHookPriority Priority() const override { return StateHookPriority::Medium; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<GameplayState>()}; }

    Task<> BeforeEnterAsync(MemoryContext, CancellationToken) override {
        ApplyVibrationSetting();  // a new player's game starts with a level
        return ShowHood();
    }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        m_work.Run(WaitForBannerForAWhile());
        Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(true);
        Do([&] { Arrive("game", CloudSaveAnalyticsPlacement::InGame); });
        co_return;
    }
    Task<> BeforeExitAsync(CancellationToken) override {
        Leave();
        Get<Services::RewardsBuffer::RewardsBufferService>().Save();
        co_return;
    }

    // Gives up after BannerWaitTime, because a banner that appears later would disturb the level.
    Task<> WaitForBannerForAWhile() {
        constexpr double BannerWaitTime = 3;
        auto& frame = Get<Engine::Frame>();
        auto& ads = Get<Services::Ads::IAdsServiceProvider>();
        const double end = frame.Time(Engine::TimeKind::Unscaled) + BannerWaitTime;
        if (!ads.BannerReady()) {
            co_await frame.Until([&] { return ads.BannerReady() || frame.Time(Engine::TimeKind::Unscaled) >= end; });
        }
        if (ads.BannerReady()) ads.ShowBanner();
    }
};

// Tells the main screen when the menu state has been entered completely. Then closes the first loading screen. If the
// game starts with a level, LoadingScreenService closes that screen instead.
class MenuTransitionCompleteHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::Low; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }
    Task<> BeforeEnterAsync(MemoryContext, CancellationToken) override {
        Get<Session::MenuStateTransitionAwaiter>().Prepare();
        co_return;
    }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        Get<Session::MenuStateTransitionAwaiter>().Complete();
        co_await Get<Engine::Application>().Prepared();
        co_await Get<StartupLoadingWindowLifetime>().CloseAsync();
    }
};

class StateSignalsHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::Low; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }
    Task<> BeforeEnterAsync(MemoryContext memory, CancellationToken) override {
        Get<StateSignals>().MenuEntered.Fire(memory);
        co_return;
    }
    Task<> BeforeExitAsync(CancellationToken) override {
        Get<StateSignals>().MenuExited.Fire();
        co_return;
    }
};

}

void InstallHooks(Engine::Container& container) {
    Register<StateTransition>(container);
    Register<MemoryActivityHook, StateHook>(container);
    Register<LogoStateTransitionHook, StateHook>(container);
    Register<StateTransitionHook, StateHook>(container);
    Register<ConfigurationHook, StateHook>(container);
    Register<MenuHook, StateHook>(container);
    Register<MenuTransitionCompleteHook, StateHook>(container);
    Register<GameplayHook, StateHook>(container);
    Register<StateSignalsHook, StateHook>(container);
}

}
