#include "Engine/Tasks/Task.h"

#include <gtest/gtest.h>

#include "Engine/Tasks/Channel.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Engine/Tasks/Together.h"

namespace Engine {
namespace {

struct Log {
    std::string text;
    void Add(const std::string& word) { text += text.empty() ? word : " " + word; }
};

struct LogsItsEnd {
    Log& log;
    std::string word;
    ~LogsItsEnd() { log.Add(word); }
};

struct TaskTest : testing::Test {
    Log log;
    std::vector<std::string> reported;
    ErrorReporter errors{[this](const std::exception_ptr& error) { reported.emplace_back(MessageOf(error)); }};

    Task<> WaitAndLog(TaskSource<> source, std::string word, CancellationToken token = {}) {
        try {
            co_await source.Wait(token);
            log.Add(word);
        } catch (const Cancelled&) {
            log.Add(word + "-cancelled");
            throw;
        }
    }
};

TEST_F(TaskTest, ATaskRunsToItsFirstWaitBeforeTheCallerContinues) {
    TaskSource<> source;
    const auto work = [&]() -> Task<int> {
        log.Add("started");
        co_await source.Wait();
        log.Add("resumed");
        co_return 7;
    };
    auto task = work();
    log.Add("caller");
    source.SetValue();
    log.Add("after");
    EXPECT_EQ(log.text, "started caller resumed after");
    EXPECT_EQ(task.Take(), 7);
}

TEST_F(TaskTest, WaitingTasksResumeInOrderBeforeSetValueReturns) {
    TaskSource<> source;
    auto first = WaitAndLog(source, "first");
    auto second = WaitAndLog(source, "second");
    auto third = WaitAndLog(source, "third");
    second.End();
    EXPECT_TRUE(source.SetValue());
    log.Add("completed");
    EXPECT_FALSE(source.SetValue());
    EXPECT_FALSE(source.Cancel());
    EXPECT_EQ(log.text, "first third completed");
}

TEST_F(TaskTest, EndingATaskDestroysItsLocalsAndThoseOfTheTaskThatItAwaits) {
    TaskSource<> source;
    const auto inner = [&]() -> Task<> {
        LogsItsEnd end{log, "inner"};
        co_await source.Wait();
        log.Add("never");
    };
    const auto outer = [&]() -> Task<> {
        LogsItsEnd end{log, "outer"};
        co_await inner();
        log.Add("never");
    };
    auto task = outer();
    task.End();
    EXPECT_EQ(log.text, "inner outer");
    source.SetValue();
    EXPECT_EQ(log.text, "inner outer");
}

TEST_F(TaskTest, ATaskThatDestroysItsOwnerContinuesToItsNextWait) {
    TaskSource<> go;
    TaskSource<> later;
    auto scope = std::make_unique<TaskScope>(errors);
    const auto inner = [&](int) -> Task<> {
        LogsItsEnd end{log, "inner-ended"};
        co_await go.Wait();
        scope.reset();
        log.Add("still-here");
        co_await later.Wait();
        log.Add("never");
    };
    scope->Run([&]() -> Task<> {
        LogsItsEnd end{log, "outer-ended"};
        co_await inner(1);
        log.Add("never");
    });
    go.SetValue();
    EXPECT_EQ(log.text, "still-here inner-ended outer-ended");
    later.SetValue();
    EXPECT_EQ(log.text, "still-here inner-ended outer-ended");
}

TEST_F(TaskTest, ATaskThatDestroysItsOwnerEndsEvenIfAnotherTaskOfTheOwnerWaitsForIt) {
    TaskSource<> go;
    TaskSource<> later;
    struct Owner {
        Task<> work;
        Task<> waiting;
    };
    auto owner = std::make_unique<Owner>();
    const auto work = [&]() -> Task<> {
        LogsItsEnd end{log, "work-ended"};
        co_await go.Wait();
        owner.reset();
        co_await later.Wait();
        log.Add("never");
    };
    const auto wait = [](Task<>& awaited) -> Task<> { co_await awaited.Settled(); };
    owner->work = work();
    owner->waiting = wait(owner->work);
    go.SetValue();
    EXPECT_EQ(log.text, "work-ended");
    later.SetValue();
    EXPECT_EQ(log.text, "work-ended");
}

TEST_F(TaskTest, CancellingAWaitDoesNotCancelTheSource) {
    TaskSource<> source;
    CancellationSource mine;
    auto leaves = WaitAndLog(source, "leaves", mine.Token());
    auto stays = WaitAndLog(source, "stays");
    mine.Cancel();
    EXPECT_EQ(leaves.Status(), TaskStatus::Cancelled);
    source.SetValue();
    EXPECT_EQ(log.text, "leaves-cancelled stays");
    auto late = WaitAndLog(source, "late", mine.Token());
    EXPECT_EQ(late.Status(), TaskStatus::Cancelled);
}

TEST_F(TaskTest, DestroyingASourceWithoutAResultCancelsItsWaits) {
    auto source = std::make_unique<TaskSource<>>();
    auto task = WaitAndLog(*source, "wait");
    source.reset();
    EXPECT_EQ(log.text, "");  // the task still has a copy of the source
    task.End();

    TaskSource<> held;
    const auto wait = [](auto result) -> Task<> { co_await std::move(result); };
    auto waiting = wait(held.Wait());
    held = TaskSource<>();
    EXPECT_EQ(waiting.Status(), TaskStatus::Cancelled);
}

TEST_F(TaskTest, ALinkedSourceIsCancelledWithAnyOfItsParents) {
    CancellationSource parent;
    CancellationSource other;
    auto linked = CancellationSource::Linked({parent.Token(), other.Token()});
    auto callback = linked.Token().OnCancel([&] { log.Add("cancelled"); });
    auto released = linked.Token().OnCancel([&] { log.Add("never"); });
    released.Release();
    other.Cancel();
    parent.Cancel();
    EXPECT_EQ(log.text, "cancelled");
    EXPECT_TRUE(linked.IsCancelled());
}

TEST_F(TaskTest, AllOfWaitsForEveryTaskAndThenThrowsTheFirstError) {
    TaskSource<int> a;
    TaskSource<int> b;
    const auto wait = [](TaskSource<int> source) -> Task<int> { co_return co_await source.Wait(); };
    const auto both = [&]() {
        std::vector<Task<int>> tasks;
        tasks.push_back(wait(a));
        tasks.push_back(wait(b));
        return AllOf(std::move(tasks));
    };
    auto task = both();
    b.SetError(std::make_exception_ptr(std::runtime_error("b failed")));
    EXPECT_FALSE(task.IsDone());
    a.SetValue(1);
    ASSERT_TRUE(task.IsDone());
    EXPECT_THROW(task.Take(), std::runtime_error);

    b = TaskSource<int>();
    b.SetValue(2);
    EXPECT_EQ(both().Take(), (std::vector{1, 2}));
}

TEST_F(TaskTest, FirstOfReturnsTheIndexOfTheFirstFinishedTaskAndLeavesTheOthersRunning) {
    TaskSource<> a;
    TaskSource<> b;
    auto first = WaitAndLog(a, "a");
    auto second = WaitAndLog(b, "b");
    const auto race = [&]() -> Task<size_t> { co_return co_await FirstOf(first, second); };
    auto winner = race();
    b.SetValue();
    EXPECT_EQ(winner.Take(), 1u);
    a.SetValue();
    EXPECT_EQ(log.text, "b a");
}

TEST_F(TaskTest, AChannelResumesItsReaderBeforeWriteReturns) {
    Channel<int> channel;
    const auto read = [&]() -> Task<> {
        while (const auto value = co_await channel.Read()) log.Add(std::to_string(*value));
        log.Add("closed");
    };
    auto reader = read();
    channel.Write(1);
    log.Add("written");
    channel.Write(2);
    channel.Close();
    EXPECT_EQ(log.text, "1 written 2 closed");
}

TEST_F(TaskTest, CallersWithTheSameKeyShareARunningTask) {
    std::optional<SharedTasks<std::string, int>> shared(std::in_place, errors);
    TaskSource<int> answer;
    int starts = 0;
    const auto start = [&]() -> Task<int> {
        ++starts;
        co_return co_await answer.Wait();
    };
    CancellationSource impatient;
    auto first = shared->StartOrJoin("key", start, impatient.Token());
    auto second = shared->StartOrJoin("key", start);
    impatient.Cancel();
    EXPECT_EQ(first.Status(), TaskStatus::Cancelled);
    answer.SetValue(5);
    EXPECT_EQ(second.Take(), 5);
    EXPECT_EQ(starts, 1);
    EXPECT_FALSE(shared->IsRunning("key"));
    auto third = shared->StartOrJoin("key", start);
    EXPECT_EQ(starts, 2);
    EXPECT_EQ(third.Take(), 5);

    answer = TaskSource<int>();
    auto last = shared->StartOrJoin("key", start);
    shared.reset();
    EXPECT_EQ(last.Status(), TaskStatus::Cancelled);
}

TEST_F(TaskTest, AWaitMayOutliveTheTaskThatItWaitsFor) {
    TaskSource<> never;
    auto work = WaitAndLog(never, "work");
    auto waiting = [](Task<>& awaited) -> Task<> { co_await awaited.Settled(); }(work);
    work = {};
    EXPECT_EQ(waiting.Status(), TaskStatus::Running);
    waiting = {};
    EXPECT_EQ(log.text, "");
}

TEST_F(TaskTest, AScopeReportsErrorsAndRemovesFinishedTasks) {
    TaskSource<> source;
    TaskScope scope(errors);
    scope.Run([&]() -> Task<> {
        co_await source.Wait();
        throw std::runtime_error("late");
    });
    scope.Run([&]() -> Task<> {
        throw std::runtime_error("early");
        co_return;
    });
    scope.Run([&]() -> Task<> {
        throw Cancelled{};
        co_return;
    });
    EXPECT_FALSE(scope.IsIdle());
    source.SetValue();
    EXPECT_TRUE(scope.IsIdle());
    EXPECT_EQ(reported, (std::vector<std::string>{"early", "late"}));
}

}
}
