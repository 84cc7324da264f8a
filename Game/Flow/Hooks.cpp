#include "Game/Flow/Hooks.h"

#include "Game/Flow/MenuLaunchController.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Notifications/LocalNotifications.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/TopBar/CoinsButtonStateService.h"
#include "Game/Services/TopBar/HoodDisplayService.h"
#include "Game/Services/Windows/Payloads.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/Controllers/ControllerRunner.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Flow {

using Engine::KeyOf;
using Services::LayerCommunication::AfterPopupShowAnimationsEvent;
using Services::LoadingScreen::LoadingScreenService;
using Services::LoadingScreen::StartupLoadingWindowLifetime;
using Services::Windows::TransitionType;

std::vector<Engine::TypeKey> MemoryActivityHook::StateTypes() const {
    return {KeyOf<GameplayState>(), KeyOf<MenuState>(), KeyOf<MiniGameState>(), KeyOf<LogoState>(),
            KeyOf<StartupLoadingState>()};
}

Task<> StateTransition::InAsync(TransitionType type) {
    m_window = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        Services::Windows::WindowsNames::TransitionWindow, Services::Windows::TransitionPayload{type},
        Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
}

namespace {

class Hook : public StateHook, protected Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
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

// What the menu needs around it.
class MenuHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }

    Task<> BeforeEnterAsync(MemoryContext, CancellationToken) override {
        return Get<Services::TopBar::HoodDisplayService>().TryShowHoodAsync();
    }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(AfterPopupShowAnimationsEvent{});
        Get<LoadingScreenService>().ForceRelease();
        co_await Get<Services::Notifications::LocalNotifications>().ScheduleNotificationsAsync();
    }
    Task<> BeforeExitAsync(CancellationToken) override {
        Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
        // The level releases it when its cards can be seen.
        Get<LoadingScreenService>().Acquire();
        co_return;
    }
};

class GameplayHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::Medium; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<GameplayState>()}; }

    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(AfterPopupShowAnimationsEvent{});
        co_return;
    }
    // The menu releases it when it has arrived.
    Task<> BeforeExitAsync(CancellationToken) override {
        Get<LoadingScreenService>().Acquire();
        co_return;
    }
};

// The window of the start goes when there is something else to see. The first level has its own cover.
class MenuTransitionCompleteHook : public Hook {
    using Hook::Hook;
    StateHookPriority Priority() const override { return StateHookPriority::Low; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        co_await Get<StartupLoadingWindowLifetime>().CloseAsync();
    }
};

// Runs the screens of the menu while the menu is there. If they fail, they begin again with the next frame: without them
// nothing could be pressed.
class StateSignalsHook : public Hook, public Engine::Activity {
public:
    explicit StateSignalsHook(Engine::Container& services) : Hook(services) {}
    StateHookPriority Priority() const override { return StateHookPriority::Low; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {KeyOf<MenuState>()}; }
    Task<> BeforeEnterAsync(MemoryContext memory, CancellationToken) override {
        m_branch.emplace(Get<Engine::Frame>().Errors());
        m_branch->Run(Run(std::move(memory)));
        co_return;
    }
    Task<> BeforeExitAsync(CancellationToken) override {
        m_branch.reset();
        co_return;
    }
    void Stop() override { m_branch.reset(); }

private:
    Task<> Run(MemoryContext memory) {
        while (true) {
            try {
                co_await Get<Velmora::Controllers::ControllerRunner>().RunAsync(
                    Services(), Velmora::Controllers::ControllerBlueprint<MenuLaunchController>(memory), {});
            } catch (const std::exception& error) {
                Get<Velmora::Logging::IGlobalLogger>().Error(error, "[GameStateController] {0} branch failed", "MenuState");
            }
            co_await Get<Engine::Frame>().Next();
        }
    }

    std::optional<Engine::TaskScope> m_branch;
};

}

void InstallHooks(Engine::Container& container) {
    Register<StateTransition>(container);
    Register<MemoryActivityHook, StateHook>(container);
    Register<LogoStateTransitionHook, StateHook>(container);
    Register<StateTransitionHook, StateHook>(container);
    Register<MenuHook, StateHook>(container);
    Register<MenuTransitionCompleteHook, StateHook>(container);
    Register<GameplayHook, StateHook>(container);
    Register<StateSignalsHook, StateHook, Engine::Activity>(container);
    container.Transient<MenuLaunchController>(
        [](Engine::Container& c) { return std::make_unique<MenuLaunchController>(c); });
}

}
