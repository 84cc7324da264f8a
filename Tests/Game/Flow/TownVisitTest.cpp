#include <gtest/gtest.h>

#include <random>

#include "Engine/Interface/Button.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarButtons.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaService.h"
#include "Game/Town/MetaStore.h"
#include "Game/Town/Region/RegionScene.h"
#include "Game/Town/Region/RegionScreenView.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Town;
using Services::Rewards::RewardType;
using Services::Windows::WindowsNames::MainWindow;

constexpr Velmora::Windows::WindowId Region{"RegionHudController"};

class Builder {
public:
    Builder(int32_t wonLevels, int32_t stars, std::function<void(Engine::Container&)> change = {})
        : phone(std::move(change)) {
        phone.SavePlayerWithWonLevels(wonLevels, [&](Services::Saves::UserData&) {
            if (stars > 0) phone.Get<Services::Rewards::IRewardService>().Give(RewardGrant{RewardType::Stars, stars}, {});
        });
        ComeHome();
        m_stars = Count(RewardType::Stars);
        m_coins = Count(RewardType::Coins);
        m_hints = Count(RewardType::Hint);
    }

    void ComeHome() {
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(1);
    }
    Engine::Object& Tab(std::string_view id) {
        for (auto* button : phone.Application().world.Root().GetAll<Services::NavigationBar::NavigationBarButtonView>()) {
            if (button->NavigationId() == id) return button->Owner();
        }
        throw std::runtime_error("there is no tab " + std::string(id));
    }
    void OpenTab(std::string_view id) { phone.Press(Tab(id)); }
    bool IsTabMarked() { return Tab("ProgressMap").Find("Dot")->IsActive(); }
    void EnterTown() {
        OpenTab("ProgressMap");
        phone.WaitFor(Region);
        phone.Wait(1);
    }

    // The price buttons over buildings. Buttons that cannot be pressed are left out.
    std::vector<const Engine::Object*> Bubbles() {
        std::vector<const Engine::Object*> found;
        for (auto* bubble : phone.Application().world.Root().GetAll<RegionObjectBubbleView>()) {
            const auto* buy = bubble->Owner().Find("Offer/Buy");
            if (buy->IsActive() && buy->Parent()->Scale().x > 0.5f && buy->Get<Engine::Button>()->interactable)
                found.push_back(buy);
        }
        return found;
    }
    void BuyAny() {
        phone.Wait(0.3);  // the buttons of the last build disappear
        phone.WaitUntil([this] { return !Bubbles().empty(); });
        phone.Wait(0.5);
        const auto bubbles = Bubbles();
        phone.Press(*bubbles[m_random() % bubbles.size()]);
    }

    const MetaState& Town() { return phone.Get<IMetaStore>().State(); }
    int32_t Count(RewardType type) { return phone.Get<Services::Rewards::IRewardService>().GetBalance(type).count; }

    // Checks that the player's stars, coins and hints match the bought buildings and the claimed rewards.
    void CheckLedger() {
        std::map<RewardType, int32_t> owned{
            {RewardType::Stars, m_stars}, {RewardType::Coins, m_coins}, {RewardType::Hint, m_hints}};
        const MetaBalance& balance = phone.Get<MetaConfigStore>().Balance();
        for (const RegionBalance& region : balance.regions) {
            const bool isComplete = GetRegionStatus(Town(), balance, region.regionId) == RegionStatus::Completed;
            for (const ObjectBalance& object : region.objects) {
                const bool isActive = Town().ActiveRegionId() == region.regionId;
                const int32_t built = isComplete ? object.StepsCount()
                                      : isActive ? Town().active->Find(object.objectId)->purchasedSteps
                                                 : 0;
                for (int32_t i = 0; i < built; ++i) owned[RewardType::Stars] -= object.steps[i].costStars;
            }
            const RegionRewardsState* claimed = Town().FindRewards(region.regionId);
            if (!claimed) continue;
            for (int32_t i = 0; i < static_cast<int32_t>(region.xpRewards.size()); ++i) {
                if (!claimed->IsXpRewardClaimed(i)) continue;
                for (const RewardGrant& reward : region.xpRewards[i].rewards) owned[reward.type] += reward.amount;
            }
            if (!claimed->regionRewardsClaimed) continue;
            for (const RewardGrant& reward : region.completeRewards) owned[reward.type] += reward.amount;
        }
        for (const auto& [type, count] : owned) EXPECT_EQ(Count(type), count) << Engine::NameOf(type);
    }

