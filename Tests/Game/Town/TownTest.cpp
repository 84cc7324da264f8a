#include <random>

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/MetaGates.h"
#include "Game/Town/MetaSaves.h"
#include "Game/Town/MetaStore.h"
#include "Game/Town/Rules/RegionSteps.h"
#include "Game/Town/TownInstaller.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Town {
namespace {

using Services::PlayerFixture;
using Services::Rewards::IRewardService;
using Services::Rewards::RewardType;

struct TownTest : PlayerFixture {
    TownTest() { InstallTownRules(container); }

    void HaveNoRegions() {
        configs.metaRegionCatalogConfig.regions.clear();
        configs.metaRegionBalanceConfigTable = {};
    }

    int32_t Stars() { return Get<IRewardService>().GetBalance(RewardType::Stars).count; }
    void GiveStars(int32_t count) { Get<IRewardService>().Give(RewardGrant{RewardType::Stars, count}, {}); }
    const MetaState& State() { return Get<IMetaStore>().State(); }
    void AddRegion(const std::string& id, int32_t cost) {
        auto& table = configs.metaRegionBalanceConfigTable;
        table.keys.push_back(id);
        auto& region = table.configs.emplace_back();
        region.regionAssetKey = region.backgroundAssetKey = region.progressAssetKey = id;
        region.objects.push_back({"house", {{cost, 10, {}}}});
        region.xpRewards.push_back({5, {{RewardType::Hint, 1}}});
        region.regionRewards.push_back({RewardType::Coins, 100});
        configs.metaRegionCatalogConfig.regions.push_back({id, id});
    }
};

TEST(TownRulesTest, ARejectedActionHasAReasonAndChangesNothing) {
    const auto regions = DebugMetaRegionConfigSource().GetRegions();
    const MetaBalance balance{.unlockLevel = 1, .regions = {regions[0].balance, regions[1].balance}};
    const MetaReducer rules(balance);
    MetaState state = CreateInitialState(balance);
    ASSERT_TRUE(rules.PurchaseObject(state, "region_1", "house", 2).IsSuccess());
    const std::string before = ToString(state);

    const struct {
        MetaReducerResult result;
        const char* reason;
    } cases[] = {
        {rules.PurchaseObject(state, "region_2", "bridge", 99), "PurchaseObject_RegionIsNotActive_region_2"},
        {rules.PurchaseObject(state, "region_1", "castle", 99), "PurchaseObject_NoKey_region_1_castle"},
        {rules.PurchaseObject(state, "region_1", "school", 99), "PurchaseObject_NotAvailable_region_1_school_0"},
        {rules.PurchaseObject(state, "region_1", "house", 2), "PurchaseObject_NotEnoughStars_region_1_house_1"},
        {rules.CompleteRegion(state, "region_1", 28), "CompleteRegion_NotEnoughStars_region_1"},
        {rules.ClaimXpReward(state, "region_2", 0), "ClaimXpReward_RegionNotFound_region_2"},
        {rules.ClaimXpReward(state, "region_1", 3), "ClaimXpReward_InvalidIndex_region_1_3"},
        {rules.ClaimXpReward(state, "region_1", 0), "ClaimXpReward_NotEnoughXp_region_1_0"},
        {rules.ClaimRegionReward(state, "region_1"), "ClaimRegionReward_RegionNotCompleted_region_1"},
        {rules.ClaimRegionReward(state, "region_2"), "ClaimRegionReward_RegionNotFound_region_2"},
    };
    for (const auto& [result, reason] : cases) EXPECT_EQ(ToString(result.rejection), reason);
    EXPECT_EQ(ToString(state), before);
    EXPECT_FALSE(IsBuilt(state, balance, "region_1", "house")) << "the last step of the house is missing";

    EXPECT_EQ(rules.CompleteRegion(state, "region_1", 29).spentStars, 29);
    EXPECT_EQ(state.ActiveRegionId(), "region_2");
    EXPECT_EQ(GetRegionStatus(state, balance, "region_1"), RegionStatus::Completed);
    EXPECT_TRUE(IsBuilt(state, balance, "region_1", "house"));
    EXPECT_FALSE(IsBuilt(state, balance, "region_2", "bridge"));
    EXPECT_EQ(rules.ClaimXpReward(state, "region_1", 2).grants.size(), 2U);
    EXPECT_EQ(ToString(rules.ClaimXpReward(state, "region_1", 2).rejection), "ClaimXpReward_AlreadyClaimed_region_1_2");
}

TEST_F(TownTest, TheObjectsOfARegionCanBeBoughtInAnyOrderAndItsRewardsArriveOnce) {
    auto& town = Get<IMetaService>();
    town.Initialize();
    const MetaBalance& balance = Get<MetaConfigStore>().Balance();
    std::mt19937 random(7);
    int32_t spent = 0;
    constexpr int32_t Purse = 100000;
    GiveStars(Purse);
    std::map<RewardType, int32_t> ledger;

    const auto note = [&](const MetaOperationResult& result) {
        ASSERT_TRUE(result.IsSuccess()) << ToString(result);
        for (const RewardGrant& grant : result.grants) ledger[grant.type] += grant.amount;
    };
    for (const RegionBalance& region : balance.regions) {
        while (State().active->regionId == region.regionId && !State().active->isCompleted) {
            const auto steps = CollectAvailableSteps(*State().active, region);
            ASSERT_FALSE(steps.empty()) << region.regionId << " can't be finished";
            const auto& step = steps[random() % steps.size()];
            spent += step.costStars;
            note(town.PurchaseObject(region.regionId, step.objectId));
            EXPECT_EQ(Stars(), Purse - spent);
        }
        for (int32_t i = 0; i < static_cast<int32_t>(region.xpRewards.size()); ++i) {
            EXPECT_LE(region.xpRewards[i].requiredXp, region.totalXp) << region.regionId << " never pays reward " << i;
            note(town.ClaimXpReward(region.regionId, i));
        }
        note(town.ClaimRegionReward(region.regionId));
        EXPECT_FALSE(town.ClaimRegionReward(region.regionId).IsSuccess());
    }
    EXPECT_TRUE(State().active->isCompleted);
    for (const auto& pending : Get<Services::RewardsBuffer::RewardsBufferService>().GetAllUnclaimed()) {
        EXPECT_EQ(pending.amount, std::exchange(ledger[pending.type], 0)) << Engine::NameOf(pending.type);
    }
    for (const auto& [type, amount] : ledger) EXPECT_EQ(amount, 0) << Engine::NameOf(type) << " never arrived";
}

TEST_F(TownTest, ANewConfigurationAddsRegionsButKeepsThePricesOfStartedOnes) {
    HaveNoRegions();
    AddRegion("village", 3);
    GiveStars(10);
    Get<IMetaService>().Initialize();
    ASSERT_TRUE(Get<IMetaService>().PurchaseObject("village", "house").IsSuccess());
    EXPECT_TRUE(State().active->isCompleted);
    RunFor(1);

    PlayerParts later(folder.Path());
    InstallTownRules(later.container);
    later.configs = configs;
    later.configs.metaRegionBalanceConfigTable.configs[0].objects[0].steps[0].costStars = 50;
    later.Start();
    auto& harbour = later.configs.metaRegionBalanceConfigTable;
    harbour.keys.push_back("harbour");
    harbour.configs.push_back(harbour.configs[0]);
    later.configs.metaRegionCatalogConfig.regions.insert(later.configs.metaRegionCatalogConfig.regions.begin(),
                                                         {"harbour", "harbour"});
    later.Get<IMetaService>().Initialize();
    const MetaBalance& balance = later.Get<MetaConfigStore>().Balance();
    EXPECT_EQ(balance.Find("village")->objects[0].steps[0].costStars, 3);
    EXPECT_EQ(later.Get<IMetaStore>().State().ActiveRegionId(), "harbour");
    EXPECT_EQ(later.Get<IRewardService>().GetBalance(RewardType::Stars).count, 7);
}

TEST_F(TownTest, ASubscriberCanNeitherChangeTheTownNorPreventAChange) {
    HaveNoRegions();
    AddRegion("village", 3);
    AddRegion("harbour", 0);
    GiveStars(3);
    auto& town = Get<IMetaService>();
    EXPECT_EQ(ToString(town.CompleteRegion("village")), "NotInitialized");
    town.Initialize();
    EXPECT_EQ(Data().metaData.version, 0);

    std::string inside;
    const auto failing = Get<IMetaStore>().Subscribe([](const MetaState&) { throw std::runtime_error("broken"); });
    const auto greedy =
        Get<IMetaStore>().Subscribe([&](const MetaState&) { inside = ToString(town.PurchaseObject("harbour", "house")); });
    EXPECT_THROW(town.PurchaseObject("village", "house"), std::runtime_error);
    EXPECT_EQ(inside, "Reentrant");
    EXPECT_EQ(State().ActiveRegionId(), "harbour");
    EXPECT_EQ(Data().metaData.activeRegionId, "harbour");
}

TEST_F(TownTest, AnInvalidConfigurationDisablesTheTown) {
    HaveNoRegions();
    AddRegion("village", 3);
    configs.metaRegionBalanceConfigTable.keys.push_back("harbour");
    EXPECT_THROW(Get<IMetaService>().Initialize(), std::runtime_error);
    EXPECT_EQ(Get<MetaAvailability>().State(), MetaAvailabilityState::InitializationFailed);
    EXPECT_EQ(ToString(Get<IMetaService>().CompleteRegion("village")), "NotInitialized");
}

TEST_F(TownTest, TheCheatsCompleteTheTown) {
    HaveNoRegions();
    AddRegion("village", 8);
    Get<IMetaService>().Initialize();
    int entered = 0;
    const auto entering = Get<MetaFlowRequests>().EnterRegionRequested.Subscribe([&] { ++entered; });
    Testers::Tester tester(container);
    const auto cheats = Testers::MetaCheats().cheats;
    ASSERT_EQ(cheats.size(), 13U);
    for (int round = 0; round < 2; ++round) {
        for (const auto& cheat : cheats) {
            if (std::string_view(cheat.name) != "Reset Progress") cheat.run(tester);
        }
    }
    EXPECT_EQ(entered, 2);
    EXPECT_TRUE(State().active->isCompleted);
    EXPECT_TRUE(State().FindRewards("village")->regionRewardsClaimed);
    EXPECT_EQ(Stars(), 212);  // each round of cheats gives 110, and the house costs 8
}

}
}
