#include "Game/Services/Interface/LiveOps/LiveOpsService.h"

#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInitializerStep.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInstaller.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::LiveOps {
namespace {

using Configuration::LiveOpsConfig;
using Configuration::LiveOpsConfigEntry;
using Engine::Task;

struct Feature : ILiveOps {
    Feature(std::string featureId, Engine::Frame& gameFrame, std::string& history)
        : id(std::move(featureId)), frame(gameFrame), told(history) {}

    std::string_view Id() const override { return id; }
    Task<> InitializeAsync() override { return Do("init"); }
    Task<> EnableAsync() override { return Do("enable"); }
    Task<> DisableAsync() override { return Do("disable"); }
    bool IsAvailable() const override {
        if (broken == "available") throw std::runtime_error("no level");
        return isAvailable;
    }

    Task<> Do(std::string what) {
        told += what + " " + id + ", ";
        co_await frame.Seconds(1);
        if (broken == what) throw std::runtime_error("no " + what);
        told += "done, ";
    }

    std::string id;
    Engine::Frame& frame;
    std::string& told;
    bool isAvailable = true;
    std::string broken;  // the call that fails: "init", "enable", "disable" or "available"
};

struct LiveOpsServiceTest : Velmora::FrameworkTest {
    std::string told;
    std::map<std::string, Feature> features;
    LiveOpsConfig config;
    std::unique_ptr<LiveOpsService> service = std::make_unique<LiveOpsService>(logger, reporter);

