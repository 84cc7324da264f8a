#include "Modules/ServerTime/ServerTimeService.h"

#include "Tests/Modules/Backend/Phone.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::ServerTime {
namespace {

using Engine::Ticks;
using std::chrono::milliseconds;
using std::chrono::seconds;

struct ScriptedServerTime : ServerTimeService {
    ScriptedServerTime(Engine::Files::Preferences& preferences, Engine::Frame& gameFrame, Logging::ILogger& logger)
        : ServerTimeService({"time", "uptime"}, preferences, gameFrame, logger), frame(gameFrame) {}

    Engine::Task<double> RequestTime(Http::RequestRetryService, Engine::CancellationToken token) override {
        ++requests;
        co_await frame.Seconds(1, token);
        const double answer = answers.front();
        answers.pop_front();
        co_return answer;
    }

    Engine::Frame& frame;
    std::deque<double> answers;
    int requests = 0;
};

struct ServerTimeTest : FrameworkTest {
    ScriptedServerTime time{preferences, frame, logger};

    ServerTimeStatus Update(double answer) {
        time.answers = {answer};
        auto update = time.UpdateServerTimeAsync(Http::NoRetry);
        Run(2);
        return update.Take();
    }
};

TEST_F(ServerTimeTest, TheTimeIsKnownAfterTheFirstAnswerAndKeepsRunning) {
    for (const double useless : {0.0, -5.0, 1e300}) {
        EXPECT_EQ(Update(useless), ServerTimeStatus::Failed);
        EXPECT_EQ(time.Time(), std::nullopt);
    }
    EXPECT_EQ(Update(12.349), ServerTimeStatus::Synced);
    EXPECT_EQ(*time.Time(), milliseconds(13340)) << "the answer is cut to 12.34, and a second has passed since";
    clock.SetUtcNow(clock.UtcNow() + std::chrono::days(3));  // the player changes the device's clock
    clock.Advance(100);
    EXPECT_EQ(Update(0), ServerTimeStatus::Failed);
    EXPECT_EQ(*time.Time(), milliseconds(115340));
    time.shift = std::chrono::hours(1);
    EXPECT_EQ(*time.Time(), milliseconds(3715340));
}

TEST_F(ServerTimeTest, TheSignalFiresWhenTheTimeIsFirstKnownOrOffByMoreThanAMinute) {
    int changes = 0;
    const auto subscription = time.OnTimeSynced.Subscribe([&] { ++changes; });
    Update(5000);
    EXPECT_EQ(changes, 1);
    Update(5010);
    EXPECT_EQ(changes, 1) << "a correction by a few seconds does not count";
    Update(90000);
    EXPECT_EQ(changes, 2);
}

TEST_F(ServerTimeTest, CancellingOneCallerDoesNotStopTheSharedRequest) {
    time.answers = {5000, 6000};
    Engine::CancellationSource impatient;
    auto first = time.UpdateServerTimeAsync(Http::NoRetry, impatient.Token());
    auto second = time.UpdateServerTimeAsync(Http::NoRetry);
    impatient.Cancel();
    EXPECT_EQ(first.Status(), Engine::TaskStatus::Cancelled);
    Run(2);
    EXPECT_EQ(second.Take(), ServerTimeStatus::Synced);
    EXPECT_EQ(time.requests, 1);
    Update(6000);
    EXPECT_EQ(time.requests, 2);
}

TEST_F(ServerTimeTest, AnUpdateRetriesUntilItIsStopped) {
    time.answers = {0, 0, 0};
    auto update = time.UpdateServerTimeAsync();
    Run(30);
    EXPECT_EQ(time.requests, 3);
    time.StopUpdate();
    Run(1);
    EXPECT_EQ(update.Take(), ServerTimeStatus::Stopped);
}

TEST_F(ServerTimeTest, TheSavedTimeIsUsedUntilTheDeviceRestarts) {
    Update(5000);
    clock.Advance(60);
    EXPECT_EQ(ScriptedServerTime(preferences, frame, logger).Time(), time.Time());

    clock.SetSecondsSinceBoot(20);
    EXPECT_EQ(ScriptedServerTime(preferences, frame, logger).Time(), std::nullopt);
    EXPECT_FALSE(preferences.Has("time") || preferences.Has("uptime"));

    preferences.SetText("time", "500000");
    EXPECT_EQ(ScriptedServerTime(preferences, frame, logger).Time(), std::nullopt);
    EXPECT_TRUE(preferences.Has("time"));
    preferences.SetText("uptime", "5o0");
    EXPECT_EQ(ScriptedServerTime(preferences, frame, logger).Time(), std::nullopt);
    EXPECT_FALSE(preferences.Has("time"));
}

TEST(ServerTimeOfBackendTest, OnlySignedInPlayersGetTheLocalTime) {
    TestBackend backend;
    Phone phone(backend);
    auto& utc = phone.container->Get<UtcServerTimeService>();
    auto& local = phone.container->Get<LocalServerTimeService>();
    EXPECT_EQ(phone.Finish(utc.UpdateServerTimeAsync(Http::NoRetry)), ServerTimeStatus::Synced);
    EXPECT_EQ(phone.Finish(local.UpdateServerTimeAsync(Http::NoRetry)), ServerTimeStatus::Failed);
    phone.SignIn();
    EXPECT_EQ(phone.Finish(local.UpdateServerTimeAsync(Http::NoRetry)), ServerTimeStatus::Synced);

    const Engine::UtcTime now = backend.live.clock.UtcNow();
    EXPECT_LT(std::chrono::abs(now.time_since_epoch() - *utc.Time()), seconds(5));
    EXPECT_LT(std::chrono::abs(Engine::ToLocal(now).time_since_epoch() - *local.Time()), seconds(5));
}

}
}
