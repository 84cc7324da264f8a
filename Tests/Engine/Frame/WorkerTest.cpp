#include "Engine/Frame/Worker.h"

#include <gtest/gtest.h>

#include <thread>

namespace Engine {
namespace {

struct WorkerTest : testing::Test {
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr) {}};
    Frame frame{clock, errors};
    std::string log;

    Task<> Log(Worker& worker, std::string word) {
        log += co_await worker.Run([word] { return word; });
        EXPECT_EQ(std::this_thread::get_id(), main);
    }
    std::thread::id main = std::this_thread::get_id();
};

TEST_F(WorkerTest, WorkRunsInOrderAndItsResultArrivesInALaterFrame) {
    Worker worker(frame);
    auto first = Log(worker, "a");
    auto second = Log(worker, "b");
    EXPECT_EQ(worker.RunNow([] { return 3; }), 3);
    EXPECT_EQ(log, "");
    frame.Run(0.02);
    EXPECT_EQ(log, "ab");
}

TEST_F(WorkerTest, FinishResumesAllWaitingTasks) {
    Worker worker(frame);
    const auto twice = [&]() -> Task<> {
        co_await Log(worker, "a");
        co_await Log(worker, "b");
    };
    auto task = twice();
    worker.Finish();
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(log, "ab");
}

TEST_F(WorkerTest, ErrorsAreThrownInTheCaller) {
    Worker worker(frame);
    auto task = worker.Run([] { throw std::runtime_error("no disk"); });
    worker.Finish();
    EXPECT_THROW(task.Take(), std::runtime_error);
    EXPECT_THROW(worker.RunNow([] { throw std::runtime_error("no disk"); }), std::runtime_error);
}

TEST_F(WorkerTest, WorkIsFinishedBeforeTheWorkerIsDestroyed) {
    int done = 0;
    {
        Worker worker(frame);
        for (int i = 0; i < 20; ++i) {
            auto task = worker.Run([&done] {
                std::this_thread::sleep_for(std::chrono::microseconds(100));
                ++done;
            });
        }
    }
    EXPECT_EQ(done, 20);
    frame.Run(0.02);
}

}
}
