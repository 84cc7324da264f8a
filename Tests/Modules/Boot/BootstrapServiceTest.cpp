/*
 * Boots a service with step a before the boot steps, b and c as boot steps and d after them, and
 * compares the string of steps that ran with the expected one. Tests script a step by replacing
 * its `work`, call Boot, and let time pass with Run where a step waits or is retried. The last two
 * tests leave the service out and give b and c to ParallelProcessorStep and
 * BackgroundProcessorStep directly.
 */
#include "Modules/Boot/BootstrapService.h"

#include "Modules/Boot/BackgroundProcessorStep.h"
#include "Modules/Boot/ParallelProcessorStep.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Boot {
namespace {

using Engine::CancellationToken;
using Engine::Task;

constexpr auto None = InitializeResult::None;
constexpr auto Success = InitializeResult::Success;
constexpr auto Canceled = InitializeResult::Canceled;
constexpr auto InternalError = InitializeResult::InternalError;
constexpr auto CriticalError = InitializeResult::CriticalError;

struct BootstrapServiceTest : FrameworkTest {
    using Work = std::function<Task<InitializeResult>()>;

    // The steps that have begun, such as "abbc" if step b ran twice. A step that uses `Waits` adds "!" when it ends.
    std::string runs;

    template <class Contract>
    struct Step : Contract {
        std::string& runs;
        std::string name;
        Work work;

        Step(std::string& log, std::string stepName, Work stepWork)
            : runs(log), name(std::move(stepName)), work(std::move(stepWork)) {}
        std::string_view StepName() const override { return name; }
        // Not a coroutine, so the name is logged in the call itself, before anything is awaited.
        // The token is ignored, so a cancelled start has to stop between steps.
        Task<InitializeResult> InitializeAsync(CancellationToken) override {
            runs += name;
            return work();
        }
    };
    struct BootStep : Step<IBootStep> {
        using Step::Step;
        bool isAvailableRetry = false;
        bool isSkippable = false;
        bool IsAvailableRetry() const override { return isAvailableRetry; }
        bool IsSkippable() const override { return isSkippable; }
    };

    static Work Gives(InitializeResult result) {
        return [result]() -> Task<InitializeResult> { co_return result; };
    }
    static Task<InitializeResult> Fails() {
        throw std::runtime_error("no disk");
        // Never reached, but co_return makes this function a coroutine, so the exception ends up
        // in the task and is not thrown out of the call.
        co_return Success;
    }
    Work Waits(double seconds) {
        // After the wait, the coroutine still uses the captures of this lambda, which lives in the
        // `work` of the step. Do not replace `work` while the wait is running.
        return [this, seconds]() -> Task<InitializeResult> {
            co_await frame.Seconds(seconds);
            runs += "!";
            co_return Success;
        };
    }

    Step<IPreBootStep> before{runs, "a", Gives(Success)};
    BootStep first{runs, "b", Gives(Success)};
    BootStep second{runs, "c", Gives(Success)};
    Step<IPostBootStep> after{runs, "d", Gives(Success)};
    Engine::CancellationSource cancellation;

    Task<InitializeResult> Boot() {
        runs.clear();
        // This destroys the service of the previous boot, which must therefore have ended. The
        // token stays the same, so once it is cancelled, a further boot in the same test would
        // begin cancelled.
        m_service.emplace(std::vector<IPreBootStep*>{&before}, std::vector<IBootStep*>{&first, &second},
                          std::vector<IPostBootStep*>{&after}, BootstrapSettings(), frame, logger);
        return m_service->InitializeAsync(cancellation.Token());
    }

private:
    std::optional<BootstrapService> m_service;
};

TEST_F(BootstrapServiceTest, AFailedStepIsRetriedOrSkippedOrEndsTheStart) {
    // "abbbcd" means three runs of b, the first and two retries, before it is skipped. None is
    // neither retried nor skipped, though both are allowed, and comes out as InternalError.
    // Canceled and CriticalError also keep d from running.
    const struct {
        InitializeResult result;
        bool isAvailableRetry;
        bool isSkippable;
        std::string runs;
        InitializeResult outcome;
    } cases[] = {
        {Success, true, true, "abcd", Success},
        {InternalError, false, true, "abcd", Success},
        {InternalError, true, true, "abbbcd", Success},
        // In these two cases, step b ends the boot steps, so c does not run. The post-boot step d still runs.
        {InternalError, true, false, "abbbd", InternalError},
        {None, true, true, "abd", InternalError},
        {Canceled, true, true, "ab", Canceled},
        {CriticalError, true, true, "ab", CriticalError},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.runs);
        first.work = Gives(test.result);
        first.isAvailableRetry = test.isAvailableRetry;
        first.isSkippable = test.isSkippable;
        auto boot = Boot();
        Run(1);
        EXPECT_EQ(boot.Take(), test.outcome);
        EXPECT_EQ(runs, test.runs);
    }
    EXPECT_TRUE(logger.Has("Error: [BootstrapService] Boot initializing ended with step b. Not defined result"));
}

