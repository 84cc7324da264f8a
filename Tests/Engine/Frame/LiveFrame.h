#pragma once

#include <gtest/gtest.h>

#include <thread>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Task.h"

namespace Engine {

// A frame that runs by itself, for tests of what happens on other threads. Game time runs many times faster than real
// time, so that long waits of the game are over at once.
class LiveFrame {
public:
    // Runs until the task is done, and gives its result.
    template <class T>
    T Finish(Task<T> task) {
        EXPECT_TRUE(RunUntil([&] { return task.IsDone(); })) << "still running";
        return task.Take();
    }

    // Runs until `condition` holds. False if it does not for half a minute.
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
