#include <gmock/gmock.h>

#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/CloudSave/CloudSaveClientDataProvider.h"
#include "Game/Services/Player/Login/SocialLoginAnalytics.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"

namespace Game::Services::CloudSave {
namespace {

using Configuration::ConfigUpdateResult;

// The player's account holds the game of another phone, so a sign-in asks which of the two games to keep.
struct CloudSaveTest : testing::Test {
    CloudSaveTest() {
        phone.Start(false);
        phone.Progress().currentLevel = 5;
    }

    void Switch(bool isOn) {
        phone.container.Get<Configuration::SocialLoginConfig>().enableCloudSave = isOn;
        client.OnConfigUpdated(ConfigUpdateResult::Success);
    }
    void SignIn() {
        UserInfo account{.userId = 7};
        account.progress = {R"({"level":30,"coins":1,"clientVersion":"0.0.1","saveId":"other","uploadId":"x"})", 1000};
        m_work.Run(client.ResolveLocalOrAccountAsync(account, {}));
    }

    Engine::TemporaryFolder folder;
    HeadlessPhone phone{folder.Path(), "http://127.0.0.1:1"};
    CloudSaveClient& client = phone.container.Get<CloudSaveClient>();

private:
    Engine::TaskScope m_work{phone.reporter};
};

TEST_F(CloudSaveTest, TheQuestionWhichGameToKeepIsClosedWhileCloudSaveIsOff) {
    phone.secondsToThink = 1000;
    SignIn();
    EXPECT_TRUE(phone.RunUntil([&] { return phone.openQuestions == 1; }));
    Switch(false);
    EXPECT_TRUE(phone.RunUntil([&] { return phone.openQuestions == 0; }));

    // While cloud save is off, a sign-in waits. A new sign-in replaces the one that waits.
    SignIn();
    SignIn();
    phone.RunFrame();
    EXPECT_EQ(phone.openQuestions, 0);
    Switch(true);
    EXPECT_TRUE(phone.RunUntil([&] { return phone.openQuestions == 1; }));
    // The new sign-in closes the question of the previous one and asks again.
    const int before = phone.questions;
    SignIn();
    EXPECT_TRUE(phone.RunUntil([&] { return phone.questions == before + 1; }));
    EXPECT_EQ(phone.openQuestions, 1);
}

TEST_F(CloudSaveTest, SavesOfTwoAccountsAreDifferentEvenWithTheSameTimestamp) {
    auto& user = phone.container.Get<Velmora::User::UserService>();
    user.UpdateAccount(UserInfo{.userId = 2});
    phone.container.Get<CloudSaveOperations>().SetSyncPoint(1000);
    user.UpdateAccount(UserInfo{.userId = 7});
    phone.secondsToThink = 1000;
    SignIn();
    EXPECT_TRUE(phone.RunUntil([&] { return phone.openQuestions == 1; }, 100)) << "the player was not asked";
}

// A merge keeps one of the two accounts and deletes the other.
TEST_F(CloudSaveTest, AnAccountWithAnUnreadableSaveIsNotMerged) {
    const UserInfo here{.userId = 7};
    phone.container.Get<Velmora::User::UserService>().UpdateAccount(here);
    constexpr int32_t Neither = 0;
    const struct {
        const char* progress;
        int32_t goesOn;
    } cases[] = {
        // It is unknown whether account 8 has a save, so account 8 is kept. Account 7 can be deleted,
        // because its save is also on this phone.
        {"null", 8},
        // Account 8 has no save.
        {R"({"mergeState":"","timestamp":0})", 7},
        // The save of account 8 cannot be read, so neither account may be deleted.
        {R"({"mergeState":"{\"level\":","timestamp":1000})", Neither},
        {R"({"mergeState":"","timestamp":1000})", Neither},
        {R"({"mergeState":"{\"level\":30}","timestamp":0})", Neither},
        {R"({"mergeState":"{\"level\":30}","timestamp":"soon"})", Neither},
        {R"({"mergeState":30,"timestamp":"soon"})", Neither},
    };
    for (const auto& [progress, goesOn] : cases) {
        const auto other = Engine::FromJson<UserInfo>(R"({"userId":8,"progress":)" + std::string(progress) + "}");
        auto choosing = client.GetUserChoiceAsync(here, *other, {});
        EXPECT_TRUE(phone.RunUntil([&] { return choosing.IsDone(); }));
        EXPECT_EQ(choosing.Take().account.value_or(UserInfo()).userId, goesOn) << progress;
    }
}

TEST_F(CloudSaveTest, WithoutCloudSaveNoSignInIsOfferedAndNoAccountIsMerged) {
    const auto& signIn = phone.container.Get<Login::LoginFlowService>();
    EXPECT_THAT(signIn.GetSignInMethods(), testing::ElementsAre(Velmora::Login::GoogleAdapterId));
    Switch(false);
    EXPECT_THAT(signIn.GetSignInMethods(), testing::IsEmpty());
    auto choosing = client.GetUserChoiceAsync(UserInfo{.userId = 7}, UserInfo{.userId = 8}, {});
    EXPECT_FALSE(choosing.Take().account);
}

TEST_F(CloudSaveTest, ANewPlayerWithAPurchaseIsAskedBeforeTheGameIsReplaced) {
    phone.secondsToThink = 1000;
    phone.Progress().currentLevel = 0;
    SignIn();
    EXPECT_FALSE(phone.RunUntil([&] { return phone.openQuestions == 1; }, 100));
    phone.container.Get<Purchases::GivenOrders>().Data().Add(
        {"order", {{.type = Rewards::RewardType::Coins, .amount = 500}}});
    SignIn();
    EXPECT_TRUE(phone.RunUntil([&] { return phone.openQuestions == 1; }, 100));
}

TEST_F(CloudSaveTest, ADownloadIsAppliedOnlyIfItIsValidAndNotTooNew) {
    const struct {
        const char* progress;
        ApplyResult result;
    } cases[] = {
        {"", ApplyResult::Unusable},
        {"[]", ApplyResult::Unusable},
        {R"({"userDataSection":null})", ApplyResult::Unusable},
        {R"({"formatVersion":1,"userDataSection":7})", ApplyResult::Unusable},
        {R"({"formatVersion":2,"userDataSection":{"userData":[1,2,3]}})", ApplyResult::TooNew},
        {R"({"formatVersion":1,"rewardsSection":null})", ApplyResult::Unusable},
        {R"({"formatVersion":1,"userDataSection":{"userData":{"userProgress":{"coinsCount":-5}}}})", ApplyResult::Unusable},
        {R"({"formatVersion":1,"userDataSection":{"userData":{"userProgress":{"currentLevel":1000000000}}}})",
         ApplyResult::Unusable},
        {R"({"formatVersion":1,"userDataSection":{"userData":{"userProgress":{"currentLevel":3,"coinsCount":5}}}})",
         ApplyResult::Applied},
    };
    auto& data = phone.container.Get<ICloudSaveClientDataProvider>();
    for (const auto& [progress, result] : cases) {
        auto applying = data.ApplyProgressAsync(progress, {});
        phone.RunUntil([&] { return applying.IsDone(); });
        EXPECT_EQ(applying.Take(), result) << progress;
    }
}

TEST_F(CloudSaveTest, ADownloadThatCannotBeWrittenReplacesNothing) {
    auto& data = phone.container.Get<ICloudSaveClientDataProvider>();
    const std::string other = data.CaptureProgress();
    EXPECT_TRUE(phone.WinLevel());
    const auto apply = [&] {
        auto applying = data.ApplyProgressAsync(other, {});
        phone.RunUntil([&] { return applying.IsDone(); });
        return applying.Take();
    };
    const auto obstacle = folder.Path() / "Data" / "transactionsData2.bin.tmp";
    std::filesystem::create_directories(obstacle / "full");
    EXPECT_EQ(apply(), ApplyResult::DeviceFailed);
    EXPECT_EQ(phone.Progress().currentLevel, 6);
    EXPECT_TRUE(phone.WinLevel()) << "the failed download must not stop the game from saving";

    std::filesystem::remove_all(obstacle);
    EXPECT_EQ(apply(), ApplyResult::Applied);
    // The running application still has the old game in memory and must not save it.
    EXPECT_FALSE(phone.WinLevel());
}

TEST(CloudSaveAccountTest, TheGameIsNotUploadedToAnotherAccountThatSignsIn) {
    const Engine::TemporaryFolder folder;
    SharedBackend backend;
    HeadlessPhone phone(folder.Path(), backend.Url());
    phone.Start(true);
    ASSERT_TRUE(phone.RunUntil([&] { return phone.IsSyncing() && phone.IsLinked() && !phone.isBusy; }));
    phone.Progress().currentLevel = 5;
    auto& user = phone.container.Get<Velmora::User::UserService>();
    const UserInfo player = *user.Account();
    const auto signInAs = [&](int32_t userId) {
        UserInfo account = player;
        account.userId = userId;
        user.UpdateAccount(account);
    };
    const auto uploads = [&] { return backend.CallsTo("api/user-progress/update"); };

    // Another account signs in during an upload that the backend refuses. The upload is not sent again.
    int before = uploads();
    backend.SimulateFault({.route = "update", .delaySeconds = 0.1, .status = 401, .code = "ApiJwtException"});
    auto pushing = phone.container.Get<CloudSaveService>().PushNowAsync({});
    ASSERT_TRUE(phone.RunUntil([&] { return uploads() > before; }));
    signInAs(player.userId + 1);
    EXPECT_TRUE(phone.RunUntil([&] { return pushing.IsDone(); }));
    EXPECT_FALSE(pushing.Take());
    EXPECT_EQ(uploads(), before + 1);

    // The game belongs to the first account, but the other one is still signed in.
    before = uploads();
    pushing = phone.container.Get<CloudSaveService>().PushNowAsync({});
    EXPECT_TRUE(phone.RunUntil([&] { return pushing.IsDone(); }));
    EXPECT_FALSE(pushing.Take());
    EXPECT_EQ(uploads(), before);

    // The failed upload is sent again, and a second upload sends the newer progress.
    signInAs(player.userId);
    ASSERT_TRUE(phone.WinLevel());
    pushing = phone.container.Get<CloudSaveService>().PushNowAsync({});
    EXPECT_TRUE(phone.RunUntil([&] { return pushing.IsDone(); }));
    EXPECT_TRUE(pushing.Take());
    EXPECT_EQ(uploads(), before + 2);
}

struct UploadedGameTest : testing::Test {
    UploadedGameTest() {
        Play("first", [](HeadlessPhone& phone) {
            while (phone.Progress().currentLevel < 5) EXPECT_TRUE(phone.WinLevel());
            auto pushing = phone.container.Get<CloudSaveService>().PushNowAsync({});
            EXPECT_TRUE(phone.RunUntil([&] { return pushing.IsDone(); }));
            EXPECT_TRUE(pushing.Take());
        });
    }

