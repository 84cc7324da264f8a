#include "Game/Gallery/Scenes/TownScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/Region/MetaRootFlowController.h"
#include "Game/Town/Rules/RegionSteps.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Gallery::inline Scenes {

namespace {

struct TownStage {
    explicit TownStage(Engine::Application& application) : stage(application), flow(application.frame.Errors()) {}

    WindowStage stage;
    Engine::TaskScope flow;
    Engine::Subscription bar;
};

void BuildUntil(Engine::Container& services, const std::string& regionId, int32_t steps) {
    using namespace Town;
    auto& service = services.Get<IMetaService>();
    const auto& state = services.Get<IMetaStore>().State();
    const MetaBalance& balance = services.Get<MetaConfigStore>().Balance();
    while (state.ActiveRegionId() != regionId && service.CompleteRegion(state.ActiveRegionId()).IsSuccess()) {
    }
    for (int32_t i = 0; i < steps; ++i) {
        const auto available = CollectAvailableSteps(*state.active, *balance.Find(regionId));
        service.PurchaseObject(regionId, std::ranges::min_element(available, {}, &RegionObjectStep::step)->objectId);
    }
    // Claims all available rewards, because the scene would otherwise begin by giving them.
    for (const RegionBalance& region : balance.regions) {
        for (size_t i = 0; i < region.xpRewards.size(); ++i) service.ClaimXpReward(region.regionId, static_cast<int32_t>(i));
        service.ClaimRegionReward(region.regionId);
    }
}

// The action of the simulated player, one second after the region has opened.
enum class Then : uint8_t { Nothing, BuildsSomething, BuildsTheRest };

Engine::Task<> PlayAsync(Engine::Application& application, Then then) {
    Engine::Object& root = application.world.Root();
    co_await application.frame.Until([&root] { return root.GetInChildren<Town::RegionObjectBubbleView>(); });
    co_await application.frame.Seconds(1);
    if (then == Then::BuildsTheRest) root.GetInChildren<Town::RegionScreenView>()->CompleteCityClicked.Fire();
    if (then == Then::BuildsSomething) root.GetInChildren<Town::RegionObjectBubbleView>()->BuyClicked.Fire();
}

Scene RegionScene(const std::string& name, const std::string& regionId, int32_t steps, Then then = Then::Nothing,
                  bool isNew = false) {
    return {"Town/" + name, [=](Engine::Application& application) -> std::shared_ptr<void> {
                auto town = std::make_shared<TownStage>(application);
                Engine::Container& services = town->stage.Services();
                services.Get<Services::Rewards::IRewardService>().Give(
                    Services::Rewards::GameRewardEntry{Services::Rewards::RewardType::Stars, 1000}, {});
                BuildUntil(services, regionId, steps);
                Engine::Handle<Engine::Object> bar = application.templates.Create("Gallery/Bar", application.world.Root(),
                                                                                  {{"look", isNew ? "new" : "classic"}});
                auto& presence = services.Get<Services::NavigationBar::NavigationBarPresence>();
                town->bar = presence.Changed.Subscribe([bar, &presence] {
                    if (bar) bar->SetActive(presence.Look().isShown);
                });
                town->stage.Open(
                    Velmora::Windows::WindowRegistrationId(GameWindowsNames::Hood.ToString() + (isNew ? "_NewUi" : "")));
                using Root = Town::MetaRootFlowController;
                town->flow.Run(
                    [](Engine::Container& all) -> Engine::Task<> {
                        co_await all.Get<Velmora::Controllers::ControllerRunner>().RunAsync(
                            all,
                            Velmora::Controllers::ControllerBlueprint<Root>(
                                all.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext()),
                            {});
                    },
                    std::ref(services));
                services.Get<Town::MetaFlowRequests>().EnterRegionRequested.Fire();
                town->flow.Run(PlayAsync(application, then));
                return town;
            }};
}

}

std::vector<Scene> TownScenes() {
    std::vector<Scene> scenes;
    for (const auto& [id, steps] : {std::pair("village", 16), {"harbour", 17}, {"fairground", 17}, {"castle", 17}}) {
        scenes.push_back(RegionScene(std::string(id), id, 0));
        scenes.push_back(RegionScene(std::string(id) + " half built", id, steps / 2));
        scenes.push_back(RegionScene(std::string(id) + " nearly finished", id, steps - 1));
        scenes.push_back(RegionScene(std::string(id) + " grows", id, steps / 2, Then::BuildsSomething));
        scenes.push_back(RegionScene(std::string(id) + " finished", id, steps - 2, Then::BuildsTheRest));
        scenes.push_back(RegionScene(std::string(id) + " half built_NewUi", id, steps / 2, Then::Nothing, true));
        scenes.push_back(RegionScene(std::string(id) + " finished_NewUi", id, steps - 2, Then::BuildsTheRest, true));
    }
    return scenes;
}

}
