#include <gtest/gtest.h>

#include "Game/LiveOps/PuzzleEvent/PuzzleEventLocalNotifications.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::PuzzleEvent {
namespace {

using namespace std::chrono;
using Services::LayerCommunication::PuzzleEventLayerEvent;

// The event begins on Thursday at 10:00 and lasts three days.
constexpr UtcTime Thursday = sys_days(January / 8 / 2026);

struct PuzzlePlayer : TestPlayer {
    explicit PuzzlePlayer(UtcTime now = Thursday + 12h, int32_t level = 16, const Saves::PuzzleEventData& saved = {}) {
        clock.SetUtcNow(now);
        Data().puzzleEventData = saved;
        Data().userProgress.currentLevel = level - 1;
        Config().dynamicAssetConfig = {{.variant = "Garden"}, {.variant = "Seaside"}};
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync({{{.id = "puzzle_event", .enable = true, .autoEnableOnBoot = true}}}, {&Puzzle()})
            .Take();
        Puzzle().OnMainScreenEntered();
    }
    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    Saves::PuzzleEventData& Event() { return Data().puzzleEventData; }
    PuzzleEventSystem& Puzzle() { return Get<PuzzleEventSystem>(); }
    Configuration::PuzzleEventRemoteConfig& Config() { return Get<Configuration::PuzzleEventRemoteConfig>(); }
};

TEST(PuzzleEventTest, TheLastPartCompletesThePictureAndOpensTheNext) {
    PuzzlePlayer player;
    auto& puzzle = player.Puzzle();
    ASSERT_TRUE(puzzle.TakesPart());
    EXPECT_EQ(player.Event().eventId, "2026.01.08.10.00");
    EXPECT_EQ(player.Event().lastDynamicAssetVariant, "Garden");
    std::string story;
    const auto heard = player.Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<PuzzleEventLayerEvent>(
        [&](const auto& event) { story += std::to_string(static_cast<int>(event.eventType)); });

    puzzle.ChangeCurrency(13, 0);
    for (const auto& [picture, part] : {std::pair("Artwork1", -1), {"Artwork1", 4}, {"artwork1", 0}, {"Artwork9", 0}}) {
        EXPECT_FALSE(puzzle.TryUnlockPuzzlePart(picture, part));
    }
    for (const int32_t part : {2, 0, 3}) EXPECT_TRUE(puzzle.TryUnlockPuzzlePart("Artwork1", part));
    EXPECT_FALSE(puzzle.TryUnlockPuzzlePart("Artwork1", 2)) << "the part is already unlocked";
    EXPECT_EQ(player.Event().currentStage, 3);
    story.clear();
    EXPECT_TRUE(puzzle.TryUnlockPuzzlePart("Artwork1", 1));
    EXPECT_EQ(story, "021") << "the number of tokens changes, the picture is complete, the next one is unlocked";
    EXPECT_EQ(puzzle.TokensAmount(), 1);
    EXPECT_EQ(puzzle.CurrentArtwork()->puzzleId, "Artwork2");
    EXPECT_EQ(player.Event().currentPhase, 2);
    EXPECT_FALSE(puzzle.TryUnlockPuzzlePart("Artwork2", 0)) << "there are not enough tokens";

    const int32_t coins = player.Data().userProgress.coinsCount;
    for (int i = 0; i < 2; ++i) puzzle.ClaimReward("Artwork1", PuzzleEventSystem::Coins::AtOnce);
    EXPECT_EQ(player.Data().userProgress.coinsCount, coins + 40);
}

TEST(PuzzleEventTest, AnUnclaimedRewardIsGivenAtTheNextGameStartEvenAfterTheEvent) {
    for (const auto later : {Thursday + 13h, Thursday + 100h}) {
        PuzzlePlayer player;
        player.Puzzle().ChangeCurrency(20, 0);
        for (int32_t part = 0; part < 4; ++part) player.Puzzle().TryUnlockPuzzlePart("Artwork1", part);
        PuzzlePlayer fresh(Thursday - 100h);
        PuzzlePlayer next(later, 16, player.Event());
        EXPECT_EQ(next.Data().userProgress.coinsCount, fresh.Data().userProgress.coinsCount + 40);
        EXPECT_EQ(next.Puzzle().TakesPart(), later < Thursday + 82h);
        EXPECT_EQ(next.Puzzle().TokensAmount(), later < Thursday + 82h ? 8 : 0);
    }
}

TEST(PuzzleEventTest, ATravellersEventEndsOnTimeAndTheNextEventHasOtherPictures) {
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    PuzzlePlayer player(Thursday + 2h);  // 11:00 in Tokyo
    setenv("TZ", "America/Los_Angeles", 1);
    tzset();
    PuzzlePlayer traveller(Thursday + 70h, 16, player.Event());
    const bool goesOn = traveller.Puzzle().IsRunning();
    PuzzlePlayer back(Thursday + 74h, 16, player.Event());
    const bool hasEnded = !back.Puzzle().TakesPart();
    setenv("TZ", "UTC", 1);
    tzset();
    EXPECT_TRUE(goesOn);
    EXPECT_TRUE(hasEnded);
    PuzzlePlayer next(Thursday + 180h, 16, back.Event());
    EXPECT_EQ(next.Event().lastDynamicAssetVariant, "Seaside");
}

TEST(PuzzleEventTest, PicturesAreChosenByDateOrElseInConfiguredOrder) {
    const std::vector<Configuration::PuzzleEventDynamicAssetConfig> variants{
        {.date = "03.07.2025", .variant = "A"}, {.date = "03.14.2025", .variant = "B"}, {.variant = "C"}};
    const auto select = [&](local_days day, std::string_view last) {
        return SelectDynamicAssetConfig(variants, day + 10h, last)->variant;
    };
    EXPECT_EQ(select(local_days(March / 14 / 2025), "A"), "B");
    EXPECT_EQ(select(local_days(March / 21 / 2025), "B"), "C");
    EXPECT_EQ(select(local_days(March / 21 / 2025), "C"), "A");
    EXPECT_EQ(select(local_days(March / 21 / 2025), "gone"), "A");
    EXPECT_FALSE(SelectDynamicAssetConfig({}, {}, ""));
}

TEST(PuzzleEventTest, PlayersWithAHighEnoughLevelAreRemindedEachDay) {
    const auto plans = [](UtcTime now, int32_t level) {
        PuzzlePlayer player(now, level);
        std::string story;
        for (const auto& plan : player.Get<PuzzleEventLocalNotifications>().BuildPlans()) {
            story += plan.type.substr(11) + " " + std::to_string(plan.intervalSeconds / 3600) + " ";
        }
        return story;
    };
    EXPECT_EQ(plans(Thursday + 8h, 14), "Start 2 Remind 26 Remind 50 ");
    EXPECT_EQ(plans(Thursday + 40h, 14), "Remind 18 ");
    EXPECT_EQ(plans(Thursday + 8h, 13), "");

    PuzzlePlayer player;
    for (auto& artwork : *player.Event().puzzleArtworkDatas) artwork.isCompleted = true;
    EXPECT_TRUE(player.Get<PuzzleEventLocalNotifications>().BuildPlans().empty()) << "no piece is missing";
}

TEST(PuzzleEventTest, APictureAlwaysHasAValidNumberOfParts) {
    PuzzlePlayer player(Thursday - 1h);
    for (const auto& [parts, covers] : {std::pair(0u, 4u), {5u, 6u}, {9u, 9u}, {30u, 9u}}) {
        player.Event() = {};
        player.Config().galleryConfig.artworkConfigs = {{.imageName = "Odd", .parts = {parts, {.price = 1}}}};
        player.clock.SetUtcNow(Thursday + 12h);
        player.Puzzle().UpdateRun();
        EXPECT_EQ(player.Puzzle().Artworks().at(0).parts->size(), covers);
    }
    player.Event() = {};
    player.Config().galleryConfig.artworkConfigs.clear();
    player.Puzzle().UpdateRun();
    EXPECT_TRUE(player.Puzzle().TakesPart());
    EXPECT_EQ(player.Puzzle().WelcomeGiftCurrencyAmount(), 0);
    EXPECT_TRUE(player.Puzzle().GrandAward().empty());
}

}
}
