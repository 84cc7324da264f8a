#include <gmock/gmock.h>

#include <random>

#include "Engine/Application/Application.h"
#include "Game/OldTown/MetaService.h"
#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/OldTownInstaller.h"
#include "Game/OldTown/Rules/MetaStateBinary.h"
#include "Game/Testers/Catalogues/MetaServiceDebug.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::OldTown {
namespace {

using Services::Configuration::BuildingConfig;
using testing::ElementsAre;
using testing::IsEmpty;
using enum MetaDomainEventType;

MetaConfig TwoScenes() {
    MetaConfig config{.PreloadScenePercent = 0.5f};
    config.Scenes = {
        {.SceneId = "village",
         .Buildings = {{"house", {{1, 3, 30, {}}, {2, 4, 19, {{"house", 1}}}}},
                       {"well", {{1, 0, 1, {}}}},
                       {"mill", {{1, 5, 50, {{"house", 1}, {"well", 1}}}}}}},
        {.SceneId = "harbour", .UnlockXp = 100, .Buildings = {{"pier", {{1, 1, 0, {}}}}}},
    };
    config.RoadRewards = {{10, {{"coin_reward", 5}}}, {80, {{"booster_hint", 1}, {"booster_undo", 2}}}};
    return config;
}

struct Rules {
    explicit Rules(MetaConfig of = TwoScenes()) : config(std::move(of)) { maps.Initialize(); }
    std::string Buy(const char* building, int32_t level = 1, const char* scene = "village") {
        std::string events;
        for (const auto& event : reducer.PurchaseObject(state, {scene, building, level}).events) events += ToString(event);
        return events;
    }

