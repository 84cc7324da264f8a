#pragma once

#include <gtest/gtest.h>

#include <thread>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Task.h"

namespace Engine {

// Runs frames while other threads work, for tests that need these threads. Game time runs many times faster than real
// time, so that long waits in the game are over quickly.
class LiveFrame {
public:
    template <class T>
    T Finish(Task<T> task) {
        EXPECT_TRUE(RunUntil([&] { return task.IsDone(); })) << "still running";
        return task.Take();
    }

    // Returns false after 30 seconds of real time.
    template <class Condition>
    bool RunUntil(Condition condition) {
        const double end = clock.Seconds() + 30;
        while (!condition()) {
            if (clock.Seconds() > end) return false;
            frame.Run(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

    SystemClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
};

}
