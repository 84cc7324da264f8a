#include <gtest/gtest.h>

#include "Modules/Isometric/Frames/FrameExecuteTask.h"
#include "Modules/Isometric/Frames/PlayModeExecuteDriver.h"

namespace Velmora::Isometric::inline Frames {
namespace {

struct FrameExecuteTest : testing::Test {
    std::shared_ptr<FrameExecuteTask> Start(const std::string& name, int steps) {
        return FrameExecuteTask::Run(
            driver,
            [this, name, steps](float) mutable {
                log += name;
                return --steps > 0;
            },
            [this, name] { log += name + "!"; });
    }

    std::string Next() {
        log.clear();
        frame.Run(0.1);
        return log;
    }

    std::string log;
    int errorCount = 0;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[this](std::exception_ptr) { ++errorCount; }};
    Engine::Frame frame{clock, errors};
    PlayModeExecuteDriver driver{frame};
};

TEST_F(FrameExecuteTest, TasksRunUntilTheyReturnFalseAndTheNewestRunsFirst) {
    Start("a", 1);
    Start("b", 2);
    EXPECT_EQ(Next(), "baa!");
    EXPECT_EQ(Next(), "bb!");
    EXPECT_FALSE(driver.HasWork());
    EXPECT_THROW(FrameExecuteTask::Run(driver, nullptr), std::invalid_argument);
}

TEST_F(FrameExecuteTest, TasksStartedByATaskBeginInTheNextFrame) {
    FrameExecuteTask::Run(
        driver,
        [this](float) {
            Start("b", 1);
            return false;
        },
        [this] { Start("c", 1); });
    EXPECT_EQ(Next(), "");
    EXPECT_EQ(Next(), "cc!bb!");
}

TEST_F(FrameExecuteTest, ACancelledTaskIsNotCalledAgainEvenIfItCancelsItself) {
    const auto other = Start("a", 9);
    std::shared_ptr<FrameExecuteTask> self;
    self = FrameExecuteTask::Run(
        driver,
        [&, kept = std::string("so long that it needs memory of its own")](float) {
            other->Cancel();
            self->Cancel();
            log += kept.substr(0, 2);
            return true;
        },
        [this] { log += "!"; });
    EXPECT_EQ(Next(), "so");
    EXPECT_EQ(Next(), "");
    EXPECT_FALSE(driver.HasWork());
}

TEST_F(FrameExecuteTest, AnErrorEndsOnlyTheTaskThatThrewIt) {
    Start("a", 2);
    FrameExecuteTask::Run(driver, [](float) -> bool { throw std::runtime_error("no"); }, [this] { log += "end "; });
    EXPECT_EQ(Next(), "end a");
    EXPECT_EQ(errorCount, 1);
    EXPECT_EQ(Next(), "aa!");
}

TEST_F(FrameExecuteTest, TasksContinueWhileTheGameIsPaused) {
    float seconds = 0;
    FrameExecuteTask::Run(driver, [&](float by) { return seconds += by, true; });
    frame.SetTimeScale(0);
    Next();
    EXPECT_FLOAT_EQ(seconds, 0.1f);
}

}
}
