#include "Game/MainScreen/Tabs/NavigationBarFlow.h"

#include "Engine/Application/Application.h"
#include "Engine/Tasks/Together.h"
#include "Game/MainScreen/MainScreenController.h"
#include "Game/MainScreen/Tabs/PageTransitions.h"
#include "Game/MainScreen/Tabs/WindowNavigationHandler.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/MetaGates.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Windows/WindowsRegistration.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::MainScreen {

using namespace Services::NavigationBar;
using Engine::DisposableAction;
using Velmora::Controllers::ControllerBlueprint;
using Velmora::Memory::MemoryContext;

Task<ControllerEmptyResult> NavigationBarRootController::ViewAsyncFlow(Velmora::Windows::PresenterControllerContext context,
                                                                       NavigationBarView& view,
                                                                       Velmora::Windows::WindowsInstanceToken,
                                                                       Engine::CancellationToken token) {
    co_await CreateButtonsAsync(view, context.memoryContext);
    BindEvents(view);
    m_tabs.SetBarActive(true);
    const DisposableAction leave([this] {
        m_events.Dispose();
        m_tabs.SetBarActive(false);
        m_tabs.ClearOpenTab(m_openTab);
    });
    auto& frame = Get<Engine::Frame>();
    std::optional<Tab> before;
    while (true) {
        m_isShown = false;
        m_tabs.SetOpenTab(m_openTab);
        view.SetSelectedTab(m_openTab);
        Tab tab{m_openTab, Engine::CancellationSource::Linked({token}), {}};
        tab.work = RunTabAsync(m_openTab, context.memoryContext, tab.end.Token());
        // The old page stays open until the new one covers it, so that the player never sees an empty screen.
        constexpr double TimeoutSeconds = 0.8;
        const double late = frame.Time(Engine::TimeKind::Unscaled) + TimeoutSeconds;
        const auto isOver = [&] { return tab.work.IsDone() || token.IsCancelled(); };
        co_await frame.Until([&] { return m_isShown || isOver() || frame.Time(Engine::TimeKind::Unscaled) >= late; });
        if (before) co_await EndAsync(*before);

        // Waits until another tab is requested and no popup is open, because the new page would hide the popup.
        const auto& windows = Get<Velmora::Windows::WindowsService>();
        co_await frame.Until([&] { return (!m_requestedTab.empty() && !windows.IsPopupOpen()) || isOver(); });
        before.reset();
        if (isOver()) {
            co_await EndAsync(tab);
            token.ThrowIfCancelled();
        } else {
            before = std::move(tab);
        }
        if (!m_requestedTab.empty()) m_openTab = std::exchange(m_requestedTab, {});
    }
}

Task<> NavigationBarRootController::EndAsync(Tab& tab) {
    tab.end.Cancel();
    co_await tab.work.Settled();
    const auto error = tab.work.Error();
    if (!error) co_return;
    if (tab.id == NavigationBarTabIds::Home) std::rethrow_exception(error);
    Get<Engine::Frame>().Errors().Report(error);
    if (m_requestedTab.empty() && m_openTab == tab.id) m_requestedTab = NavigationBarTabIds::Home;
}

