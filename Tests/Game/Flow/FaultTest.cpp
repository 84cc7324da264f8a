#include <gtest/gtest.h>

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Flow/BootSteps.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Content/Levels/Content/AddressablesLoadPathReplacer.h"
#include "Game/Services/Content/Levels/Content/ContentServer.h"
#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInitializerStep.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Session/LevelFeaturePipeline.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Boot/BackgroundLoadingProvider.h"
#include "Modules/Boot/BootstrapService.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Segmentation/ConfigBackgroundUpdateInfoProvider.h"
#include "Platform/Device/BuildInfoProvider.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Engine::Container;
using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;
using Velmora::Boot::IBootStep;
using Velmora::Boot::InitializeResult;
using Velmora::Boot::IPostBootStep;

// The game does not start if a needed step fails.
constexpr struct {
    const char* name;
    bool isNeeded;
} Steps[] = {
    {"GameRootTreeBootStep", true},
    {"AddressablesBootStep", true},
    {"LegacyContentTransferStep", true},
    {"TouchInitializeStep", true},
    {"SessionStep", false},
    {"ConsentStep", false},
    {"ParallelProcessorStep", false},
    {"CustomAnalyticsStep", false},
    {"BackgroundProcessorState", false},
    {"LocalizationInitStep", false},
    {"GameplayUserStep", true},
    {"AppsflyerUserIdSyncStep", false},
    {"GameplayAdsStep", false},
    {"LevelSystemInitStep", false},
    {"DeleteUnusedContentStep", false},
    {"PackContentSearchersInitializeStep", true},
    {"GameplayIAPStep", false},
    {"FontsBootStep", false},
    {"TimeInitializerStep", true},
    {"DynamicAssetsStep", false},
    {"LiveOpsInitializerStep", false},
    {"CascadeEventsInitializeStep", false},
    {"RewardsBufferStep", false},
    {"MainFlowStep", false},
    {"UiTokensBootStep", false},
    {"MetaOldInitializerStep", false},
    {"MetaInitializerStep", false},
};

TEST(StartTest, TheBootStepsAreInTheRightOrder) {
    Phone phone;
    phone.Start();
    std::string expected, found;
    for (const auto& [name, isNeeded] : Steps) expected += std::string(name) + (isNeeded ? "!\n" : "\n");
    for (const auto* step : phone.Services().All<IBootStep>()) {
        found += std::string(step->StepName()) + (step->IsSkippable() ? "\n" : "!\n");
    }
    EXPECT_EQ(found, expected);
}

TEST(StartTest, UnusedBootStepsWork) {
    Phone phone;
    phone.Start();
    phone.WaitFor(GameplayWindow);
    auto& updates = phone.Get<Velmora::Segmentation::ConfigBackgroundUpdateInfoProvider>();
    EXPECT_TRUE(updates.IsAvailableToUpdateConfig());
    phone.Get<Velmora::Boot::BackgroundLoadingProvider>().SwitchStateToBackground();
    for (const char* name : {"IdfaStep", "UserStep", "RemoteConfigsFetchStep", "TimeInitializer"}) {
        Flow::AddUnusedBootStep(phone.Services(), name);
        IBootStep& step = *phone.Services().All<IBootStep>().back();
        EXPECT_EQ(step.StepName(), name);
        auto running = step.InitializeAsync({});
        phone.WaitUntil([&] { return running.IsDone(); });
        EXPECT_EQ(running.Take(), InitializeResult::Success) << name;
    }
    EXPECT_FALSE(updates.IsAvailableToUpdateConfig())
        << "RemoteConfigsFetchStep must set this to false during background loading";
    EXPECT_THROW(Flow::AddUnusedBootStep(phone.Services(), "UnknownStep"), std::logic_error);
}

TEST(StartTest, UrlsOfBundlesContainLanguageVersionAndBuild) {
    Phone phone;
    phone.Start();
    phone.WaitFor(GameplayWindow);
    const auto& places = phone.Get<Services::Levels::Content::AddressablesLoadPathReplacer>();
    const std::string content = phone.Get<Services::Levels::Content::ContentServer>().GetBaseDownloadUrl("en");
    EXPECT_EQ(places.InternalIdTransformFunc("REMOTE_BUNDLES_PATH/beach.bundle"),
              content + "/internal-tools/client-automation/Quillbrook/addressables/production/" +
                  phone.Get<Platform::Device>().applicationVersion + "/" +
                  phone.Get<Platform::BuildInfoProvider>().GetBuildVersion() + "/beach.bundle");
    EXPECT_EQ(places.InternalIdTransformFunc("https://example.org/beach.bundle"), "https://example.org/beach.bundle");
}

