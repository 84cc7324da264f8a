#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// A thread beside the main one, for work that would hold up a frame: files above all. It does one thing after the other,
// in the order in which they were asked for. Everything here is called on the main thread.
class Worker {
public:
    explicit Worker(Frame& frame);
    Worker(const Worker&) = delete;
    // Finishes what it was asked to do, even if nobody waits for it any more.
    ~Worker();

    // Does `work` on the thread and gives its result at the start of a later frame. Whoever stops waiting, also by
    // `token`, does not stop the work, which therefore must own what it uses.
    template <class Work, class Result = std::invoke_result_t<Work&>>
    Task<Result> Run(Work work, CancellationToken token = {}) {
        auto job = std::make_shared<JobOf<Work, Result>>(std::move(work));
        const TaskSource<Result> done = job->done;
        Add(std::move(job));
        co_return co_await done.Wait(std::move(token));
    }

    // Does `work` after all that was asked for before, and waits for it.
    template <class Work, class Result = std::invoke_result_t<Work&>>
    Result RunNow(Work work) {
        auto job = std::make_shared<JobOf<Work, Result>>(std::move(work));
        Add(job);
        WaitFor(*job);
        return job->Take();
    }

    // Waits until everything is done, and lets those go on who waited for it, without any frame passing. For the moments
    // after which there may be no more frames.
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
