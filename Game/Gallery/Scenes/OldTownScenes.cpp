#include "Game/Gallery/Scenes/OldTownScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/OldTown/MetaService.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Configuration;
using namespace Services::Windows;
using OldTown::ObjectKey;

namespace {

MetaConfig LongRoad() {
    const auto building = [](std::string id, std::vector<BuildingLevelConfig> levels) {
        return BuildingConfig{std::move(id), std::move(levels)};
    };
    const auto waitsFor = [](int32_t level) { return std::vector<UnlockConditionConfig>{{"garden", level}}; };
    return {.PreloadScenePercent = 2,
            .Scenes = {{"old_town",
                        0,
                        {building("garden", {{1, 5, 5}, {2, 5, 5, waitsFor(1)}, {3, 5, 5, waitsFor(2)}}),
                         building("house", {{1, 10, 5}, {2, 15, 8, {{"house", 1}}}}), building("bakery", {{1, 20, 8}}),
                         building("school", {{1, 25, 8}}), building("bell_tower", {{1, 30, 8}}),
                         building("well", {{1, 30, 8}})}},
                       {"harbour",
                        60,
                        {building("pier", {{1, 10, 8}}), building("beach", {{1, 10, 8}}), building("ferry", {{1, 10, 8}}),
                         building("fish_market", {{1, 10, 22}}), building("sailing_boat", {{1, 10, 22}}),
                         building("lighthouse", {{1, 10, 22}})}},
                       {"fairground", 90, {building("carousel", {{1, 10, 110}})}},
                       {"castle", 110, {building("library", {{1, 10, 10}})}}},
            .RoadRewards = {{45, {{"booster_hint", 2}, {"coin_reward", 100}}},
                            {110, {{"booster_hint", 2}, {"coin_reward", 300}}},
                            {200, {{"booster_undo", 2}, {"coin_reward", 500}}}}};
}

struct OldTownStage {
    OldTownStage(Engine::Application& application, const std::vector<ObjectKey>& built, int32_t stars,
                 const std::vector<int32_t>& claimed = {})
        : stage(application, [](Engine::Container& services) { services.Get<MetaConfig>() = LongRoad(); }),
          playing(application.frame.Errors()) {
        Engine::Container& services = stage.Services();
        const auto places = services.Get<Services::UiTokens::UiTokensService>().CurrentActivity();
        Engine::Object& bar = application.templates.Create("Gallery/Bar", application.world.Root());
        places->Add({std::string(WindowsConstants::UiTokens::NavigationBar_HomeButton), bar.Find("**/Home")});
        menu = services.Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::MainWindow);
        stage.Open(GameWindowsNames::Hood);
        playing.Run(services.Get<Services::RewardsBuffer::RewardsBufferService>().InitializeAsync());
        auto& town = services.Get<OldTown::MetaService>();
        auto& store = services.Get<OldTown::IMetaStore>();
        town.AddStarsAsync(1000).Take();
        const auto settle = [&](int32_t starsNow) {
            OldTown::MetaState state = store.GetStateForModify();
            state.claimedRoadRewards = claimed;
            state.stars = starsNow;
            store.Publish(std::move(state));
        };
        if (built.empty()) settle(stars);
        for (const ObjectKey& key : built) {
            const bool isLast = key == built.back();
            if (isLast) {  // this purchase leaves the player `stars`
                settle(stars + services.Get<OldTown::MetaConfigMapsProvider>().ObjectLevelsMap().at(key).CostStars);
            }
            town.PurchaseObjectAsync(key).Take();
            if (key.buildingId == "well") town.OpenNextSceneAsync().Take();
        }
    }

    WindowStage stage;
    Services::TopBar::HoodAccess menu;
    Engine::TaskScope playing;
};

std::vector<ObjectKey> Beginning() {
    return {{"old_town", "garden", 1}, {"old_town", "garden", 2}, {"old_town", "garden", 3}, {"old_town", "house", 1}};
}

std::vector<ObjectKey> AllButOne() {
    auto built = Beginning();
    for (const char* id : {"bakery", "school", "bell_tower"}) built.push_back({"old_town", id, 1});
    built.push_back({"old_town", "house", 2});
    return built;
}

std::vector<ObjectKey> UntilHarbour() {
    auto built = AllButOne();
    built.push_back({"old_town", "well", 1});
    for (const char* id : {"pier", "beach", "ferry"}) built.push_back({"harbour", id, 1});
    return built;
}

Engine::Task<> TapAsync(Engine::Application& application, std::string name) {
    co_await application.frame.Seconds(1.5);
    if (auto* object = application.world.Root().Find("Layers/**/" + name)) object->Get<Engine::Button>()->clicked.Fire();
}

Scene QuestsScene(const char* name, std::vector<ObjectKey> built, int32_t stars, std::string tap = "") {
    return {std::string("Old town/") + name, [=](Engine::Application& application) -> std::shared_ptr<void> {
                auto town = std::make_shared<OldTownStage>(application, built, stars);
                town->stage.Open(GameWindowsNames::MetaQuestsPopup);
                if (!tap.empty()) town->playing.Run(TapAsync(application, tap));
                return town;
            }};
}

Scene GalleryScene(const char* name, std::vector<ObjectKey> built, std::vector<int32_t> claimed) {
    return {std::string("Old town/") + name, [=](Engine::Application& application) -> std::shared_ptr<void> {
                auto town = std::make_shared<OldTownStage>(application, built, 14, claimed);
                town->stage.Open(GameWindowsNames::MetaGalleryWindow);
                return town;
            }};
}

}

std::vector<Scene> OldTownScenes() {
    return {QuestsScene("quests", Beginning(), 28),
            QuestsScene("quests, building", Beginning(), 28, "Row"),
            QuestsScene("quests, first steps", {}, 28, "Row"),
            QuestsScene("quests, last step", AllButOne(), 50, "Row"),
            GalleryScene("gallery", UntilHarbour(), {45}),
            GalleryScene("gallery, a reward arrives", UntilHarbour(), {})};
}

}