Task<> NavigationBarRootController::CreateButtonsAsync(NavigationBarView& view, MemoryContext memory) {
    const auto config = co_await Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<NavigationBarConfig>(
        Velmora::Assets::AddressableAssetReference("NavigationBarConfig"),
        memory.IsValid() ? memory : Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    if (!config.IsSuccess()) throw std::runtime_error("[NavigationBar] navigation config is not a NavigationBarConfig");
    const bool isNew = Get<Services::Configuration::IUiVariantConfig>().UseNewUI();
    const std::string look = isNew ? "new" : "classic";
    // The background colour is only visible if no page is open for a moment.
    Get<Engine::Application>().background = Engine::Color::Hex(isNew ? 0x4A3C96 : 0x7FD3F7);
    const auto made = CreateButtons(*config.asset, view.Content(), {&Get<Engine::Templates>(), look},
                                    [&gate = Get<INavigationBarTabGate>()](auto id) { return gate.IsAvailable(id); });
    view.AddButtons(made.buttons);
    for (auto* button : made.buttons) button->SetBadge(Get<NavigationBarBadges>().HasBadge(button->NavigationId()));
    auto& tokens = Get<Services::UiTokens::UiTokensService>();
    const auto activity = tokens.CurrentActivity();
    if (!activity) {
        Get<Velmora::Logging::IGlobalLogger>().Warning(
            "[NavigationBar] no ui tokens activity: buttons are not addressable by tutorials");
        co_return;
    }
    for (const auto& token : made.tokens) {
        activity->Add(token);
        m_events.Bind(DisposableAction([&tokens, added = std::weak_ptr(activity), id = token.tokenId] {
            if (const auto open = added.lock(); open && open == tokens.CurrentActivity()) open->Remove(id);
        }));
    }
}

void NavigationBarRootController::BindEvents(NavigationBarView& view) {
    auto& badges = Get<NavigationBarBadges>();
    m_events.Bind(badges.BadgeChanged, [&](const std::string& tabId) { view.SetBadge(tabId, badges.HasBadge(tabId)); });
    auto& presence = Get<NavigationBarPresence>();
    // When the game is closed, windows that disappear after the bar still change its look.
    m_events.Bind(presence.Changed, [bar = Engine::Handle(view), &presence] {
        if (bar) bar->SetLook(presence.Look());
    });
    view.SetLook(presence.Look());
    // The town is shown behind the menu's pages. So close the page that still covers it.
    m_events.Bind(Get<Town::MetaFlowRequests>().RegionShown, [this] {
        if (m_openTab != NavigationBarTabIds::ProgressMap) return;
        m_isShown = true;
        (void)Get<INavigationHandler>().CloseAsync();
    });
    m_events.Bind(view.TabTapped, [&](const std::string& tabId) { OnTabRequested(view, tabId); });
    m_events.Bind(Get<NavigationBarTabRequests>().TabRequested,
                  [&](const std::string& tabId) { OnTabRequested(view, tabId); });
}

void NavigationBarRootController::OnTabRequested(NavigationBarView& view, const std::string& tabId) {
    m_requestedTab = tabId == m_openTab ? "" : tabId;
    view.SetSelectedTab(tabId);
    // If the home screen has opened a page in front of itself, a request for the home tab closes this page.
    if (tabId == m_openTab && tabId == NavigationBarTabIds::Home && m_isShown) (void)Get<INavigationHandler>().CloseAsync();
}

Task<> NavigationBarRootController::RunTabAsync(std::string tabId, MemoryContext memory, Engine::CancellationToken token) {
    if (tabId == NavigationBarTabIds::Home) {
        const auto shown = Get<Services::Windows::MenuFlowSignals>().IsRootScreenShown.Subscribe(
            [this](bool isShown) { m_isShown = m_isShown || isShown; });
        co_await StartAndWaitResult(ControllerBlueprint<MainScreenController>({.memoryContext = memory}), token);
    } else if (tabId == NavigationBarTabIds::ProgressMap) {
        co_await RunTownAsync(std::move(token));
    } else {
        co_await RunPageAsync(std::move(tabId), std::move(token));
    }
}

// MetaRootFlowController shows the town. The tab bar stays interactable, so that the player can leave even if the town
// fails to load.
Task<> NavigationBarRootController::RunTownAsync(Engine::CancellationToken token) {
    auto bar = Get<Services::TopBar::HoodAccessService>().Access("ProgressMap");
    bar.SetNavigationBar({.isInteractable = true});
    co_await TaskSource<>().Wait(std::move(token));
}

static Task<> UntilCancelled(Engine::CancellationToken token) { co_await TaskSource<>().Wait(std::move(token)); }

Task<> NavigationBarRootController::RunPageAsync(std::string tabId, Engine::CancellationToken token) {
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    if (tabId != NavigationBarTabIds::Shop) {
        logger.Warning("[MenuFlow] tab {0} has no controller of its own: opening it as a plain page", tabId);
    }
    const auto& activity = Get<NavigationService>().CurrentActivity();
    if (!activity) {
        logger.Warning("[MenuFlow] no navigation activity: tab {0} is held without a page", tabId);
        co_return co_await UntilCancelled(std::move(token));
    }
    // Closes the page even if it is still opening, or if this task is destroyed.
    auto& pages = Get<INavigationHandler>();
    const DisposableAction close([&pages] { (void)pages.CloseAsync(); });
    auto opening = activity->Navigate({.id = std::move(tabId)});
    auto leaving = UntilCancelled(std::move(token));
    co_await Engine::FirstOf(opening, leaving);
    if (!opening.IsDone()) co_return;
    opening.Take();
    m_isShown = true;
    co_await leaving.Settled();
    co_await pages.CloseAsync();
}

Task<ControllerEmptyResult> NavigationBarFlowController::GameAsyncFlow(MemoryContext memory,
                                                                       Engine::CancellationToken flowToken) {
    auto& navigation = Get<NavigationService>();
    const auto& gate = Get<INavigationBarTabGate>();
    const bool leadsAnywhere =
        gate.IsAvailable(NavigationBarTabIds::Shop) || gate.IsAvailable(NavigationBarTabIds::ProgressMap);
    if (!navigation.Enabled() || !leadsAnywhere) {
        Get<Velmora::Logging::IGlobalLogger>().Debug("[NavigationBar] bar is off: the menu runs on the home tab alone");
        co_return co_await StartAndWaitResult(ControllerBlueprint<MainScreenController>({.memoryContext = memory}),
                                              flowToken);
    }
    co_await navigation.InitializeAsync(memory, flowToken);
    navigation.BeginActivity();
    const DisposableAction end([&navigation] { navigation.EndActivity(); });
    co_return co_await StartAndWaitResult(ControllerBlueprint<NavigationBarRootController>({.memoryContext = memory}),
                                          flowToken);
}

class ExistingPagesGate : public INavigationBarTabGate, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool IsAvailable(std::string_view tabId) const override {
        // The town's tab is also available before the player can build. Its page then shows the level that the player
        // must reach.
        if (tabId == NavigationBarTabIds::ProgressMap) return Get<Town::MetaAvailability>().IsAvailable();
        return tabId == NavigationBarTabIds::Home ||
               Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(Velmora::Windows::WindowRegistrationId(tabId));
    }
};

void InstallTabs(Engine::Container& container) {
    Register<ExistingPagesGate, INavigationBarTabGate>(container);
    Register<WindowIdMapper, IWindowIdMapper>(container);
    Register<PayloadMapper, IPayloadMapper>(container);
    Register<WindowNavigationHandler, INavigationHandler>(container);
    Register<DirectionalPageTransitionStrategy, IPageTransitionStrategy>(container);
    container.Transient<NavigationBarFlowController>(
        [](Engine::Container& c) { return std::make_unique<NavigationBarFlowController>(c); });
    Velmora::Windows::WindowsBuilder(container)
        .RegisterControllerPresenter<NavigationBarRootController, NavigationBarView>()
        .WithReference("MainScreen/NavigationBar", Velmora::Windows::Looks::Both);
}

}
