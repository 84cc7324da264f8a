#include "Engine/Tasks/AsyncDebounceQueue.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct AsyncDebounceQueueTest : testing::Test {
    std::string log;
    ManualClock clock;
    ErrorReporter errors{[this](std::exception_ptr) { log += "error "; }};
    Frame frame{clock, errors};
    TaskSource<> written;
    std::optional<AsyncDebounceQueue> saves{std::in_place, frame, [this] { return Save(); }, 0.1};

    Task<> Save() {
        log += "save ";
        co_await written.Wait();
        log += "saved ";
    }
    void FinishSave() { std::exchange(written, TaskSource<>()).SetValue(); }
};

TEST_F(AsyncDebounceQueueTest, RequestsDuringTheDelayShareOneRunAndRequestsDuringTheRunShareTheNext) {
    auto first = saves->DoTaskAsync();
    frame.Run(0.09);
    auto second = saves->DoTaskAsync();
    EXPECT_EQ(log, "");
    frame.Run(0.02);
    EXPECT_EQ(log, "save ");
    auto third = saves->DoTaskAsync();
    auto fourth = saves->DoTaskAsync();
    FinishSave();
    EXPECT_TRUE(first.IsDone() && second.IsDone());
    frame.Run(0.09);
    EXPECT_EQ(log, "save saved ");
    frame.Run(0.02);
    EXPECT_FALSE(third.IsDone());
    FinishSave();
    EXPECT_TRUE(third.IsDone() && fourth.IsDone());
    EXPECT_TRUE(saves->IsIdle());
    EXPECT_EQ(log, "save saved save saved ");
}

TEST_F(AsyncDebounceQueueTest, TheErrorOfARunReachesWaitingCallersAndIsReportedForTheOthers) {
    auto waits = saves->DoTaskAsync();
    saves->DoTask();
    frame.Run(0.1);
    written.SetError(std::make_exception_ptr(std::runtime_error("disk full")));
    EXPECT_EQ(waits.Status(), TaskStatus::Failed);
    EXPECT_EQ(log, "save error ");
    written = TaskSource<>();
    saves->DoTask();
    frame.Run(0.1);
    EXPECT_EQ(log, "save error save ");
}

TEST_F(AsyncDebounceQueueTest, CancellingTheRequestsDropsTheNextRunButNotTheCurrentOne) {
    auto first = saves->DoTaskAsync();
    saves->CancelAllPending();
    EXPECT_EQ(first.Status(), TaskStatus::Cancelled);
    frame.Run(1);
    EXPECT_EQ(log, "");

    auto second = saves->DoTaskAsync();
    frame.Run(0.1);
    auto third = saves->DoTaskAsync();
    saves->CancelAllPending();
    EXPECT_EQ(second.Status(), TaskStatus::Cancelled);
    EXPECT_EQ(third.Status(), TaskStatus::Cancelled);
    FinishSave();
    frame.Run(1);
    EXPECT_EQ(log, "save saved ");
    EXPECT_TRUE(saves->IsIdle());
}

TEST_F(AsyncDebounceQueueTest, ATaskThatWaitedForTheQueueMayDestroyIt) {
    const auto waits = [&]() -> Task<> {
        co_await saves->DoTaskAsync();
        saves.reset();
        log += "gone";
    };
    auto task = waits();
    frame.Run(0.1);
    saves->DoTask();
    FinishSave();
    frame.Run(1);
    EXPECT_EQ(log, "save saved gone");
}

}
}
