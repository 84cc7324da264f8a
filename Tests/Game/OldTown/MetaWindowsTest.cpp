#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Interface/RecyclingList.h"
#include "Game/OldTown/Gallery/MetaGalleryCells.h"
#include "Game/OldTown/MetaService.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/OldTown/Windows/FlyingObjects.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::OldTown {
namespace {

using Services::Configuration::BuildingConfig;
using Services::Rewards::RewardType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;

// A village, in which every level of the house costs 2 stars and gives 10 XP.
MetaConfig Houses() {
    BuildingConfig house{"house"}, mill{"mill"};
    for (int32_t level = 1; level <= 10; ++level) {
        house.Levels.push_back({level, 2, 10});
        if (level > 1) house.Levels.back().UnlockConditions = {{"house", level - 1}};
    }
    for (int32_t level = 1; level <= 5; ++level) mill.Levels.push_back({level, 3000});
    const BuildingConfig shed{"shed", {{1, 2, 0, {{"house", 1}}}}};
    MetaConfig config{.PreloadScenePercent = 2, .Scenes = {{"village", 0, {house, mill, shed}}, {"harbour", 100, {house}}}};
    for (int32_t xp = 20; xp <= 100; xp += 10) config.RoadRewards.push_back({xp, {{"coin_reward", xp}}});
    config.RoadRewards[0].Rewards.insert(config.RoadRewards[0].Rewards.begin(), {"booster_hint", 1});
    return config;
}

struct MetaWindowsTest : testing::Test {
    MetaWindowsTest() {
        const auto places = player.Get<Services::UiTokens::UiTokensService>().CurrentActivity();
        Object& bar = player.application.templates.Create("Gallery/Bar", player.application.world.Root());
        places->Add({std::string(WindowsConstants::UiTokens::NavigationBar_HomeButton), bar.Find("**/Home")});
        player.Get<Services::RewardsBuffer::RewardsBufferService>().InitializeAsync().Take();
        player.Open(GameWindowsNames::Hood);
    }
    void Open(const Velmora::Windows::WindowId& window) {
        player.Open(window);
        player.Wait(0.5);
    }
    void Build(int32_t houses) {
        player.Get<MetaService>().AddStarsAsync(1000).Take();
        for (int32_t i = 1; i <= houses; ++i) player.Get<MetaService>().PurchaseObjectAsync({"village", "house", i}).Take();
    }

    const MetaState& State() { return *player.Get<IMetaStore>().State(); }
    int32_t Coins() { return player.Get<Services::Rewards::IRewardService>().GetBalance(RewardType::Coins).count; }
    std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        player.application.world.Root().ForEach<RowQuestsCellView>([&](const auto& row) {
            const bool isSeen = row.Owner().IsActive() && row.Animated().Scale().x > 0.99f;
            if (isSeen) rows.push_back(row.Data().objectKey.buildingId + std::to_string(row.Data().objectKey.level));
        });
        std::ranges::sort(rows);
        return rows;
    }
    Object& Row(const ObjectKey& key) {
        for (auto* row : player.application.world.Root().GetAll<RowQuestsCellView>()) {
            if (row->Owner().IsActive() && row->Data().objectKey == key) return *row->Owner().Find("Row");
        }
        throw std::runtime_error("no visible row shows " + ToString(key));
    }

    TestPlayer player{[](Engine::Container& services) { services.Get<MetaConfig>() = Houses(); }};
};

