#include "Engine/Tasks/AsyncSemaphore.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct AsyncSemaphoreTest : testing::Test {
    AsyncSemaphore gate{1};
    std::string log;

    Task<> Enter(std::string name, TaskSource<> leave, CancellationToken token = {}) {
        const auto turn = co_await gate.Acquire(token);
        log += name + " ";
        co_await leave.Wait();
        log += name + "-leaves ";
    }
};

TEST_F(AsyncSemaphoreTest, WaitingTasksGetTheSlotInTheOrderOfTheirCalls) {
    TaskSource<> leave;
    TaskSource<> stay;
    CancellationSource gaveUp;
    auto first = Enter("first", leave);
    auto second = Enter("second", stay, gaveUp.Token());
    auto third = Enter("third", stay);
    auto fourth = Enter("fourth", stay);
    auto fifth = Enter("fifth", stay);
    gaveUp.Cancel();
    third.End();
    leave.SetValue();
    EXPECT_EQ(log, "first first-leaves fourth ");
    EXPECT_TRUE(gate.ToString().ends_with(": 0/1 (1)")) << gate.ToString();
    EXPECT_FALSE(gate.IsEmpty());
    fourth.End();
    EXPECT_EQ(log, "first first-leaves fourth fifth ");
    stay.SetValue();
    EXPECT_TRUE(gate.IsEmpty());
}

TEST_F(AsyncSemaphoreTest, ACancelledCallTakesNoSlotAndASecondDisposeDoesNothing) {
    CancellationSource gaveUp;
    gaveUp.Cancel();
    EXPECT_EQ(gate.Acquire(gaveUp.Token()).Status(), TaskStatus::Cancelled);
    auto token = gate.Acquire().Take();
    token.Dispose();
    token.Dispose();
    EXPECT_TRUE(gate.IsEmpty());
    EXPECT_THROW(AsyncSemaphore(0), std::out_of_range);
}

}
}