    Feature& Add(const std::string& id, std::vector<std::string> dependsOn = {}) {
        config.liveOpsEntries.push_back({.id = id, .enable = true, .dependendsOn = std::move(dependsOn)});
        return features.try_emplace(id, id, frame, told).first->second;
    }
    LiveOpsConfigEntry& Entry(const std::string& id) {
        return *std::ranges::find(config.liveOpsEntries, id, &LiveOpsConfigEntry::id);
    }
    std::string Boot() {
        std::vector<ILiveOps*> installed;
        for (auto& [id, feature] : features) installed.push_back(&feature);
        const auto boot = service->BootAsync(config, installed);
        Run(60);
        EXPECT_TRUE(boot.IsDone());
        return std::exchange(told, {});
    }
    LiveOpsState Enable(const std::string& id) {
        auto enable = service->EnableAsync(id);
        Run(10);
        return enable.Take();
    }
    void TearDown() override {
        service.reset();
        FrameworkTest::TearDown();
    }
};

TEST_F(LiveOpsServiceTest, FeaturesStartOneAfterAnotherInTheConfiguredOrder) {
    Add("race");
    Add("quest");
    Add("offer");
    Add("rewards").isAvailable = false;
    Add("later");
    int order = 0;
    for (const char* id : {"quest", "race", "offer", "rewards", "later"}) {
        Entry(id).order = ++order * 10;
        Entry(id).autoEnableOnBoot = true;
    }
    Entry("offer").enable = false;
    Entry("later").autoEnableOnBoot = false;
    EXPECT_EQ(Boot(),
              "init quest, done, enable quest, done, init race, done, enable race, done, init offer, done, "
              "init rewards, done, init later, done, ");
    EXPECT_EQ(service->GetState("later"), LiveOpsState::Registered);
    EXPECT_TRUE(service->IsRemoteEnabled("later"));
    EXPECT_FALSE(service->IsRemoteEnabled("offer"));
    EXPECT_FALSE(service->IsAvailable("rewards"));

    EXPECT_EQ(Enable("rewards"), LiveOpsState::Disabled);
    features.at("rewards").isAvailable = true;
    EXPECT_EQ(Enable("rewards"), LiveOpsState::Enabled);
    Entry("race").enable = false;
    told.clear();
    EXPECT_EQ(Boot(), "disable race, done, ") << "the configuration has switched the feature off";
}

TEST_F(LiveOpsServiceTest, AnInvalidConfigurationStillStartsTheValidFeatures) {
    Add("race");
    Add("");
    Add("race");
    Add("gone");
    Add("forgotten");
    features.erase("gone");
    features.erase("");
    config.liveOpsEntries.pop_back();
    Boot();
    std::erase_if(logger.lines, [](const std::string& line) { return line.starts_with("Debug"); });
    EXPECT_EQ("\n" + Log(), R"(
Error: [liveops] BootStep Failed - liveOps.Id is null or empty
Error: [liveops] BootStep Failed - liveOps 'race' has already registered
Warning: [liveops] liveops with id gone wasn't installed
Error: [liveops] BootStep - there are out of config liveOps: forgotten
)");
    EXPECT_EQ(Enable("race"), LiveOpsState::Enabled);
    EXPECT_EQ(Enable("gone"), LiveOpsState::Disabled);
    EXPECT_EQ(service->GetState("gone"), LiveOpsState::NotRegistered);
}

TEST_F(LiveOpsServiceTest, AFailingFeatureDoesNotAffectOthersAndCanBeRetried) {
    Add("broken").broken = "init";
    Add("sad").broken = "available";
    Add("fine");
    for (auto& entry : config.liveOpsEntries) entry.autoEnableOnBoot = true;
    Boot();
    EXPECT_EQ(service->GetState("broken"), LiveOpsState::Failed);
    EXPECT_EQ(service->GetState("sad"), LiveOpsState::Registered);
    EXPECT_TRUE(service->IsEnabled("fine"));
    EXPECT_TRUE(logger.Has("Error: [liveops] InitializedAsync Failed - liveOps 'broken', error: no init"));
    EXPECT_TRUE(logger.Has("Error: [liveops] IsAvailable Failed - liveOps 'sad', error: no level"));

    told.clear();
    EXPECT_EQ(Enable("broken"), LiveOpsState::Failed);
    EXPECT_EQ(std::exchange(told, {}), "init broken, ") << "a feature that is not initialized is not enabled";
    features.at("broken").broken = "enable";
    EXPECT_EQ(Enable("broken"), LiveOpsState::Failed);
    features.at("broken").broken = "disable";
    EXPECT_EQ(Enable("broken"), LiveOpsState::Enabled);
    const auto disable = service->DisableAsync("broken");
    Run(2);
    EXPECT_EQ(service->GetState("broken"), LiveOpsState::Failed);
}

TEST_F(LiveOpsServiceTest, TheDependenciesOfAFeatureAreEnabledFirst) {
    Add("race", {"stars", "coins"});
    Add("stars", {"player"});
    Add("coins", {"player"});
    Add("player");
    Add("lost", {"race", "nowhere"});
    Boot();
    EXPECT_EQ(Enable("race"), LiveOpsState::Enabled);
    EXPECT_EQ(std::exchange(told, {}), "enable player, done, enable stars, done, enable coins, done, enable race, done, ");
    EXPECT_EQ(Enable("lost"), LiveOpsState::Disabled);
    EXPECT_TRUE(logger.Has("dependency 'nowhere' is not registered for liveOps 'lost'"));
}

TEST_F(LiveOpsServiceTest, FeaturesThatDependOnEachOtherStayDisabled) {
    Add("a", {"b"});
    Add("b", {"c"});
    Add("c", {"a"});
    Boot();
    EXPECT_EQ(Enable("a"), LiveOpsState::Disabled);
    EXPECT_TRUE(
        logger.Has("liveOps 'a', cyclic dependency detected: a -> b -> c -> a, all these liveOps cannot be enabled"));
    EXPECT_EQ(service->GetState("b"), LiveOpsState::Disabled);
    EXPECT_EQ(told, "");

    // y is requested while x is still waiting for `slow`, so the cycle is only found when x comes to its next
    // dependency, y.
    Add("slow");
    Add("x", {"slow", "y"});
    Add("y", {"x"});
    Boot();
    auto x = service->EnableAsync("x");
    auto y = service->EnableAsync("y");
    Run(10);
    EXPECT_EQ(x.Take(), LiveOpsState::Disabled);
    EXPECT_EQ(y.Take(), LiveOpsState::Disabled);
}

TEST_F(LiveOpsServiceTest, TheShippedFeaturesStartInTheConfiguredOrder) {
    config = Configuration::ReadShippedConfiguration().liveOpsConfig;
    std::map<int, std::string> inOrder;
    for (const auto& entry : config.liveOpsEntries) {
        features.try_emplace(entry.id, entry.id, frame, told);
        inOrder[entry.order] = entry.id;
    }
    std::string expected;
    for (const auto& [order, id] : inOrder) expected += "init " + id + ", done, enable " + id + ", done, ";
    EXPECT_EQ(Boot(), expected);
    EXPECT_EQ(inOrder.size(), features.size()) << "two features have the same order";
}

TEST_F(LiveOpsServiceTest, RegisteredFeaturesStartWithTheApplication) {
    Configuration::GameplayRemoteConfigs configs;
    configs.liveOpsConfig.liveOpsEntries = {{.id = "race", .enable = true, .autoEnableOnBoot = true}};
    Feature race("race", frame, told);
    container.Instance(configs);
    Configuration::RegisterSections(container);
    container.Instance(race).As<ILiveOps>();
    InstallLiveOps(container);
    const auto start = container.Get<LiveOpsInitializerStep>().InitializeAsync({});
    Run(5);
    EXPECT_TRUE(start.IsDone());
    EXPECT_EQ(container.Get<LiveOpsService>().GetState("race"), LiveOpsState::Enabled);
}

TEST_F(LiveOpsServiceTest, RequestsForTheSameFeatureWaitForEachOther) {
    Add("race", {"player"});
    Add("player");
    Boot();
    auto player = service->EnableAsync("player");
    auto race = service->EnableAsync("race");
    auto again = service->EnableAsync("race");
    Run(1.5);
    EXPECT_EQ(player.Take(), LiveOpsState::Enabled);
    // "race" is still being enabled.
    auto disable = service->DisableAsync("race");
    Run(1);
    EXPECT_EQ(again.Take(), LiveOpsState::Enabled);
    auto back = service->EnableAsync("race");
    Run(3);
    EXPECT_TRUE(disable.IsDone());
    EXPECT_EQ(back.Take(), LiveOpsState::Enabled);
    EXPECT_EQ(told, "enable player, done, enable race, done, disable race, done, enable race, done, ");
}

}
}