    MetaConfig config;
    MetaConfigMapsProvider maps{config};
    MetaReducer reducer{maps};
    MetaState state = MetaStateFactory::CreateInitial(config);
};

TEST(OldTownRulesTest, APurchaseUnlocksTheBuildingsThatNeedIt) {
    Rules rules;
    MetaState& state = rules.state;
    EXPECT_EQ(state.totalXp, 100);
    EXPECT_EQ(state.scenes[1].status, SceneStatus::Locked);
    state.stars = 3;
    EXPECT_EQ(rules.Buy("mill"), "PurchaseObject_NotAvailable_village_village_mill_1");
    EXPECT_EQ(rules.Buy("castle"), "PurchaseObject_NoKey_village_village_castle_1");
    EXPECT_EQ(rules.Buy("pier", 1, "harbour"), "PurchaseObject_SceneIsNotActive_harbour___0");
    EXPECT_EQ(rules.Buy("house"), "") << "three stars are just enough";
    EXPECT_FALSE(state.scenes[0].Find({"village", "mill", 1})->available) << "the well is missing";
    EXPECT_EQ(rules.Buy("well"), "") << "the well is free";
    EXPECT_EQ(rules.Buy("well"), "PurchaseObject_NotAvailable_village_village_well_1");
    EXPECT_EQ(rules.Buy("mill"), "PurchaseObject_NotEnoughStars_village_village_mill_1");

    state.stars = 9;
    EXPECT_EQ(rules.Buy("house", 2), "SceneDownloadRequested_harbour___0") << "half of the scene's XP is earned";
    std::string error;
    EXPECT_EQ(rules.Buy("mill"), "SceneDownloadRequested_harbour___0");
    EXPECT_EQ(state.stars, 0);
    EXPECT_EQ(state.currentXp, 100);
    EXPECT_TRUE(IsActiveSceneCompleted(&state));
    EXPECT_EQ(rules.Buy("mill"), "PurchaseObject_SceneIsNotActive_village___0");

    EXPECT_TRUE(rules.reducer.TryOpenNextScene(state, error));
    EXPECT_EQ(state.activeSceneId, "harbour");
    EXPECT_FALSE(rules.reducer.TryOpenNextScene(state, error));
    EXPECT_EQ(error, "there is no other scenes in config after 'harbour'");
    state.activeSceneId = "village";
    EXPECT_FALSE(rules.reducer.TryOpenNextScene(state, error)) << "the harbour is open already";
}

TEST(OldTownRulesTest, OnlyTheFirstSceneIsOpenAtTheBeginning) {
    MetaConfig config = TwoScenes();
    config.Scenes.push_back({.SceneId = "castle", .UnlockXp = 0, .Buildings = {{"tower", {{1, 1, 1, {}}}}}});
    EXPECT_TRUE(MetaConfigValidator().Validate(&config, RewardsMapProvider()).IsValid())
        << "the castle needs 0 XP, because the harbour before it gives none";
    EXPECT_EQ(Rules(config).state.scenes[2].status, SceneStatus::Locked);
}

TEST(OldTownRulesTest, TheShippedWorldCanBeBuiltInAnyOrder) {
    const MetaConfig config = Services::Configuration::ReadShippedConfiguration().metaConfig;
    EXPECT_THAT(MetaConfigValidator().Validate(&config, RewardsMapProvider()).Errors(), IsEmpty());
    std::mt19937 random(7);
    for (int round = 0; round < 20; ++round) {
        Rules rules(config);
        MetaState& state = rules.state;
        constexpr int32_t Plenty = 10'000;
        state.stars = Plenty;
        std::map<ObjectKey, BuildingLevelConfig> bought;
        for (const SceneConfig& scene : config.Scenes) {
            ASSERT_EQ(state.activeSceneId, scene.SceneId);
            while (!IsActiveSceneCompleted(&state)) {
                std::vector<ObjectKey> open;
                for (const BuildingConfig& building : scene.Buildings) {
                    for (const BuildingLevelConfig& level : building.Levels) {
                        const ObjectKey key{scene.SceneId, building.BuildingId, level.Level};
                        const bool isOpen =
                            !bought.contains(key) && std::ranges::all_of(level.UnlockConditions, [&](const auto& required) {
                                return bought.contains({scene.SceneId, required.BuildingId, required.RequiredLevel});
                            });
                        EXPECT_EQ(state.FindScene(scene.SceneId)->Find(key)->IsOpen(), isOpen) << ToString(key);
                        if (isOpen) open.push_back(key);
                    }
                }
                ASSERT_FALSE(open.empty()) << "no building can be bought in the incomplete scene " << scene.SceneId;
                const ObjectKey key = open[random() % open.size()];
                rules.reducer.PurchaseObject(state, key);
                bought[key] = rules.maps.ObjectLevelsMap().at(key);
            }
            std::string error;
            rules.reducer.TryOpenNextScene(state, error);
        }
        int32_t stars = Plenty, xp = 0;
        for (const auto& [key, level] : bought) {
            stars -= level.CostStars;
            xp += level.RewardXp;
        }
        EXPECT_EQ(state.stars, stars);
        EXPECT_EQ(state.currentXp, xp);
        EXPECT_EQ(state.totalXp, xp);
        EXPECT_GE(xp, config.RoadRewards.back().RequiredXp) << "every reward can be reached";
    }
}

TEST(OldTownRulesTest, EveryErrorOfAConfigurationIsReported) {
    const auto errorsOf = [](void (*change)(MetaConfig&)) {
        MetaConfig config = TwoScenes();
        change(config);
        return MetaConfigValidator().Validate(&config, RewardsMapProvider()).Errors();
    };
    const struct {
        void (*change)(MetaConfig&);
        std::vector<std::string> errors;
    } cases[] = {
        {[](MetaConfig&) {}, {}},
        {[](MetaConfig& c) { c.Scenes.clear(); }, {"MetaConfig must contain at least one scene"}},
        {[](MetaConfig& c) {
             c.Scenes[0].SceneId = " ";
             c.Scenes[0].UnlockXp = 5;
         },
         {"Scene at index 0 has empty SceneId"}},
        {[](MetaConfig& c) {
             c.Scenes[1].SceneId = "village";
             c.Scenes[1].Buildings.clear();
             c.Scenes[1].UnlockXp = 99;
         },
         {"Duplicate SceneId: village", "Scene village has no buildings",
          "[meta] Scene village has invalid UnlockXp: 99, but expected 100 (sum RewardXp of previous scene village)"}},
        {[](MetaConfig& c) { c.Scenes[0].UnlockXp = 1; }, {"[meta] First scene village must have UnlockXp = 0, but has 1"}},
        {[](MetaConfig& c) {
             c.Scenes[1].Buildings = {{"", {}}, {"a", {}}, {"a", {{1, -1, -1, {{"", 0}}}, {1, 0, 0, {{"b", 0}}}}}};
         },
         {"Scene harbour has building with empty id", "Building a in scene harbour has no levels",
          "Duplicate BuildingId a in scene harbour", "Negative CostStars in a level 1", "Negative RewardXp in a level 1",
          "Unlock condition has empty BuildingId in scene harbour", "Duplicate level 1 in building a",
          "Invalid RequiredLevel in scene harbour"}},
        {[](MetaConfig& c) { c.RoadRewards = {{10, {{"coin_reward", 1}}}, {5, {}}, {20, {{"", 0}, {"booster_joker", 0}}}}; },
         {"Road rewards must be strictly increasing by RequiredXp", "Road reward at index 1 has no rewards",
          "Empty reward Type at road index 2, reward index 0",
          "Unknown reward type 'booster_joker' at road index 2, reward index 1",
          "Invalid Amount 0 for reward 'booster_joker' at road index 2, reward index 1"}},
        {[](MetaConfig& c) { c.RoadRewards = {{0, {{"coin_reward", 1}}}}; },
         {"Road reward at index 0 has invalid RequiredXp 0"}},
    };
    for (const auto& [change, errors] : cases) EXPECT_EQ(errorsOf(change), errors);
    EXPECT_THAT(MetaConfigValidator().Validate(nullptr, RewardsMapProvider()).Errors(), ElementsAre("MetaConfig is null"));
}

TEST(OldTownRulesTest, AStateCanBeWrittenAsTextAndAsBytes) {
    Rules rules;
    rules.state.stars = 3;
    rules.Buy("house");
    const std::string text = ToString(rules.state);
    EXPECT_TRUE(
        text.starts_with("activeSceneId: village, \nstars: 0, \ncurrentXp: 30, \ntotalXp: 100, \n"
                         "claimedRewards: none, \n\nscenes:\n\n"
                         "sceneId: village, \nsceneStatus: Active, \nsceneContentStatus: Ready, \n"
                         "Objects: village_house_1[purchased], village_house_2[available], village_well_1[available], "
                         "village_mill_1[unavailable], \npurchased: 1/4,\n\nsceneId: harbour"))
        << text;
    EXPECT_NE(ToString(MetaState()).find("scenes:\n\nnone\n\n"), std::string::npos);

    rules.state.AddClaimedReward(10);
    rules.state.AddClaimedReward(10);
    const std::string bytes = ToBinary(rules.state);
    EXPECT_TRUE(bytes.starts_with(std::string("\6\xf8\xff\xff\xff\7\0\0\0village\0\0\0\0\x1e", 21)));
    const auto read = FromBinary(bytes);
    ASSERT_TRUE(read);
    EXPECT_FALSE(FromBinary("\xff"));
    EXPECT_EQ(ToString(*read), ToString(rules.state));
    EXPECT_THAT(read->claimedRoadRewards, ElementsAre(10));
}

TEST(OldTownExtensionsTest, GetSameSizeMakesTwoAreasEquallyLargeOnTheScreen) {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) {}};
    Engine::Application application{{.window = {.display = Engine::Drawing::Display::None}}, clock, errors};
    Engine::World& world = application.world;
    Engine::Interface& interface = application.interface;
    interface.SetWindow({1080, 1920}, {});
    const auto add = [&](float scale) -> Engine::Area& {
        Engine::Object& canvas = world.Root().AddChild("canvas");
        canvas.Add<Engine::Area>(interface);
        canvas.Add<Engine::Canvas>();
        Engine::Object& parent = canvas.AddChild("parent");
        parent.Add<Engine::Area>(interface);
        parent.SetScale(scale);
        return parent.AddChild("area").Add<Engine::Area>(interface);
    };
    Engine::Area &item = add(0.5f), &target = add(2);
    target.size = {30, 20};
    interface.LayOut();
    item.size = GetSameSize(item, target);
    interface.LayOut();
    EXPECT_FLOAT_EQ(item.WindowRect().width, target.WindowRect().width);
    EXPECT_FLOAT_EQ(item.WindowRect().height, target.WindowRect().height);
}