TEST_F(MetaWindowsTest, AfterAPurchaseTheListShowsTheNextQuests) {
    player.Get<MetaService>().AddStarsAsync(5000).Take();  // enough for the mill, too
    Open(GameWindowsNames::MetaQuestsPopup);
    EXPECT_THAT(Rows(), ElementsAre("house1", "mill1", "mill2", "mill3", "mill4", "mill5"));
    const int32_t stars = State().stars;
    player.Tap(Row({"village", "house", 1}));
    EXPECT_EQ(State().stars, stars);  // the stars are still flying
    // Other taps during the flight have no effect.
    player.Tap(Row({"village", "mill", 1}));
    player.Press("Close");
    player.Wait(8);
    EXPECT_EQ(State().stars, stars - 2);
    EXPECT_EQ(State().scenes[0].progress.purchased, 1);
    // The new quest `shed1` gets a row although it is below the visible part of the list.
    EXPECT_THAT(Rows(), IsSupersetOf({"house2", "mill1", "shed1"}));
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(MetaWindowsTest, TheTitleIsTheNameOfTheActiveScene) {
    Open(GameWindowsNames::MetaQuestsPopup);
    const auto* title = player.Find("Ribbon").Get<Label>();
    EXPECT_EQ(title->text, "The village");
    MetaState state = State();
    state.activeSceneId = "harbour";
    player.Get<IMetaStore>().Publish(state);
    EXPECT_EQ(title->text, "The harbor");
}

TEST_F(MetaWindowsTest, APurchaseThatReachesARewardOpensTheGallery) {
    Build(1);
    const int32_t coins = Coins();
    Open(GameWindowsNames::MetaQuestsPopup);
    player.Tap(Row({"village", "house", 2}));
    player.Wait(14);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::MetaQuestsPopup));
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::MetaGalleryWindow));
    EXPECT_EQ(Coins(), coins + 20);
    player.Press("Close");
    player.Wait(0.5);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::MetaGalleryWindow));
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(MetaWindowsTest, ABuildingThatIsTooExpensiveCannotBeBought) {
    Open(GameWindowsNames::MetaQuestsPopup);
    const int32_t stars = State().stars;
    player.Tap(Row({"village", "mill", 1}));
    player.Wait(4);
    EXPECT_EQ(State().stars, stars);
    EXPECT_EQ(State().scenes[0].progress.purchased, 0);
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::MetaQuestsPopup));
    player.Press("Close");
    player.Wait(0.5);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::MetaQuestsPopup));
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(MetaWindowsTest, ClosingTheWindowWhileStarsFlyCancelsThePurchase) {
    Open(GameWindowsNames::MetaQuestsPopup);
    const int32_t stars = State().stars;
    player.Tap(Row({"village", "house", 1}));
    auto closing = player.Get<Velmora::Windows::WindowsService>().CloseAsync(GameWindowsNames::MetaQuestsPopup);
    player.Wait(3);
    EXPECT_EQ(State().stars, stars);
    EXPECT_THAT(player.Problems(), ElementsAre(HasSubstr("purchase object async exception: cancelled")));
    Open(GameWindowsNames::MetaQuestsPopup);
    player.Tap(Row({"village", "house", 1}));
    player.Wait(8);
    EXPECT_EQ(State().stars, stars - 2);
}

TEST_F(MetaWindowsTest, TheGalleryScrollsToEachReachedRewardAndGivesItOnce) {
    Build(7);
    const int32_t coins = Coins();
    Open(GameWindowsNames::MetaGalleryWindow);
    player.Wait(40);
    EXPECT_EQ(Coins(), coins + 20 + 30 + 40 + 50 + 60 + 70);
    EXPECT_THAT(State().claimedRoadRewards, ElementsAre(20, 30, 40, 50, 60, 70));
    const auto& view = *player.Find("Scroll").Get<ScrollView>();
    EXPECT_LT(view.Position(), view.End() - 100);
    player.Press("Close");
    player.Wait(0.5);
    Open(GameWindowsNames::MetaGalleryWindow);
    player.Wait(5);
    EXPECT_EQ(Coins(), coins + 270);
    EXPECT_THAT(player.Problems(), IsEmpty());
}

// The reward consists of a hint and 20 coins. The hint flies first.
TEST_F(MetaWindowsTest, TheCoinsOfARewardAreAddedOnlyWhenTheyLand) {
    Build(2);
    const int32_t coins = Coins();
    const std::string coin = player.Get<Services::Catalogues::ShopContentItemIconProvider>().GetIcon(RewardType::Coins);
    const auto isSeen = [&](const std::string& picture) {
        return std::ranges::any_of(player.application.world.Root().GetAll<GalleryRewardAnimatedObjectView>(),
                                   [&](auto* view) { return view->IsActive() && view->picture->sprite == picture; });
    };
    Open(GameWindowsNames::MetaGalleryWindow);
    for (int tenths = 0; tenths < 80 && !isSeen(coin); ++tenths) {
        EXPECT_EQ(Coins(), coins);
        player.Wait(0.1);
    }
    ASSERT_TRUE(isSeen(coin));
    EXPECT_EQ(Coins(), coins);
    player.Wait(2);
    EXPECT_EQ(Coins(), coins + 20);
}

