#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Application/Arguments.h"
#include "Engine/Files/Files.h"
#include "Engine/Interface/Button.h"
#include "Engine/Json/JsonReader.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarButtons.h"
#include "Game/SingleLevel/SolverPlayer.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/EndToEnd/PlayerSnapshot.h"
#include "Game/Testers/EndToEnd/RecorderContainer.h"
#include "Game/Testers/EndToEnd/TestersProgram.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Testers::EndToEnd {
namespace {

using namespace Services::Windows;
using Services::Saves::UserData;

constexpr const char* Name = "A level and a purchase";

// Records a test of the game and plays it back.
struct EndToEndTest : testing::Test {
    Engine::TemporaryFolder folder;
    TestRuns runs{folder.Path()};

    EndToEndTest() {
        UserData save;
        save.userProgress.currentLevel = 2;
        save.userProgress.coinsCount = 100;
        save.userProgress.coinsStartAmountReceived = true;
        save.inGameStreakData.shouldShowInGameStreakTutorial = false;
        save.jokerTutorialData.tutorialShownNew = true;
        runs.tests.WritePlayerData(Name, PlayerSnapshot::Take(save));
    }

    std::unique_ptr<Phone> Start(InEditorState state) { return Start({state, Name}); }
    std::unique_ptr<Phone> Start(ETEStateData state) {
        runs.state = std::move(state);
        auto phone = std::make_unique<Phone>([this](Engine::Container& container) {
            container.Instance(runs);
            InstallTesters(container);
        });
        phone->Start();
        return phone;
    }
    static UserData SaveOf(Phone& phone) { return phone.Get<Services::Saves::UserDataService>().Data(); }

    // Records how a tester wins the level, returns to the main screen and buys coins.
    UserData Record() {
        const auto phone = Start(InEditorState::Recording);
        phone->WaitFor(WindowsNames::MainWindow);
        phone->Wait(1);
        phone->Press("Play");
        phone->WaitFor(WindowsNames::GameplayWindow);
        {
            const SingleLevel::SolverPlayer solver(phone->Services());
            phone->WaitUntil([&] { return phone->IsShown("Next"); }, 120);
        }
        phone->Wait(3);
        phone->Press("Next");
        phone->WaitFor(WindowsNames::MainWindow);
        phone->Wait(4);
        for (auto* tab : phone->Application().world.Root().GetAll<Services::NavigationBar::NavigationBarButtonView>()) {
            if (tab->NavigationId() == "ShopView") phone->Press(tab->Owner());
        }
        phone->WaitFor(GameWindowsNames::ShopView);
        phone->Wait(1);
        const int32_t coins = SaveOf(*phone).userProgress.coinsCount;
        const auto buttons = phone->Application().world.Root().GetAll<Engine::Button>();
        phone->Press((*std::ranges::find_if(buttons, [](const Engine::Button* button) {
                         return button->IsActive() && button->Owner().Name() == "Buy";
                     }))->Owner());
        phone->WaitUntil([&] { return SaveOf(*phone).userProgress.coinsCount > coins; });
        phone->Wait(2);
        EXPECT_TRUE(phone->errors.empty()) << phone->errors.front();
        return SaveOf(*phone);
    }