struct OldTownTest : Services::PlayerFixture, IMetaSaveRepository, IMetaDownloader {
    OldTownTest() {
        configs.metaConfig = TwoScenes();
        InstallOldTownServices(container);
        container.Instance(static_cast<IMetaSaveRepository&>(*this));
        container.Instance(static_cast<IMetaDownloader&>(*this));
        Switch(true);
        Wait(Get<MetaService>().InitializeAsync());
        listening = Store().Subscribe([this](const MetaState& state) {
            const auto& harbour = state.scenes[1];
            published += std::to_string(state.stars) + std::string(Engine::NameOf(harbour.contentStatus)) + " ";
        });
    }
    Engine::Task<std::optional<MetaState>> LoadAsync() override { co_return std::nullopt; }
    Engine::Task<> SaveAsync(const MetaState&) override {
        if (isDiskFull) throw std::runtime_error("full");
        co_return;
    }
    Engine::Task<> DownloadSceneAsync(std::string) override { co_await download.Wait(); }

    void Switch(bool isOn) {
        for (auto& flag : configs.featureFlags.definitions) {
            if (flag.key == Services::Configuration::FeatureFlags::MetaOld.value) flag.enabled = isOn;
        }
    }
    IMetaStore& Store() { return Get<IMetaStore>(); }
    std::string Published() { return std::exchange(published, ""); }

    Engine::TaskSource<> download;
    bool isDiskFull = false;
    std::string published;
    Engine::DisposableAction listening;
};