    // Starts the phone and signs in. If this downloads a game, the application ends, and the next start loads that
    // game. Returns the level at the end.
    int32_t Play(const std::string& name, const std::function<void(HeadlessPhone&)>& play = {}) {
        HeadlessPhone phone(folder / name, backend.Url());
        if (prepare) std::exchange(prepare, nullptr)(phone);
        phone.Start(true);
        EXPECT_TRUE(phone.RunUntil([&] {
            return phone.hasRequestedReboot ||
                   (phone.IsSyncing() && phone.IsLinked() && !phone.isBusy && phone.openQuestions == 0);
        })) << testing::PrintToString(phone.errors);
        hasEnded = phone.hasRequestedReboot;
        questions = phone.questions;
        if (!phone.hasRequestedReboot && play) play(phone);
        return phone.Progress().currentLevel;
    }

    Engine::TemporaryFolder folder;
    SharedBackend backend;
    std::function<void(HeadlessPhone&)> prepare;
    bool hasEnded = false;
    int questions = 0;
};

TEST_F(UploadedGameTest, AWrongSyncPointDoesNotCauseAnotherDownload) {
    // The first two downloads contain no save.
    backend.SimulateFault({.route = "user-progress/get", .times = 2, .status = 200, .body = R"({"data":{"timestamp":0}})"});
    Play("second");
    EXPECT_TRUE(hasEnded);
    // The sync point is missing or wrong, for example because the game was killed before it had stored the right one.
    for (const int64_t syncPoint : {int64_t{0}, int64_t{1}, int64_t{1} << 40}) {
        prepare = [=](HeadlessPhone& phone) { phone.container.Get<CloudSaveOperations>().SetSyncPoint(syncPoint); };
        EXPECT_EQ(Play("second"), 5) << syncPoint;
        EXPECT_FALSE(hasEnded) << syncPoint;
        EXPECT_EQ(questions, 0) << syncPoint;
    }
}

TEST_F(UploadedGameTest, AGameLostOnTheDeviceIsRestoredFromTheCloud) {
    for (const char* copy : {"", ".copy", ".last"}) {
        std::filesystem::remove(folder / "first/Data" / (std::string("playerSaveData2.bin") + copy));
    }
    {
        HeadlessPhone phone(folder / "first", backend.Url());
        phone.Start(false);
        EXPECT_EQ(phone.Progress().currentLevel, 0);
        EXPECT_TRUE(phone.WinLevel());
    }
    Play("first");
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(Play("first"), 5);
}

TEST_F(UploadedGameTest, AnUnusableDownloadReplacesNothing) {
    const auto answer = [](const char* version, const std::string& progress) {
        const CloudMergeState state{.level = 30, .clientVersion = version, .saveId = "other", .uploadId = "x"};
        return "{\"data\":" +
               Engine::ToJson(
                   CloudResponseData{.mergeState = Engine::ToJson(state), .progress = progress, .timestamp = 1000}) +
               "}";
    };
    const std::string game = R"({"formatVersion":1,"userDataSection":{"userData":{"userProgress":{"currentLevel":30}}}})";
    const struct {
        int32_t levelHere;
        int status;
        std::string body;
        int32_t times;
        int32_t level;  // on the disk after the first sign-in: 5 if the account's game was downloaded, else `levelHere`
    } cases[] = {
        {0, 200, answer("0.0.1", "rubbish"), 1, 5},
        {0, 200, answer("0.0.1", "rubbish"), 3, 0},
        {3, 200, answer("0.0.1", "rubbish"), 3, 3},
        {3, 200, answer("999.0.0", Pack(game)), 1, 3},
        {0, 200, R"({"data":{"timestamp":0}})", 3, 0},
        {3, 200, R"({"data":null})", 3, 3},
        {3, 200, "rubbish", 3, 3},
        {3, 500, "rubbish", 3, 3},
        {3, 200, answer("0.0.1", Pack(R"({"formatVersion":1,"userDataSection":{"userData":{}}})")), 3, 3},
    };
    const auto downloads = [&] { return backend.CallsTo("api/user-progress/get"); };
    for (const auto& [levelHere, status, body, times, level] : cases) {
        SCOPED_TRACE(testing::Message() << levelHere << " " << status << " " << body << " " << times);
        const std::string name = "phone" + std::to_string(&level - &cases[0].level);
        {
            HeadlessPhone phone(folder / name, backend.Url());
            phone.Start(false);
            while (phone.Progress().currentLevel < levelHere) EXPECT_TRUE(phone.WinLevel());
        }
        backend.SimulateFault({.route = "user-progress/get", .times = times, .status = status, .body = body});
        {
            HeadlessPhone phone(folder / name, backend.Url());
            const int before = downloads();
            phone.Start(true);
            EXPECT_TRUE(phone.RunUntil([&] { return downloads() >= before + times; }));
            phone.RunUntil([&] { return phone.hasRequestedReboot; }, 300);
            EXPECT_EQ(phone.hasRequestedReboot, level == 5);
            EXPECT_FALSE(phone.IsSyncing());
            EXPECT_EQ(phone.Progress().currentLevel, levelHere);
        }
        Play(name);
        EXPECT_EQ(Play(name), 5);
    }
}

TEST_F(UploadedGameTest, AnUploadRequestedDuringAnotherOneFollowsAtOnce) {
    Play("first", [&](HeadlessPhone& phone) {
        const auto uploads = [&] { return backend.CallsTo("api/user-progress/update"); };
        const int before = uploads();
        ++phone.Progress().currentLevel;
        auto first = phone.container.Get<CloudSaveService>().PushNowAsync({});
        EXPECT_TRUE(phone.RunUntil([&] { return uploads() > before; }));
        auto second = phone.container.Get<CloudSaveService>().PushNowAsync({});
        EXPECT_TRUE(phone.RunUntil([&] { return second.IsDone(); }, 50));
    });
}

TEST_F(UploadedGameTest, TheSaveOfAnAccountIsRequestedIfTheSignInDoesNotReturnIt) {
    Play("first", [](HeadlessPhone& phone) {
        phone.container.Get<CloudSaveOperations>().Forget();
        UserInfo account = *phone.container.Get<Velmora::User::UserService>().Account();
        account.progress.reset();
        auto resolving = phone.container.Get<CloudSaveClient>().ResolveLocalOrAccountAsync(account, {});
        EXPECT_TRUE(phone.RunUntil([&] { return resolving.IsDone(); }));
        EXPECT_EQ(phone.questions, 1);
    });
}

TEST_F(UploadedGameTest, TheGameContinuesIfTheSavesOfTheAccountsCannotBeRead) {
    backend.SimulateFault(
        {.route = "login/google",
         .status = 200,
         .body = R"({"data":{"accounts":[{"userId":1,"progress":{"mergeState":"{","timestamp":1000}},{"userId":2}]}})"});
    HeadlessPhone phone(folder / "second", backend.Url());
    phone.Start(true);
    const auto calls = [&](const char* route) { return backend.CallsTo(route); };
    EXPECT_TRUE(phone.RunUntil([&] { return calls("api/secure/login/google") == 2; }));
    phone.RunUntil([&] { return false; }, 100);
    EXPECT_TRUE(phone.IsSyncing());
    while (phone.Progress().currentLevel < 4) EXPECT_TRUE(phone.WinLevel());
    const int uploads = calls("api/user-progress/update");
    EXPECT_TRUE(phone.RunUntil([&] { return calls("api/user-progress/update") > uploads; }));

    auto again = phone.container.Get<Login::LoginFlowService>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {});
    EXPECT_TRUE(phone.RunUntil([&] { return phone.hasRequestedReboot; })) << "signing in again has no effect";
}

struct EventRecorder : Velmora::Analytics::IAnalyticsService {
    void SendEvent(const Velmora::Analytics::EventParams& event, Velmora::Analytics::AnalyticsType) override {
        std::string line;
        for (const auto& [key, value] : event.params) line += (line.empty() ? "" : " ") + key + "=" + value.ToText();
        lines.push_back(line);
    }
    std::vector<std::string> lines;
};

TEST_F(CloudSaveTest, SynchronizationResultsAreSentToAnalytics) {
    Engine::Register<EventRecorder, Velmora::Analytics::IAnalyticsService>(phone.container);
    Engine::Register<Analytics::AnalyticsPropertiesProvider>(phone.container);
    auto& told = phone.container.Get<EventRecorder>().lines;
    const auto lines = [&] { return std::exchange(told, {}); };
    using testing::ElementsAre;
    using testing::IsEmpty;

    Login::SocialLoginAnalytics analytics(phone.container);
    analytics.ReportSessionBegan(CloudSaveSyncSource::AppStart);
    analytics.ReportCloudStateRead(29, false);
    analytics.ReportCheck(CloudSaveFlow::CloudHasAnotherDeviceSave);
    analytics.ReportConflictResolved();
    analytics.ReportWaitedForNetwork();
    analytics.ReportDownloadFailed(false);
    analytics.ReportApply(ApplyOutcome::Applied, 0);
    analytics.ReportUploadConfirmed();
    const std::string after = " cloud_level_order=30 connection_state=offline level_order=";
    EXPECT_THAT(
        lines(),
        ElementsAre(
            "trigger=check source=app_start result=conflict save_source=unknown" + after + "6",
            "trigger=download source=network_restored result=fail save_source=unknown fail_reason=no_internet" + after + "6",
            "trigger=apply source=network_restored result=success save_source=cloud_save" + after + "1",
            "trigger=upload source=save_conflict_choice result=success save_source=device_save" + after + "6"));

    // Successful uploads during play are not reported.
    analytics.ReportSessionBegan(CloudSaveSyncSource::PeriodicSync);
    analytics.ReportUploadConfirmed();
    EXPECT_THAT(lines(), IsEmpty());
    analytics.ReportUploadFailed(CloudSaveUploadFailure::Session);
    EXPECT_THAT(lines(), ElementsAre("trigger=upload source=periodic_sync result=fail save_source=device_save "
                                     "fail_reason=session_error" +
                                     after + "6"));

    // The application ends during an upload in the background. The next start reports the lost upload, once.
    analytics.ReportBackgroundSyncStarted();
    Login::SocialLoginAnalytics next(phone.container);
    next.ReportPreviousRunUpload(false);
    next.ReportPreviousRunUpload(false);
    EXPECT_THAT(lines(), ElementsAre("trigger=upload source=app_close result=fail save_source=device_save session_id=0 "
                                     "cloud_level_order=30 connection_state=online level_order=6"));
}

}
}
