#include "Engine/Frame/Frame.h"

#include <gtest/gtest.h>

#include <thread>

#include "Engine/Tasks/Task.h"

namespace Engine {
namespace {

struct FrameTest : testing::Test {
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    std::string log;
};

TEST_F(FrameTest, WaitsResumeAfterTheCallbacksOfTheirPhase) {
    const auto late = frame.OnPhase(FramePhase::LateUpdate, [&] { log += "late "; });
    const auto update = frame.OnPhase(FramePhase::Update, [&] { log += "update "; });
    const auto wait = [&](int id) -> Task<> {
        co_await frame.Next(FramePhase::Update);
        log += "wait" + std::to_string(id) + " ";
        co_await frame.Next(FramePhase::LateUpdate);
        log += "same-frame" + std::to_string(id) + " ";
        co_await frame.Next(FramePhase::LateUpdate);
        log += "next-frame" + std::to_string(id) + " ";
    };
    auto first = wait(1);
    auto second = wait(2);
    frame.Run(0.02);
    EXPECT_EQ(log, "update wait1 wait2 late same-frame1 same-frame2 ");
    log.clear();
    frame.Run(0.02);
    EXPECT_EQ(log, "update late next-frame1 next-frame2 ");
}

TEST_F(FrameTest, AWaitForThePhaseThatHasJustRunEndsAtOnce) {
    EXPECT_EQ(frame.CurrentPhase(), std::nullopt);
    const auto wait = [&](FramePhase phase) -> Task<> { co_await frame.Yield(phase); };
    const auto late = frame.OnPhase(FramePhase::LateUpdate, [&] {
        EXPECT_TRUE(wait(FramePhase::Update).IsDone());
        EXPECT_FALSE(wait(FramePhase::LateUpdate).IsDone());
    });
    auto update = wait(FramePhase::Update);
    frame.Run(0.02);
    EXPECT_TRUE(update.IsDone());
    EXPECT_TRUE(wait(FramePhase::PostLateUpdate).IsDone());
}

TEST_F(FrameTest, AWaitOfSecondsUsesTheChosenKindOfTime) {
    const auto wait = [&](TimeKind kind) -> Task<> { co_await frame.Seconds(1, {}, kind); };
    auto scaled = wait(TimeKind::Scaled);
    auto unscaled = wait(TimeKind::Unscaled);
    auto real = wait(TimeKind::Real);
    frame.SetTimeScale(0.5);
    frame.Run(0.75);
    frame.Run(0.75);
    EXPECT_TRUE(unscaled.IsDone());
    EXPECT_FALSE(scaled.IsDone());
    EXPECT_FALSE(real.IsDone());
    clock.Advance(1);
    frame.Run(0);
    EXPECT_TRUE(real.IsDone());
    frame.SetTimeScale(0);
    frame.Run(100);
    EXPECT_FALSE(scaled.IsDone());
    frame.SetTimeScale(1);
    frame.Run(0.25);
    EXPECT_TRUE(scaled.IsDone());
}

TEST_F(FrameTest, CancelAfterCanBeStoppedBeforeItCancels) {
    CancellationSource late, early;
    const auto limit = frame.CancelAfter(1, late);
    frame.CancelAfter(1, early).End();
    frame.Run(0.9);
    EXPECT_FALSE(late.IsCancelled());
    frame.Run(0.2);
    EXPECT_TRUE(late.IsCancelled());
    EXPECT_FALSE(early.IsCancelled());
}

TEST_F(FrameTest, ACancelledWaitEndsInTheNextFrame) {
    CancellationSource source;
    const auto wait = [&]() -> Task<> { co_await frame.Seconds(100, source.Token()); };
    auto task = wait();
    source.Cancel();
    EXPECT_FALSE(task.IsDone());
    frame.Run(0.02);
    EXPECT_EQ(task.Status(), TaskStatus::Cancelled);
}

TEST_F(FrameTest, AnErrorInAConditionOnlyFailsItsOwnTask) {
    const auto wait = [&](bool fails) -> Task<> {
        co_await frame.Until([fails] { return fails ? throw std::runtime_error("no such card") : true; });
    };
    const auto broken = wait(true);
    const auto other = wait(false);
    frame.Run(0.02);
    EXPECT_EQ(broken.Status(), TaskStatus::Failed);
    EXPECT_EQ(other.Status(), TaskStatus::Succeeded);
}

TEST_F(FrameTest, WorkFromAnotherThreadRunsAtTheStartOfTheNextFrame) {
    std::thread([&] { frame.Post([&] { log += "posted"; }); }).join();
    EXPECT_EQ(log, "");
    frame.Run(0.02);
    EXPECT_EQ(log, "posted");
}

}
}
