#include "Game/Town/Region/MetaRootFlowController.h"

#include "Engine/Events/WaitAsync.h"
#include "Engine/Movement/Tweens.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarConfig.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/MetaGates.h"
#include "Game/Town/Rules/RegionSteps.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Town {

using Engine::CancellationToken;
using namespace Services::NavigationBar;
using Services::Inventory::InventoryService;
using Services::Inventory::InventoryElements::Stars;
using Velmora::Logging::IGlobalLogger;

// Shows the sky around a region, and the counters that the town needs in the top bar. Both stay until the result is
// destroyed.
MetaRootFlowController::Surroundings MetaRootFlowController::ShowSurroundings(const std::string& note) const {
    const bool isNew = Get<Services::Configuration::IUiVariantConfig>().UseNewUI();
    Engine::Handle<Object> sky =
        Get<Engine::Templates>().Create("Town/Sky", Get<Engine::World>().Root(), {{"look", isNew ? "new" : "classic"}});
    sky->Find("Note")->SetActive(!note.empty());
    sky->Find("Note/Text")->Get<Label>()->SetText(note);
    return {Get<Services::TopBar::HoodAccessService>().AccessFrom(
                Velmora::Windows::WindowId(Engine::KeyOf<RegionHudController>()->name)),
            Engine::DisposableAction([sky, &tweens = Get<Engine::Tweens>()] {
                // The next page fades in above the sky.
                constexpr float PageFade = 0.4f;
                if (sky) tweens.NewSequence(*sky).Wait(PageFade).Call([sky] { sky->Destroy(); });
            })};
}

Task<MetaRootFlowController::EmptyResult> MetaRootFlowController::GameAsyncFlow(Velmora::Memory::MemoryContext memory,
                                                                                CancellationToken flowToken) {
    auto& availability = Get<MetaAvailability>();
    if (!availability.IsAvailable()) {
        Get<IGlobalLogger>().Debug("{0} flow not started: {1}", LogTag, availability.State());
        co_return EmptyResult();
    }
    auto& requests = Get<MetaFlowRequests>();
    const auto tab = Get<NavigationBarTabState>().OpenTabChanged.Subscribe([&requests](const std::string& id) {
        (id == NavigationBarTabIds::ProgressMap ? requests.EnterRegionRequested : requests.LeaveRegionRequested).Fire();
    });
    const auto mark = [this] {
        Get<NavigationBarBadges>().SetBadge(std::string(NavigationBarTabIds::ProgressMap), CanBuild());
    };
    const auto built = Get<IMetaStore>().Subscribe([mark](const MetaState&) { mark(); });
    const auto won = Get<InventoryService>().Observe(Stars).Subscribe([mark](int32_t) { mark(); });
    if (Get<MetaUnlockGate>().IsUnlocked()) {
        co_await OpenRegionsAsync(std::move(memory), flowToken);
    } else {
        co_await WaitForUnlockAsync(flowToken);
    }
    co_return EmptyResult();
}

bool MetaRootFlowController::CanBuild() const {
    const auto& region = Get<IMetaStore>().State().active;
    const RegionBalance* balance = region ? Get<MetaConfigStore>().Balance().Find(region->regionId) : nullptr;
    if (!balance || !Get<MetaUnlockGate>().IsUnlocked()) return false;
    const int32_t stars = Get<InventoryService>().Get(Stars).count;
    return std::ranges::any_of(CollectAvailableSteps(*region, *balance),
                               [stars](const RegionObjectStep& step) { return step.costStars <= stars; });
}

bool MetaRootFlowController::IsTabOpen() const {
    return Get<NavigationBarTabState>().OpenTabId() == NavigationBarTabIds::ProgressMap;
}

// The player cannot complete levels in the menu, so the town stays locked until the menu is left.
Task<> MetaRootFlowController::WaitForUnlockAsync(CancellationToken token) {
    const auto& gate = Get<MetaUnlockGate>();
    Get<IGlobalLogger>().Debug("{0} pre-open: player level {1} of {2}", LogTag, gate.CurrentLevel(), gate.UnlockLevel());
    auto& requests = Get<MetaFlowRequests>();
    while (true) {
        if (!IsTabOpen()) co_await WaitAsync(requests.EnterRegionRequested, token);
        const auto text = Get<Engine::Texts>().Get("Town/Locked", {std::to_string(gate.UnlockLevel() + 1)});
        const auto surroundings = ShowSurroundings(text);
        requests.RegionShown.Fire();
        co_await WaitAsync(requests.LeaveRegionRequested, token);
    }
}

Task<> MetaRootFlowController::OpenRegionsAsync(Velmora::Memory::MemoryContext memory, CancellationToken token) {
    auto& requests = Get<MetaFlowRequests>();
    bool isWanted = IsTabOpen();
    while (true) {
        if (!isWanted) co_await WaitAsync(requests.EnterRegionRequested, token);
        // Becomes true again if the player comes back while the region is still closing.
        isWanted = false;
        auto visit = Engine::CancellationSource::Linked({token});
        const auto left = requests.LeaveRegionRequested.Subscribe([&] {
            isWanted = false;
            visit.Cancel();
        });
        const auto back = requests.EnterRegionRequested.Subscribe([&] { isWanted = visit.IsCancelled(); });
        co_await EnterActiveRegionAsync(memory, visit.Token());
        token.ThrowIfCancelled();
        // Credits rewards that were still flying when the player left.
        co_await RegionHudController::ClaimPendingRewardsAsync(Services());
        if (!isWanted && IsTabOpen()) {
            Get<NavigationBarTabRequests>().TabRequested.Fire(std::string(NavigationBarTabIds::Home));
        }
    }
}

Task<> MetaRootFlowController::EnterActiveRegionAsync(Velmora::Memory::MemoryContext memory, CancellationToken token) {
    auto& store = Get<IMetaStore>();
    const auto surroundings = ShowSurroundings("");
    bool hasFailed = false;
    try {
        RegionExit exit = RegionExit::NextRegion;
        while (exit == RegionExit::NextRegion && !token.IsCancelled()) {
            const std::string id = store.State().ActiveRegionId();
            if (id.empty()) throw std::logic_error("[Meta] cannot enter a region: " + store.ToStringActiveRegion());
            exit = co_await StartAndWaitResult(Velmora::Controllers::ControllerBlueprint<RegionController>({memory, id}),
                                               token);
        }
    } catch (const std::exception& error) {
        // Not fatal: the region may open next time, for example if a download has failed now.
        Get<IGlobalLogger>().Error(error, "{0} the region could not be opened", LogTag);
        hasFailed = true;
    }
    if (!hasFailed || token.IsCancelled()) co_return;
    auto& windows = Get<Velmora::Windows::WindowsService>();
    const auto popup = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::SomethingWentWrongPopup);
    co_await windows.ShowAsync(popup, memory);
    // After this function, the main screen opens and would cover the popup.
    const auto isOpen = [&] { return std::ranges::count(windows.OpenWindows(), popup.Id()) > 0; };
    co_await Get<Engine::Frame>().Until([&] { return token.IsCancelled() || !isOpen(); });
}

}