    Phone phone;

private:
    std::mt19937 m_random{5};
    int32_t m_stars = 0;
    int32_t m_coins = 0;
    int32_t m_hints = 0;
};

TEST(TownVisitTest, TheVillageCanBeBuiltInAnyOrderAndLeadsToTheHarbour) {
    Builder player(10, 60);
    Phone& phone = player.phone;
    for (int step = 0; player.Town().ActiveRegionId() == "village"; ++step) {
        ASSERT_LT(step, 30);
        if (!phone.IsOpen(Region)) player.EnterTown();
        EXPECT_EQ(phone.TextOf("Title/Name"), "The village");
        player.BuyAny();
        if (step % 3 == 1 && player.Town().ActiveRegionId() == "village") {
            phone.Wait(step * 0.4);
            phone.Kill();
            player.ComeHome();
            player.CheckLedger();
        }
    }
    phone.WaitUntil([&] { return phone.IsShown("Next"); });
    EXPECT_EQ(phone.TextOf("Title/Name"), "The village is complete!");
    EXPECT_TRUE(player.Town().FindRewards("village")->regionRewardsClaimed);

    phone.Wait(0.8);
    phone.Press("Next");
    phone.WaitUntil([&] { return phone.TextOf("Title/Name") == "The harbor"; });
    phone.Wait(1);
    player.CheckLedger();
    EXPECT_FALSE(player.Bubbles().empty());
    phone.Press("Close");
    phone.WaitFor(MainWindow);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(TownVisitTest, BuildingsBringGiftPointsOnlyUntilTheLastGift) {
    Builder player(10, 60);
    player.EnterTown();
    const int32_t lastGift = player.phone.Get<MetaConfigStore>().Balance().Find("village")->xpRewards.back().requiredXp;
    int without = 0;
    while (player.Town().ActiveRegionId() == "village") {
        const bool isGiftLeft = player.Town().active->xp.current < lastGift;
        player.BuyAny();
        bool areShown = false;
        for (double time = 0; time < 6; time += 0.2) {
            player.phone.Wait(0.2);
            areShown |= player.phone.IsShown("Rising/Gift");
        }
        EXPECT_EQ(areShown, isGiftLeft) << player.Town().active->steps.current;
        without += !isGiftLeft;
    }
    EXPECT_GT(without, 0);
}

TEST(TownVisitTest, LeavingDuringABuildKeepsTheBuilding) {
    Builder player(10, 60);
    Phone& phone = player.phone;
    for (const double seconds : {0.1, 0.6, 1.2, 1.9, 2.6}) {
        player.EnterTown();
        const int32_t before = player.Town().active->steps.current;
        player.BuyAny();
        phone.Wait(seconds);
        player.OpenTab("MainWindow");
        phone.WaitFor(MainWindow);
        EXPECT_EQ(player.Town().active->steps.current, before + 1);
        player.CheckLedger();
    }
    for (const char* tab : {"ProgressMap", "MainWindow", "ProgressMap", "MainWindow", "ProgressMap"}) player.OpenTab(tab);
    phone.WaitFor(Region);
    phone.Wait(1);
    EXPECT_EQ(phone.TextOf("Progress/Text"), "5/16");
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(TownVisitTest, ACompletedRegionGivesItsRewardsEvenIfItsCelebrationIsInterrupted) {
    for (const double seconds : {0.5, 1.6, 2.2, 3.5}) {
        for (const bool isKilled : {false, true}) {
            Builder player(10, 60);
            Phone& phone = player.phone;
            player.EnterTown();
            phone.WaitUntil([&] { return phone.IsShown("CompleteCity"); });
            phone.Wait(0.5);
            phone.Press("CompleteCity");
            phone.WaitUntil([&] { return phone.TextOf("Title/Name") == "The village is complete!"; });
            phone.Wait(seconds);
            if (isKilled) {
                phone.Kill();
                player.ComeHome();
            } else {
                phone.Press("Close");
                phone.WaitFor(MainWindow);
            }
            phone.Wait(1);
            player.CheckLedger();
            // The celebration hid the navigation bar. Its tabs must work again.
            player.EnterTown();
            EXPECT_EQ(phone.TextOf("Title/Name"), "The harbor");
        }
    }
}

TEST(TownVisitTest, TheFirstBuildingIsFreeAndATapWithoutStarsExplainsHowToGetThem) {
    Builder player(10, 0);
    player.EnterTown();
    ASSERT_EQ(player.Bubbles().size(), 1U);
    while (!player.Bubbles().empty()) {
        player.phone.Press(*player.Bubbles().front());
        player.phone.Wait(8);
    }
    const int32_t built = player.Town().active->steps.current;
    EXPECT_GT(built, 1) << "the first building gives the stars for the next one";
    EXPECT_FALSE(player.phone.IsShown("CompleteCity"));
    EXPECT_FALSE(player.phone.IsShown("Stars/Text"));
    for (auto* bubble : player.phone.Application().world.Root().GetAll<RegionObjectBubbleView>()) {
        if (const auto* buy = bubble->Owner().Find("Offer/Buy"); buy->IsActive()) player.phone.Press(*buy);
    }
    player.phone.Wait(1);
    EXPECT_EQ(player.Town().active->steps.current, built);
    EXPECT_NE(player.phone.TextOf("Stars/Text").find("You win stars"), std::string::npos)
        << "a tap without enough stars explains where to get them";
    EXPECT_TRUE(player.phone.IsShown("Stars/Text"));
    EXPECT_TRUE(player.phone.IsShown("Gift/Text")) << "the points for the next gift are shown";
    player.phone.Press("Close");
    player.phone.WaitFor(MainWindow);
}

// A region that is not shipped with the game.
struct Picnic : IMetaRegionConfigSource {
    int32_t UnlockLevel() const override { return 1; }
    std::vector<MetaRegionConfigBundle> GetRegions() const override {
        return {{RegionBalance("picnic", {{"basket", {{1, 5, {}}, {1, 5, {}}}}}, {}, {}),
                 RegionAssetConfig("region_picnic", "none", "none", RegionAssetType::FeatureAsset)}};
    }
};

TEST(TownVisitTest, ARegionCanBeDownloaded) {
    Builder player(10, 3,
                   [](Engine::Container& container) { Engine::Register<Picnic, IMetaRegionConfigSource>(container); });
    player.EnterTown();
    player.BuyAny();
    player.phone.Wait(3);
    const auto* basket = player.phone.Application().world.Root().GetInChildren<RegionObject>();
    ASSERT_TRUE(basket);
    EXPECT_TRUE(basket->steps->Find("1")->IsActive());
    player.CheckLedger();
}

// In a region that was begun in an older version of the game, a building can have fewer steps than pictures.
TEST(TownVisitTest, AFinishedBuildingAlwaysShowsItsLastPicture) {
    Builder player(10, 3, [](Engine::Container& container) {
        struct Former : Picnic {
            std::vector<MetaRegionConfigBundle> GetRegions() const override {
                return {{RegionBalance("village", {{"bell_tower", {{1, 5, {}}}}, {"well", {{1, 5, {}}}}}, {}, {}),
                         RegionAssetConfig("Regions/village", "none", "none", RegionAssetType::Addressable)}};
            }
        };
        Engine::Register<Former, IMetaRegionConfigSource>(container);
    });
    player.EnterTown();
    player.BuyAny();
    player.phone.Wait(4);
    const auto finished = [&] {
        return std::ranges::count_if(player.phone.Application().world.Root().GetAll<RegionObject>(),
                                     [](auto* object) { return object->steps->Children().back()->IsActive(); });
    };
    EXPECT_EQ(finished(), 1);
    player.phone.Restart();
    player.ComeHome();
    player.EnterTown();
    EXPECT_EQ(finished(), 1);
}

TEST(TownVisitTest, ARegionThatFailsToLoadLeadsBackToTheMainScreen) {
    Builder player(10, 3, [](Engine::Container& container) {
        struct Lost : Picnic {
            std::vector<MetaRegionConfigBundle> GetRegions() const override {
                auto regions = Picnic::GetRegions();
                regions[0].assets.sceneAssetKey = "region_nowhere";
                return regions;
            }
        };
        Engine::Register<Lost, IMetaRegionConfigSource>(container);
    });
    for (const bool readsIt : {true, false, true}) {
        player.OpenTab("ProgressMap");
        player.phone.WaitUntil([&] { return player.phone.IsShown("Ok"); });
        player.phone.Wait(0.5);
        if (!readsIt) player.OpenTab("MainWindow");
        player.phone.Wait(1);
        if (player.phone.IsShown("Ok")) player.phone.Press("Ok");
        player.phone.WaitFor(MainWindow);
    }
}

TEST(TownVisitTest, TheTabOfTheLockedTownNamesTheLevelThatOpensIt) {
    Builder player(3, 5);
    player.OpenTab("ProgressMap");
    player.phone.Wait(2);
    EXPECT_FALSE(player.phone.IsOpen(Region));
    const auto* note = player.phone.Application().world.Root().Find("**/Note/Text");
    ASSERT_TRUE(note && note->IsActive());
    EXPECT_NE(note->Get<Engine::Label>()->text.find("level 6"), std::string::npos);
    player.OpenTab("MainWindow");
    player.phone.WaitFor(MainWindow);
}

TEST(TownVisitTest, TheTabHasAMarkWhileThePlayerCanBuild) {
    Builder player(10, 0);
    Phone& phone = player.phone;
    EXPECT_TRUE(player.IsTabMarked()) << "the first house is free";
    player.EnterTown();
    while (!player.Bubbles().empty()) {
        EXPECT_TRUE(player.IsTabMarked());
        phone.Press(*player.Bubbles().front());
        phone.Wait(8);
    }
    EXPECT_FALSE(player.IsTabMarked());

    phone.Press("Close");
    phone.WaitFor(MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    phone.Get<Services::RewardsBuffer::RewardsBufferService>().Add(RewardType::Stars, 5,
                                                                   Services::RewardsBuffer::RewardOrigin::Common);
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    EXPECT_TRUE(player.IsTabMarked()) << "the level has brought stars";
    phone.Wait(1);
    phone.Kill();
    player.ComeHome();
    EXPECT_TRUE(player.IsTabMarked());

    EXPECT_FALSE(Builder(3, 5).IsTabMarked()) << "the town is still locked";
}

TEST(TownVisitTest, EachVisitToTheFinishedTownTurnsStarsIntoCoins) {
    Builder player(10, 3000);
    Phone& phone = player.phone;
    while (phone.Get<IMetaService>().CompleteRegion(player.Town().ActiveRegionId()).IsSuccess()) continue;
    ASSERT_TRUE(player.Town().active->isCompleted);
    player.EnterTown();
    phone.Wait(6);  // the rewards that are still due arrive
    player.OpenTab("MainWindow");
    phone.WaitFor(MainWindow);
    auto& rewards = phone.Get<Services::Rewards::IRewardService>();
    rewards.TrySpend(RewardGrant{RewardType::Stars, player.Count(RewardType::Stars) - 45}, {});
    phone.Wait(1);

    const int32_t coins = player.Count(RewardType::Coins);
    int32_t visits = 0;
    // The player makes four visits. The first one ends after the coins have arrived, the second one while the stars
    // still fly. During the third and the fourth visit, the game is killed.
    for (const double seconds : {6.0, 0.5, 0.2, 2.5}) {
        player.OpenTab("ProgressMap");
        phone.WaitUntil([&] { return player.Count(RewardType::Stars) == 45 - 10 * (visits + 1); });
        ++visits;
        phone.Wait(seconds);
        if (visits > 2) {
            phone.Kill();
            player.ComeHome();
        } else {
            phone.Press("Close");
            phone.WaitFor(MainWindow);
            phone.Wait(1);
        }
        EXPECT_EQ(player.Count(RewardType::Stars), 45 - 10 * visits);
        EXPECT_EQ(player.Count(RewardType::Coins), coins + 50 * visits);
    }
    player.EnterTown();
    phone.Wait(3);
    EXPECT_EQ(player.Count(RewardType::Stars), 5) << "too few stars for another exchange";
    EXPECT_EQ(player.Count(RewardType::Coins), coins + 200);
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

}
}