    const Report::TestResult& Play(Phone& phone) {
        const size_t before = runs.results.size();
        phone.WaitUntil([&] { return runs.results.size() > before; }, 300);
        phone.Wait(0.1);
        return runs.results.back();
    }
    std::string FindIssues() const {
        std::string text;
        for (const auto& step : runs.report.Steps()) {
            if (step.messageStatus >= Report::EndToEndLogStatusType::Warning) text += step.name + step.message;
        }
        return text;
    }
};

TEST_F(EndToEndTest, ARecordedLevelAndPurchaseArePlayedBack) {
    const UserData then = Record();
    const auto phone = Start(InEditorState::Playing);
    const auto& result = Play(*phone);
    EXPECT_EQ(result.errorsCount, 0) << FindIssues();
    EXPECT_EQ(result.warningsCount, 0) << FindIssues();
    const UserData now = SaveOf(*phone);
    EXPECT_EQ(then.userProgress.currentLevel, 3);
    EXPECT_EQ(now.userProgress.currentLevel, 3);
    EXPECT_EQ(now.userProgress.coinsCount, then.userProgress.coinsCount);
    EXPECT_TRUE(phone->errors.empty()) << phone->errors.front();
}

TEST_F(EndToEndTest, AMissingButtonEndsTheTestWithAScreenshot) {
    runs.tests.WriteRecord(Name, Recording{{{"event_0", StartStep, 0, ActionType::System, {}},
                                            {"event_1", "Layers/NoSuchWindow/Buy", 3000, ActionType::User, {}},
                                            {"event_2", EndStep, 0, ActionType::System, {}}},
                                           {{"event_0", {{"never_sent", AnalyticsParams(), AnalyticsType::InHouse}}}}}
                                     .ToJson());
    const auto phone = Start(InEditorState::Playing);
    EXPECT_GT(Play(*phone).errorsCount, 0);
    EXPECT_TRUE(phone->Application().HasQuit());
    phone->Close();

    const auto& steps = runs.report.Steps();
    const auto failure = std::ranges::find(steps, "ui_click_error", &Report::HtmlReporterStepData::name);
    ASSERT_NE(failure, steps.end());
    EXPECT_NE(failure->message.find("'Layers/NoSuchWindow/Buy' not found"), std::string::npos) << failure->message;
    const std::string page = Engine::Files::Read(runs.report.Page()).value_or("");
    const std::string picture = "Screenshots/" + std::string(Name) + "/" + failure->screenshotName + ".png";
    EXPECT_NE(page.find("src=\"" + picture + "\""), std::string::npos);
    EXPECT_GT(fs::file_size(runs.report.Page().parent_path() / picture), 10'000);
}

TEST(TestersProgramTest, ATestThatDoesNotEndHasFailed) {
    const Engine::TemporaryFolder folder;
    const TestFolder tests(folder / "EndToEnd");
    tests.WritePlayerData("Long", "{}");
    tests.WriteRecord("Long", Recording{{{"event_0", StartStep, 60'000, ActionType::System, {}}}, {}}.ToJson());
    // After the screenshot, the game ends as if its window had been closed.
    std::vector<std::string> words{"quillbrook", "--play", "--data", folder.Path(), "--screenshot", folder / "end.png"};
    std::vector<char*> values;
    for (std::string& word : words) values.push_back(word.data());
    testing::internal::CaptureStderr();
    EXPECT_EQ(RunForTesters(Engine::Arguments(static_cast<int>(values.size()), values.data())), 1);
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("Long: the game was closed"));
}

TEST_F(EndToEndTest, ARecordingStartedInTheConsoleBeginsWithTheCurrentSave) {
    auto phone = Start(InEditorState::None);
    phone->WaitFor(WindowsNames::GameplayWindow);
    phone->Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount = 777;
    phone->Get<CheatRegistry>().TryGet("[Test] Record Test")->action();
    EXPECT_TRUE(phone->Application().HasQuit());
    phone->Close();

    ASSERT_EQ(runs.next.size(), 2u);
    EXPECT_EQ(runs.next.back().currentState, InEditorState::None) << "the last run is the tester's own game";
    phone = Start(runs.next.front());
    phone->WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(SaveOf(*phone).userProgress.coinsCount, 777);
    phone->Close();
    EXPECT_TRUE(runs.tests.Names().empty()) << "without recorded touches no test is stored";
}

AnalyticsEntry Event(std::string name, Velmora::Analytics::EventValues values, AnalyticsType type = AnalyticsType::InHouse) {
    return {std::move(name), ConvertToAnalyticsParams(values), type};
}

TEST(EventValidatorTest, EachDifferenceHasItsMessageAndSeverity) {
    using enum Report::EndToEndLogStatusType;
    const AnalyticsEntry recorded = Event("buy", {{"coins", 5}, {"place", "shop"}});
    AnalyticsEntry bare = recorded;
    bare.parameters.reset();
    const IgnoringEvents any{{{"buy", true, {}}}};
    const IgnoringEvents anyPlace{{{"buy", false, {"place"}}}};
    struct Case {
        const char* name;
        AnalyticsEntry then;
        AnalyticsEntry now;
        std::optional<IgnoringEvents> ignoring;
        std::string headlines;
        Report::EndToEndLogStatusType status;
    };
    const Case cases[] = {
        {"the same", recorded, recorded, {}, "", Normal},
        {"another event", recorded, Event("sell", {}), {}, "Not Expected Event|", Warning},
        {"another value",
         recorded,
         Event("buy", {{"coins", 6}, {"place", "shop"}}),
         {},
         "Event parameter values are not equal|",
         Warning},
        {"another kind of number",
         recorded,
         Event("buy", {{"coins", int64_t{5}}, {"place", "shop"}}),
         {},
         "Event parameter types are not equal|",
         Warning},
        {"other names",
         recorded,
         Event("buy", {{"coins", 5}, {"shop", 1}}),
         {},
         "Event has more parameters, as expected|Event has less parameters, as expected|",
         Warning},
        {"another analytics service",
         recorded,
         Event("buy", {{"coins", 5}, {"place", "shop"}}, AnalyticsType::Firebase),
         {},
         "Event Types are not equal|",
         Error},
        {"no parameters were recorded", bare, recorded, {}, "Expected event parameters missing|", Warning},
        {"an ignored event", recorded, Event("buy", {}, AnalyticsType::Firebase), any, "", Normal},
        {"an ignored parameter", recorded, Event("buy", {{"coins", 7}, {"place", 3}}), anyPlace, "", Normal},
        {"another type beside an ignored parameter", recorded, Event("buy", {{"coins", "5"}, {"place", 3}}), anyPlace,
         "Event Types are not equal|", Warning},
        {"another analytics service and an ignored parameter", recorded, Event("buy", {}, AnalyticsType::Firebase), anyPlace,
         "Event Types are not equal|", Warning},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        std::vector<Report::EventContainer> containers{{&each.then}};
        Report::TestGroupedIssues group(each.now.eventName);
        Report::Validate(group, each.now, containers, each.ignoring);
        std::string headlines;
        for (const auto& issue : group.Issues()) headlines += issue.summaryResult.headlineText + "|";
        EXPECT_EQ(headlines, each.headlines);
        EXPECT_EQ(group.LogStatusType(), each.status);
        EXPECT_EQ(containers[0].isValid, headlines.empty());
        if (!headlines.empty()) continue;
        Report::TestGroupedIssues again(each.now.eventName);
        Report::Validate(again, each.now, containers, each.ignoring);
        EXPECT_EQ(again.GetTotalWarningsCount(), 1) << "a second event needs a second recorded event";
    }
}

TEST(RecordingTest, AFileKeepsTheTypesOfItsValues) {
    const auto event =
        Event("buy", {{"text", "5"}, {"int", 5}, {"long", int64_t{9}}, {"part", 0.5f}, {"yes", true}, {"none", {}}});
    const Recording recording{{{"event_1", "Cards", 12, ActionType::User, "card 1 from 2 to 3"}}, {{"event_1", {event}}}};
    const std::string json = recording.ToJson();
    EXPECT_NE(json.find(R"("int":{"param":5,"runtimeTypeName":"System.Int32"})"), std::string::npos) << json;
    EXPECT_NE(json.find(R"("text":{"param":"5","runtimeTypeName":"System.String"})"), std::string::npos) << json;
    EXPECT_EQ(Recording::FromJson(json).ToJson(), json);
    EXPECT_THROW(Recording::FromJson(R"({"entries": 5})"), Engine::JsonError);
}

}
}