TEST_F(MetaWindowsTest, TheGalleryIsNotEmptyWhileItCloses) {
    Open(GameWindowsNames::MetaGalleryWindow);
    auto closing = player.Get<Velmora::Windows::WindowsService>().CloseAsync(GameWindowsNames::MetaGalleryWindow);
    player.Wait(0.2);
    EXPECT_TRUE(player.Find("Scroll").GetInChildren<SceneRowGalleryCellView>());
    player.Wait(0.5);
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(MetaWindowsTest, ARewardInterruptedByClosingIsGivenWhenTheGalleryReopens) {
    Build(3);
    const int32_t coins = Coins();
    Open(GameWindowsNames::MetaGalleryWindow);
    auto closing = player.Get<Velmora::Windows::WindowsService>().CloseAsync(GameWindowsNames::MetaGalleryWindow);
    player.Wait(2);
    EXPECT_EQ(Coins(), coins);
    Open(GameWindowsNames::MetaGalleryWindow);
    player.Wait(12);
    EXPECT_EQ(Coins(), coins + 20 + 30);
}

TEST(OldTownPicturesTest, EveryBuildingHasASpriteAndAName) {
    TestPlayer player;
    const auto& texts = player.application.texts;
    for (const SceneConfig& scene : player.Get<MetaConfig>().Scenes) {
        const bool canBeLocked = scene.UnlockXp > 0;
        const Object& place = player.application.templates.Create(
            "OldTown/Scenes/" + scene.SceneId, player.application.world.Root(), {{"grey", canBeLocked ? "-grey" : ""}});
        for (const auto* picture : place.GetAll<Image>()) EXPECT_GT(picture->ContentWidth(), 0) << picture->sprite;
        EXPECT_TRUE(texts.Has("Town/" + scene.SceneId)) << scene.SceneId;
        for (const BuildingConfig& building : scene.Buildings) {
            EXPECT_TRUE(texts.Has("Town/" + building.BuildingId)) << building.BuildingId;
            for (const auto& level : building.Levels) {
                const std::string name = ToString(ObjectKey{scene.SceneId, building.BuildingId, level.Level});
                EXPECT_NE(player.application.interface.Sprites().FindSprite("Buildings/" + name), nullptr) << name;
            }
        }
    }
}

struct PoolTest : MetaWindowsTest {
    PoolTest() {
        for (auto* pool : {&stars, &others}) {
            pool->Initialize(player.application.templates, "OldTown/FlyingStar", parent,
                             Services::Ui::GlobalSorting::FlyingItem);
        }
    }
    Object& parent = player.application.world.Root().AddChild("parent");
    QuestsCostAnimatedObjectsFactory stars, others;
};

TEST_F(PoolTest, APoolReusesItsViewsAndRejectsThoseOfOtherPools) {
    const Engine::Handle star = stars.Get();
    EXPECT_EQ(star->Owner().Parent()->Name(), "CanvasOverride_QuestsCostAnimatedObjectView");
    EXPECT_EQ(star->Owner().Parent()->Parent(), &parent);
    EXPECT_THROW(others.Return(star), std::invalid_argument);
    stars.Return(star);
    EXPECT_FALSE(star->Owner().IsActive());
    EXPECT_THROW(stars.Return(star), std::invalid_argument);
    EXPECT_EQ(&stars.Get(), star.Get());

    stars.Dispose();
    stars.Dispose();
    EXPECT_FALSE(star);
    EXPECT_THROW(stars.Get(), std::logic_error);
    EXPECT_EQ(parent.Children().size(), 1u);
}

}
}
