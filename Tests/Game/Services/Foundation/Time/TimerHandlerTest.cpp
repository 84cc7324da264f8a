#include "Game/Services/Foundation/Time/TimerHandler.h"

#include "Game/Services/Foundation/Time/SimpleStopWatch.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Time {
namespace {

using Engine::Drawing::FocusEvent;

struct TimerHandlerTest : Velmora::FrameworkTest {
    TestServerTime serverTime{frame};
    std::vector<double> late;  // how late each tick was, in seconds
    int ends = 0;
    std::unique_ptr<TimerHandler> timers =
        std::make_unique<TimerHandler>(frame, serverTime, container.Get<Velmora::Lifecycle::ApplicationEventsInvoker>());

    // Runs a single frame of this length.
    void Step(double seconds) {
        clock.Advance(seconds);
        frame.Run(seconds);
    }
    std::function<void(double)> Ticks() {
        return [this](double seconds) { late.push_back(seconds); };
    }
    std::function<void()> Ends() {
        return [this] { ++ends; };
    }
    void TearDown() override {
        timers.reset();
        FrameworkTest::TearDown();
    }
};

TEST_F(TimerHandlerTest, AfterALongFrameATimerTicksOnceOrCatchesUp) {
    const auto one = timers->AddTimer({.periodicCallback = Ticks()});
    Step(1);
    EXPECT_TRUE(late.empty()) << "a tick comes only after more than a second";
    Step(9.5);
    EXPECT_EQ(late, std::vector({9.5}));
    Step(0.75);
    Step(0.5);
    EXPECT_EQ(late, std::vector({9.5, 0.25}));

    late.clear();
    const auto each = timers->AddTimer({.periodicCallback = Ticks(), .catchUpMode = PeriodicCatchUpMode::Full});
    timers->ForceRefreshPeriodicTimers();
    EXPECT_EQ(late, std::vector({0.0, 0.0}));
    late.clear();
    Step(10.5);
    EXPECT_EQ(late.size(), 9u);
    EXPECT_EQ(late[1], 9.5);
    EXPECT_EQ(late[8], 2.5) << "`one` ticks once, and `each` at most eight times in a frame";
    late.clear();
    Step(0.5);
    EXPECT_TRUE(late.empty());
    Step(0.25);
    EXPECT_EQ(late, std::vector({0.25}));
}

TEST_F(TimerHandlerTest, ATimerCallsItsEndCallbackOnceAndKeepsTickingUntilItIsDestroyed) {
    auto timer = timers->AddTimer({.periodicCallback = Ticks(), .timeRange = 1.5, .endCallback = Ends()});
    const auto atOnce = timers->AddTimer({.timeRange = 0, .endCallback = Ends()});
    Step(0.25);
    EXPECT_EQ(ends, 1);
    Step(1.25);
    EXPECT_EQ(ends, 2);
    Step(1.25);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(late.size(), 2u);
    timer.reset();
    Step(5);
    EXPECT_EQ(late.size(), 2u);
}

TEST_F(TimerHandlerTest, CallbacksMayDestroyTimersAddTimersAndThrow) {
    Timer added;
    Timer other = timers->AddTimer({.timeRange = 1, .endCallback = [&] {
                                        ++ends;
                                        throw std::runtime_error("no offer");
                                    }});
    Timer self = timers->AddTimer({.periodicCallback =
                                       [&](double seconds) {
                                           late.push_back(seconds);
                                           self.reset();
                                           added = timers->AddTimer({.timeRange = 0, .endCallback = Ends()});
                                       },
                                   .catchUpMode = PeriodicCatchUpMode::Full});
    Step(5);
    EXPECT_EQ(errors, std::vector<std::string>{"no offer"});
    EXPECT_EQ(late.size(), 1u);
    EXPECT_EQ(ends, 1);
    Step(5);
    EXPECT_EQ(ends, 2);
}

TEST_F(TimerHandlerTest, AllTimersTickAfterAPauseWhenTheServerTimeIsUpdated) {
    serverTime.isSynced = false;
    serverTime.updateSeconds = 1;
    const auto timer = timers->AddTimer({.period = 60, .periodicCallback = [&](double) {
                                             EXPECT_TRUE(serverTime.SyncedTime());
                                             ++ends;
                                         }});
    windowEvent.Fire(FocusEvent{false});
    Step(0.5);
    EXPECT_EQ(serverTime.updates, 0);
    windowEvent.Fire(FocusEvent{true});
    Step(0.5);
    EXPECT_EQ(ends, 0);
    Step(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(TimerHandlerTest, AStopwatchCountsGameTimeAndCanBePaused) {
    Step(3);
    SimpleStopWatch watch(frame);
    frame.SetTimeScale(0.5);
    Step(4);
    EXPECT_EQ(watch.ElapsedTime(), 2);
    watch.Pause(true);
    Step(4);
    EXPECT_EQ(watch.ElapsedTime(), 2);
    watch.SetElapsedTime(30);
    Step(4);
    watch.Pause(false);
    Step(4);
    EXPECT_EQ(watch.ElapsedTime(), 32);
    watch.Reset();
    EXPECT_EQ(watch.ElapsedTime(), 0);
}

}
}
