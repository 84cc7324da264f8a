#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// A background thread for work that would delay a frame, mainly reading and writing files. It runs jobs one at a time,
// in the order in which they were added. The functions of this class must be called on the main thread.
class Worker {
public:
    explicit Worker(Frame& frame);
    Worker(const Worker&) = delete;
    // Finishes all jobs first, even those for which no task waits any more.
    ~Worker();

    // Runs `work` on the thread and returns its result at the start of a later frame. Cancelling the wait doesn't stop
    // the work, so `work` must own everything it uses.
    template <class Work, class Result = std::invoke_result_t<Work&>>
    Task<Result> Run(Work work, CancellationToken token = {}) {
        auto job = std::make_shared<JobOf<Work, Result>>(std::move(work));
        const TaskSource<Result> done = job->done;
        Add(std::move(job));
        co_return co_await done.Wait(std::move(token));
    }

    // Runs `work` after all jobs that were added before, and blocks until it is finished.
    template <class Work, class Result = std::invoke_result_t<Work&>>
    Result RunNow(Work work) {
        auto job = std::make_shared<JobOf<Work, Result>>(std::move(work));
        Add(job);
        WaitFor(*job);
        return job->Take();
    }

    // Blocks until all jobs are finished, and then resumes the tasks that wait for them.
    void Finish();

private:
    struct Job {
        virtual ~Job() = default;
        virtual void Do() = 0;
        virtual void Deliver() = 0;
        std::exception_ptr error;
        bool isDone = false;
    };

    template <class Work, class Result>
    struct JobOf : Job {
        explicit JobOf(Work toDo) : work(std::move(toDo)) {}
        void Do() override {
            if constexpr (std::is_void_v<Result>) {
                work();
            } else {
                result.emplace(work());
            }
        }
        void Deliver() override {
            if (error) {
                done.SetError(error);
            } else if constexpr (std::is_void_v<Result>) {
                done.SetValue();
            } else {
                done.SetValue(std::move(*result));
            }
        }
        Result Take() {
            if (error) std::rethrow_exception(error);
            if constexpr (!std::is_void_v<Result>) return std::move(*result);
        }

        Work work;
        std::optional<std::conditional_t<std::is_void_v<Result>, char, Result>> result;
        TaskSource<Result> done;
    };

    class Thread;

    void Add(std::shared_ptr<Job> job);
    void WaitFor(const Job& job);

    std::shared_ptr<Thread> m_thread;
};

}