template <class Kind>
struct FailingStep : Kind {
    std::string_view StepName() const override { return "FailingStep"; }
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken) override {
        co_return InitializeResult::InternalError;
    }
};
struct FailingBootStep : FailingStep<IBootStep> {
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
};

std::function<void(Container&)> WithFailing(std::string_view name) {
    return [name](Container& container) {
        Register<FailingBootStep>(container);
        Register<FailingStep<IPostBootStep>>(container);
        container.Single<Velmora::Boot::BootstrapService>([name](Container& c) {
            auto steps = c.All<IBootStep>();
            auto last = c.All<IPostBootStep>();
            for (auto*& step : steps) {
                if (step->StepName() == name) step = &c.Get<FailingBootStep>();
            }
            if (name == "IPostBootStep") std::ranges::fill(last, &c.Get<FailingStep<IPostBootStep>>());
            return std::make_unique<Velmora::Boot::BootstrapService>(
                c.All<Velmora::Boot::IPreBootStep>(), steps, last, Velmora::Boot::BootstrapSettings(),
                c.Get<Engine::Frame>(), c.Get<Velmora::Logging::IGlobalLogger>());
        });
    };
}

struct Fault {
    std::string name;
    std::function<void(Container&)> change;
    friend std::ostream& operator<<(std::ostream& out, const Fault& fault) { return out << fault.name; }
};

struct FailingFollower : Session::ILevelLifecycleListener {
    void OnLevelStarted() override { throw std::runtime_error("broken"); }
    void OnLevelCompleted(bool) override { throw std::runtime_error("broken"); }
    void OnLevelExit() override { throw std::runtime_error("broken"); }
};
struct FailingReward : Session::IRewardsCollectHandler {
    void Collect() override { throw std::runtime_error("broken"); }
};

std::vector<Fault> Faults() {
    std::vector<Fault> faults{
        {"SignIn", Phone::Broken<Velmora::Login::LoginService>()},
        {"Configuration", Phone::Broken<Services::Configuration::SegmentationUpdatePolicyRunner>()},
        {"Events", Phone::Broken<Services::LiveOps::LiveOpsInitializerStep>()},
        {"Products", Phone::Broken<Services::Catalogues::IAPStorageDataProvider>()},
        {"MultipliedRewards", Phone::Broken<Services::Economy::LevelRewardMultiplierProvider>()},
        {"LevelListeners", [](Container& c) { Register<FailingFollower, Session::ILevelLifecycleListener>(c); }},
        {"LevelRewards", [](Container& c) { Register<FailingReward, Session::IRewardsCollectHandler>(c); }},
        {"PostBootSteps", WithFailing("IPostBootStep")},
    };
    for (const auto& [name, isNeeded] : Steps) {
        if (!isNeeded) faults.push_back({name, WithFailing(name)});
    }
    return faults;
}

class FaultTest : public testing::TestWithParam<Fault> {};

TEST_P(FaultTest, TheGameStaysPlayable) {
    Phone phone(GetParam().change);
    phone.Start();
    phone.WinLevel();
    phone.LeaveLevel();
    phone.WaitFor(MainWindow);
    phone.Wait(4);  // the coins arrive
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel, 1);
    EXPECT_GE(phone.Get<Services::Economy::CoinAwardService>().Balance().Value(), 50);
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
}

INSTANTIATE_TEST_SUITE_P(All, FaultTest, testing::ValuesIn(Faults()), [](const auto& info) { return info.param.name; });

TEST(LaunchTest, ALevelThatFailsToStartLeadsBackToTheMainScreen) {
    struct Moody : Board::ICascadeEventStatus {
        bool isBroken = true;
        Board::ActiveEventContext GetActiveEventContext() const override { return {}; }
        bool IsAvailableForLevel(int32_t) const override {
            if (isBroken) throw std::runtime_error("broken");
            return false;
        }
    };
    Phone phone([](Container& c) { Register<Moody, Board::ICascadeEventStatus>(c); });
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Get<Moody>().isBroken = false;
    phone.Wait(1);
    phone.Press("Play");
    phone.WinLevel();
}

TEST(LaunchTest, TheMainScreenWorksIfNoLevelCanBeCreated) {
    Phone phone(Phone::Broken<Session::LevelFeaturePipeline>());
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Press("Play");
    phone.Wait(2);
    phone.WaitFor(MainWindow);
    phone.Press("Settings");
    phone.WaitUntil([&] { return phone.OpenWindows().find("Settings") != std::string::npos; });
}

}
}
