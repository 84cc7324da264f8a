#pragma once

#include "Game/MainScreen/Tabs/NavigationBarView.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Modules/Windows/PresenterControllerBase.h"

namespace Game::MainScreen {

using Velmora::Controllers::ControllerEmptyResult;

// Runs the tab bar at the bottom of the menu and its open tab: the main screen, another page, or the town.
class NavigationBarRootController
    : public Velmora::Windows::PresenterControllerBase<NavigationBarRootController, NavigationBarView> {
public:
    static constexpr Velmora::Windows::WindowId Window = GameWindowsNames::NavigationBar;
    using PresenterControllerBase::PresenterControllerBase;

protected:
    Task<ControllerEmptyResult> ViewAsyncFlow(Velmora::Windows::PresenterControllerContext context, NavigationBarView& view,
                                              Velmora::Windows::WindowsInstanceToken,
                                              Engine::CancellationToken token) override;

private:
    Task<> CreateButtonsAsync(NavigationBarView& view, Velmora::Memory::MemoryContext memory);
    void BindEvents(NavigationBarView& view);
    void OnTabRequested(NavigationBarView& view, const std::string& tabId);

    struct Tab {
        std::string id;
        Engine::CancellationSource end;
        Task<> work;
    };
    // If the tab has failed and no other tab was requested, the home tab is opened next.
    Task<> EndAsync(Tab& tab);
    Task<> RunTabAsync(std::string tabId, Velmora::Memory::MemoryContext memory, Engine::CancellationToken token);
    Task<> RunTownAsync(Engine::CancellationToken token);
    Task<> RunPageAsync(std::string tabId, Engine::CancellationToken token);

    Services::NavigationBar::NavigationBarTabState& m_tabs = Get();
    std::string m_openTab{Services::NavigationBar::NavigationBarTabIds::Home};
    std::string m_requestedTab;
    bool m_isShown = false;  // the open tab is visible and covers the previous one
    Engine::EventBinder m_events;
};

// The menu: the tab bar with its pages. If the tab bar is disabled or has no other tab than the main screen, the menu
// is the main screen alone.
class NavigationBarFlowController : public Velmora::Controllers::GameControllerBase<Velmora::Memory::MemoryContext>,
                                    Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

protected:
    Task<ControllerEmptyResult> GameAsyncFlow(Velmora::Memory::MemoryContext memory,
                                              Engine::CancellationToken flowToken) override;
};

// The container's scope for the time in the menu. Services that are registered with `Scoped`, such as MainEntryState,
// are destroyed when the player leaves the menu.
struct NavigationBarFlowScope {
    void Install(Engine::Container&) {}
};

void InstallTabs(Engine::Container& container);

}