TEST_F(BootstrapServiceTest, AnExceptionInAnyStepEndsTheStart) {
    before.work = Fails;
    EXPECT_EQ(Boot().Take(), CriticalError);
    EXPECT_EQ(runs, "a");
    EXPECT_TRUE(logger.Has("Error: [BootstrapService] Boot step a completed with critical error no disk"));
    // An InternalError that a pre-boot step returns does not end the start, unlike the exception
    // above, so the boot gets as far as c.
    before.work = Gives(InternalError);
    second.work = Fails;
    EXPECT_EQ(Boot().Take(), CriticalError);
    EXPECT_EQ(runs, "abc");
    second.work = Gives(Success);
    after.work = Fails;
    EXPECT_EQ(Boot().Take(), CriticalError);
    EXPECT_EQ(runs, "abcd");
}

TEST_F(BootstrapServiceTest, ACancelledStartRunsNoFurtherStep) {
    first.work = Waits(1);
    auto boot = Boot();
    cancellation.Cancel();
    Run(2);
    EXPECT_EQ(boot.Take(), Canceled);
    // b finishes its wait because it does not watch the token. The cancellation takes effect at c,
    // which the log names but which does not run.
    EXPECT_EQ(runs, "ab!");
    EXPECT_TRUE(logger.Has("Boot initializing ended with step c"));
}

TEST_F(BootstrapServiceTest, ParallelStepsAreAwaitedTogetherUntilOneThrows) {
    ParallelProcessorStep parallel({&first, &second}, logger, reporter);
    first.work = Waits(1);
    second.work = Waits(2);
    auto both = parallel.InitializeAsync({});
    EXPECT_EQ(runs, "bc");
    Run(1.5);
    EXPECT_FALSE(both.IsDone());
    Run(1);
    EXPECT_EQ(both.Take(), Success);

    second.work = Fails;
    // c throws at once, so the result is there while b is still waiting. b is not stopped: Run(2)
    // lets it add its "!".
    EXPECT_EQ(parallel.InitializeAsync({}).Take(), InternalError);
    Run(2);
    EXPECT_EQ(runs, "bc!!bc!");
    EXPECT_EQ(errors, std::vector<std::string>{"no disk"});
    EXPECT_EQ(ParallelProcessorStep({}, logger, reporter).InitializeAsync({}).Take(), Success);
}

TEST_F(BootstrapServiceTest, TheStartWaitsAtMostFiveSecondsForStepsInTheBackground) {
    BackgroundLoadingProvider loading;
    BackgroundProcessorStep background(loading, {&first, &second}, frame, logger);
    auto quick = background.InitializeAsync({});
    EXPECT_EQ(quick.Take(), Success);
    EXPECT_FALSE(loading.IsBackgroundLoading());

    first.work = Waits(4);
    second.work = Waits(4);
    runs.clear();
    // The steps run one after another, b from 0 to 4 seconds and c from 4 to 8. The limit of 5
    // seconds falls into c, so the start has gone on at 5.5 while c is still loading, and c has
    // ended by 8.5.
    auto slow = background.InitializeAsync({});
    Run(4.5);
    EXPECT_FALSE(slow.IsDone());
    Run(1);
    EXPECT_EQ(slow.Take(), Success);
    EXPECT_TRUE(loading.IsBackgroundLoading());
    EXPECT_EQ(runs, "b!c");
    Run(3);
    EXPECT_EQ(runs, "b!c!");

    first.work = Fails;
    EXPECT_EQ(background.InitializeAsync({}).Take(), InternalError);
    EXPECT_EQ(errors, std::vector<std::string>{"no disk"});
}

}
}