TEST_F(OldTownTest, APurchaseContinuesWithoutItsCallerAndBlocksOtherPurchases) {
    auto& service = Get<MetaService>();
    EXPECT_EQ(Store().State()->stars, 100) << "the stars of a new player";
    Wait(service.PurchaseObjectAsync({"village", "house", 1}));
    EXPECT_THAT(Store().ObjectsDiff().toRemove, ElementsAre(ObjectKey{"village", "house", 1}));
    EXPECT_THAT(Store().ObjectsDiff().toAdd, ElementsAre(ObjectKey{"village", "house", 2}));
    Wait(service.PurchaseObjectAsync({"village", "well", 1}));
    EXPECT_EQ(Published(), "97NotAvailable 97NotAvailable ");

    // This purchase also downloads the next scene.
    {
        auto buying = service.PurchaseObjectAsync({"village", "mill", 1});
    }
    Wait(service.PurchaseObjectAsync({"village", "house", 2}));
    EXPECT_EQ(Published(), "97Downloading ");
    download.SetValue();
    EXPECT_EQ(Published(), "97Ready 92NotAvailable ");
    EXPECT_EQ(GetActiveSceneProgress(Store().State().get()), 3);

    std::vector<XpRoadRewardsConfig> rewards;
    EXPECT_TRUE(service.TryGetUnclaimedRewards(rewards));
    EXPECT_EQ(rewards.size(), 2u);
    Wait(service.AddClaimedRewardsAsync(rewards[0]));
    EXPECT_TRUE(service.TryGetUnclaimedRewards(rewards));
    EXPECT_EQ(rewards.size(), 1u);
}

TEST_F(OldTownTest, AFailedPurchaseChangesNothingAndCanBeRepeated) {
    auto& service = Get<MetaService>();
    isDiskFull = true;
    Wait(service.PurchaseObjectAsync({"village", "house", 1}));
    Wait(service.PurchaseObjectAsync({"nowhere", "house", 1}));
    EXPECT_EQ(Published(), "");
    isDiskFull = false;
    Wait(service.AddStarsAsync(-98));
    int refused = 0;
    const auto hears = service.OnMetaEvent.Subscribe([&](const MetaDomainEvent&) { ++refused; });
    Wait(service.PurchaseObjectAsync({"village", "house", 1}));
    EXPECT_EQ(refused, 1) << "too few stars";
    EXPECT_EQ(GetActiveSceneProgress(Store().State().get()), 0);
    Wait(service.AddStarsAsync(98));
    download.SetError(std::make_exception_ptr(std::runtime_error("offline")));
    for (const char* building : {"house", "well", "mill"}) Wait(service.PurchaseObjectAsync({"village", building, 1}));
    EXPECT_NE(Published().find("97Failed 92"), std::string::npos);
    Wait(service.OpenNextSceneAsync());
    EXPECT_EQ(Store().State()->activeSceneId, "harbour");
}

TEST_F(OldTownTest, AnInvalidConfigurationDoesNotReplaceTheCurrentOne) {
    auto& service = Get<MetaService>();
    configs.metaConfig = {.RoadRewards = {{1, {{"coin_reward", 1000}}}}};
    EXPECT_THROW(Wait(service.InitializeAsync()), std::runtime_error);
    Wait(service.PurchaseObjectAsync({"village", "house", 1}));
    std::vector<XpRoadRewardsConfig> rewards;
    EXPECT_TRUE(service.TryGetUnclaimedRewards(rewards));
    EXPECT_EQ(rewards[0].RequiredXp, 10);
}

TEST_F(OldTownTest, ACheatBuysAllBuildingsButOneUnlessTheTownIsSwitchedOff) {
    download.SetValue();
    Testers::MetaServiceDebug cheats(container);
    Switch(false);
    Wait(cheats.PurchaseObjectsMinusOne());
    EXPECT_EQ(cheats.ActiveSceneToString() + cheats.StoreStateToString(), "");
    EXPECT_FALSE(Get<Switched<IMetaService>>()->IsStarsHoodCounterEnabled());
    EXPECT_EQ(Published(), "");

    Switch(true);
    Wait(Get<MetaService>().AddStarsAsync(-98));
    Wait(cheats.PurchaseObjectsMinusOne());
    EXPECT_EQ(GetActiveSceneProgress(Store().State().get()), 0) << "with too few stars, the cheat ends without a purchase";
    Wait(Get<MetaService>().AddStarsAsync(98));
    Wait(cheats.PurchaseObjectsMinusOne());
    EXPECT_EQ(GetActiveSceneProgress(Store().State().get()), 3);
}

}
}
