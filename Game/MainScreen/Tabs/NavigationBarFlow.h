#pragma once

#include "Game/MainScreen/Tabs/NavigationBarView.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Modules/Windows/PresenterControllerBase.h"

namespace Game::MainScreen {

using Velmora::Controllers::ControllerEmptyResult;

// The bar at the foot of the menu, and the one tab that is open: the main screen, a page, or the map.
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
    // Ends when it has gone. What went wrong with it leads home.
    Task<> EndAsync(Tab& tab);
    Task<> HoldTabAsync(std::string tabId, Velmora::Memory::MemoryContext memory, Engine::CancellationToken token);
    Task<> HoldTownAsync(Engine::CancellationToken token);
    Task<> HoldPageAsync(std::string tabId, Engine::CancellationToken token);

    Services::NavigationBar::NavigationBarTabState& m_tabs = Get();
    std::string m_openTab{Services::NavigationBar::NavigationBarTabIds::Home};
    std::string m_requestedTab;
    bool m_isShown = false;  // the open one has covered what was there before
    Engine::EventBinder m_events;
};

// The menu: the bar with its tabs, or the main screen alone for players who don't have the bar. One is run for each visit.
class NavigationBarFlowController : public Velmora::Controllers::GameControllerBase<Velmora::Memory::MemoryContext>,
                                    Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

protected:
    Task<ControllerEmptyResult> GameAsyncFlow(Velmora::Memory::MemoryContext memory,
                                              Engine::CancellationToken flowToken) override;
};

// What belongs to one visit of the menu is made anew in this scope.
struct NavigationBarFlowScope {
    void Install(Engine::Container&) {}
};

// Registers all of this.
void InstallTabs(Engine::Container& container);

}
