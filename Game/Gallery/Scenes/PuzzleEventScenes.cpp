#include "Game/Gallery/Scenes/PuzzleEventScenes.h"

#include "Engine/Interface/Button.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Gallery/LocalBundle.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkPopup.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventGalleryScreen.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Gallery::inline Scenes {

using namespace LiveOps::PuzzleEvent;
using Velmora::Windows::WindowId;

namespace {

// The puzzle event of a player who has bought `bought` parts, picture by picture.
struct Puzzle {
    Puzzle(Engine::Application& to, const std::string& variant, size_t bought, int32_t tokens)
        : bundle(to, "puzzle_event_" + variant, Velmora::FeatureAssets::AssetAddress("PuzzleEventDynamicAsset", variant)),
          pictures(Engine::FromJson<PuzzleEventDynamicAsset>(bundle.catalog).value().galleryStorage), stage(to) {
        auto& configuration = stage.Services().Get<Services::Configuration::GameplayRemoteConfigs>();
        configuration.puzzleEventConfig.dynamicAssetConfig.clear();  // no download: LocalBundle has the pictures
        configuration.liveOpsConfig.liveOpsEntries = {{.id = "puzzle_event", .enable = true, .autoEnableOnBoot = true}};
        const auto now = to.frame.Clock().UtcNow();
        stage.Services().Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 20;
        auto& event = stage.Services().Get<Services::Saves::UserDataService>().Data().puzzleEventData;
        event.isStarted = event.isGiftPopupShown = true;
        event.tutorialData.isBuyPuzzleTutorialShown = bought > 0;
        event.eventStarTimeTicks = now - std::chrono::hours(30);
        event.eventEndTimeTicks = now + std::chrono::hours(42);
        event.currencyAmount = tokens;
        event.puzzleArtworkDatas.emplace();
        bool isNext = true;
        for (const auto& config : configuration.puzzleEventConfig.galleryConfig.artworkConfigs) {
            auto& artwork = event.puzzleArtworkDatas->emplace_back();
            artwork.puzzleId = config.imageName;
            artwork.isUnlocked = isNext;
            artwork.parts.emplace();
            for (const auto& part : config.parts) artwork.parts->push_back({.currencyPrice = part.price});
            for (size_t i = 0; i < config.parts.size() && bought > 0; ++i, --bought) (*artwork.parts)[i].isBought = true;
            isNext = artwork.isCompleted = artwork.isRewardClaimed = artwork.parts->back().isBought;
        }
        stage.Services()
            .Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(configuration.liveOpsConfig, {&stage.Services().Get<PuzzleEventSystem>()})
            .Take();
    }

    LocalBundle bundle;
    PuzzleEventGalleryStorage pictures;
    WindowStage stage;
};

std::shared_ptr<void> ShowGallery(Engine::Application& to, const std::string& variant, size_t bought) {
    auto puzzle = std::make_shared<Puzzle>(to, variant, bought, 11);
    puzzle->stage.Open(GameWindowsNames::PuzzleEventGalleryScreenView, PuzzleEventGalleryPayload{puzzle->pictures});
    return puzzle;
}

std::shared_ptr<void> ShowNextPicture(Engine::Application& to) {
    auto puzzle = std::make_shared<Puzzle>(to, "garden", 10, 2);
    auto& artworks =
        *puzzle->stage.Services().Get<Services::Saves::UserDataService>().Data().puzzleEventData.puzzleArtworkDatas;
    artworks[1].shouldShowTransition = artworks[2].shouldShowTransition = true;
    puzzle->stage.Open(GameWindowsNames::PuzzleEventGalleryScreenView, PuzzleEventGalleryPayload{puzzle->pictures});
    return puzzle;
}

std::shared_ptr<void> ShowArtwork(Engine::Application& to, const std::string& name, size_t bought, int32_t tokens,
                                  bool buysLast) {
    auto puzzle = std::make_shared<Puzzle>(to, "garden", bought, tokens);
    puzzle->stage.Open(GameWindowsNames::Hood);
    puzzle->stage.Open(GameWindowsNames::PuzzleEventArtworkPopupView,
                       PuzzleEventArtworkPayload{name, puzzle->pictures.GetSpriteByName(name)});
    if (buysLast) {
        const auto& covers = *to.world.Root().Find("Layers/**/Covers");
        covers.Children().back()->Get<Engine::Button>()->clicked.Fire();
    }
    return puzzle;
}

std::shared_ptr<void> ShowChest(Engine::Application& to) {
    auto puzzle = ShowGallery(to, "garden", 14);
    to.world.Root().Find("Layers/**/Chest")->Get<Engine::Button>()->clicked.Fire();
    return puzzle;
}

std::shared_ptr<void> ShowPopup(Engine::Application& to, const WindowId& window) {
    auto puzzle = std::make_shared<Puzzle>(to, "garden", 0, 0);
    puzzle->stage.Open(GameWindowsNames::PuzzleEventBackground);
    puzzle->stage.Open(window);
    return puzzle;
}

}

std::vector<Scene> PuzzleEventScenes() {
    std::vector<Scene> scenes{
        {"Puzzle/gallery", [](auto& to) { return ShowGallery(to, "garden", 14); }},
        {"Puzzle/what is in the chest", ShowChest},
        {"Puzzle/next picture", ShowNextPicture},
        {"Puzzle/gallery of a new player", [](auto& to) { return ShowGallery(to, "garden", 0); }},
        {"Puzzle/first picture", [](auto& to) { return ShowArtwork(to, "Artwork1", 0, 3, false); }},
        {"Puzzle/second picture", [](auto& to) { return ShowArtwork(to, "Artwork2", 6, 4, false); }},
        {"Puzzle/finished picture", [](auto& to) { return ShowArtwork(to, "Artwork2", 14, 4, false); }},
        {"Puzzle/last picture", [](auto& to) { return ShowArtwork(to, "Artwork4", 21, 11, false); }},
        {"Puzzle/whole picture", [](auto& to) { return ShowArtwork(to, "Artwork2", 9, 11, true); }},
        {"Puzzle/grand prize", [](auto& to) { return ShowArtwork(to, "Artwork4", 24, 11, true); }},
        {"Puzzle/gift", [](auto& to) { return ShowPopup(to, GameWindowsNames::PuzzleEventWelcomePopupRewardView); }},
        {"Puzzle/too early",
         [](auto& to) { return ShowPopup(to, GameWindowsNames::PuzzleEventWelcomeUnderLevelPopupView); }},
        {"Puzzle/rules", [](auto& to) { return ShowPopup(to, GameWindowsNames::PuzzleEventTutorialPopupView); }},
    };
    for (const std::string variant :
         {"garden", "seaside", "forest", "kitchen", "city", "farm", "safari", "winter", "space"}) {
        scenes.push_back({"Puzzle/pictures, " + variant, [variant](auto& to) { return ShowGallery(to, variant, 25); }});
    }
    return scenes;
}

}
