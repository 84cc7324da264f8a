/*
 * Runs controllers whose behaviour is a lambda: the context string of a Scripted is the key of its
 * flow in `flows`, and the flow receives the controller so that it can start children. Start hands
 * the root to the ControllerRunner, and Run lets time pass. The tests then compare the order of
 * the OnStop calls in `log`, the states in the diagnostics tree, and the errors that were reported
 * instead of thrown. The rule behind most of them is that a controller ends after its children
 * have stopped.
 */
#include "Modules/Controllers/ControllerBase.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Controllers {
namespace {

using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;

struct ControllersTest : FrameworkTest {
    std::string log;
    Engine::CancellationSource cancellation;
    ControllerDiagnostics diagnostics;

    struct Scripted : ControllerBase<std::string, int> {
        using Flow = std::function<Task<int>(Scripted&, CancellationToken)>;
        ControllersTest& test;
        std::string name;

        explicit Scripted(ControllersTest& owner) : test(owner) {}
        Task<int> AsyncFlow(std::string context, CancellationToken flowToken) override {
            // Kept for OnStop, which gets no context. The name must be a key of `flows`: for an
            // unknown one, operator[] adds an empty function, and calling that throws
            // std::bad_function_call.
            name = context;
            return test.flows[name](*this, flowToken);
        }
        void OnStop() override {
            // Logged before the throw, so the order of the stops can be checked even when stopping
            // fails.
            test.log += name + "-stopped ";
            if (test.failsToStop) throw std::runtime_error("stop");
        }
        using ControllerBase::RunInBackground;
        using ControllerBase::StartAndWaitResult;
    };
    using Blueprint = ControllerBlueprint<Scripted>;
    std::map<std::string, Scripted::Flow> flows;
    bool failsToStop = false;

    ControllersTest() {
        container.Transient<Scripted>([this](Container&) { return std::make_unique<Scripted>(*this); });
        container.Get<ControllerRunner>().SetDiagnostics(&diagnostics);
        // No test runs for 1000 seconds, so this flow ends when it is cancelled or its task is
        // ended, and its result 1 is not reached.
        flows["waits"] = [this](Scripted&, CancellationToken token) -> Task<int> {
            co_await frame.Seconds(1000, token);
            co_return 1;
        };
        flows["fails"] = [this](Scripted&, CancellationToken token) -> Task<int> {
            co_await frame.Seconds(1, token);
            throw std::runtime_error("child");
        };
        // Waits without the token, so a cancellation cannot shorten the 2 seconds and a parent has
        // to wait for them.
        flows["fails late"] = [this](Scripted&, CancellationToken) -> Task<int> {
            co_await frame.Seconds(2);
            throw std::runtime_error("late");
        };
    }
    Task<int> Start(std::string name) {
        return container.Get<ControllerRunner>().RunAsync(container, Blueprint(name), cancellation.Token());
    }
    static std::string ErrorOf(const Task<int>& task) { return Logging::LoggedError(task.Error()).Text(); }
    // The ControllerStatus of each run as a number: 0 is running, 1 exiting, 2 stopped and 3 failed. The children of a
    // run follow in parentheses, such as "1(00)".
    std::string Tree() const {
        std::string text;
        // A lambda cannot name itself, so it receives itself as `self`. The recursive call also
        // needs the explicit return type, which could not be deduced at that point.
        const auto add = [&](const auto& self, const auto& nodes) -> void {
            for (const auto& node : nodes) {
                text += std::to_string(int(node->status)) + (node->children.empty() ? "" : "(");
                self(self, node->children);
                if (!node->children.empty()) text += ")";
            }
        };
        add(add, diagnostics.Roots());
        return text;
    }
};

TEST_F(ControllersTest, AControllerStopsItsChildrenBeforeItEnds) {
    flows["parent"] = [](Scripted& self, CancellationToken token) -> Task<int> {
        self.RunInBackground(self.StartAndWaitResult(Blueprint("waits"), token));
        // Nobody awaits this task, and it is destroyed when the flow returns. The child runs on
        // all the same, as "1(00)" shows, until the parent stops it.
        const auto dropped = self.StartAndWaitResult(Blueprint("waits"), token);
        co_return 7;
    };
    auto run = Start("parent");
    EXPECT_EQ(Tree(), "1(00)");
    EXPECT_EQ(log, "");
    Run(0.1);
    EXPECT_EQ(log, "waits-stopped waits-stopped parent-stopped ");
    EXPECT_EQ(run.Take(), 7);
    EXPECT_EQ(Tree(), "2(22)");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ControllersTest, EndingTheTaskOfAControllerAlsoStopsItsChildren) {
    flows["parent"] = [](Scripted& self, CancellationToken token) -> Task<int> {
        self.RunInBackground(self.StartAndWaitResult(Blueprint("waits"), token));
        co_return co_await self.StartAndWaitResult(Blueprint("waits"), token);
    };
    // End works at once: both children and the parent have stopped although no time passes before
    // the checks.
    Start("parent").End();
    EXPECT_EQ(log, "waits-stopped waits-stopped parent-stopped ");
    EXPECT_EQ(Tree(), "2(22)");
}

TEST_F(ControllersTest, ACancelledChildGivesTheDefaultResult) {
    flows["parent"] = [](Scripted& self, CancellationToken token) -> Task<int> {
        // co_await binds before +, so the default result 0 of the cancelled child gives 0 + 1 = 1.
        // The child's own result would have given 2.
        co_return co_await self.StartAndWaitResult(Blueprint("waits"), token) + 1;
    };
    auto run = Start("parent");
    cancellation.Cancel();
    Run(0.1);
    EXPECT_EQ(run.Take(), 1);
    EXPECT_EQ(log, "waits-stopped parent-stopped ");
    EXPECT_EQ(Tree(), "2(2)");
}

TEST_F(ControllersTest, ABackgroundChildThatFailsEndsItsParentAndSiblings) {
    flows["parent"] = [](Scripted& self, CancellationToken token) -> Task<int> {
        self.RunInBackground(self.StartAndWaitResult(Blueprint("fails"), token));
        self.RunInBackground(self.StartAndWaitResult(Blueprint("fails late"), token));
        co_return co_await self.StartAndWaitResult(Blueprint("waits"), token);
    };
    auto run = Start("parent");
    Run(1.5);
    // "fails" has thrown after 1 second, but the parent still waits for "fails late", which
    // ignores its token until 2 seconds have passed.
    EXPECT_FALSE(run.IsDone());
    Run(1);
    EXPECT_EQ(ErrorOf(run), "child");
    EXPECT_EQ(log, "fails-stopped waits-stopped fails late-stopped parent-stopped ");
    // The parent and both failing children are 3, and the cancelled "waits" is 2. The error "late"
    // is neither thrown nor reported, because "child" came first.
    EXPECT_EQ(Tree(), "3(332)");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ControllersTest, TheErrorOfTheFlowIsThrownAndAllOthersAreReported) {
    flows["parent"] = [this](Scripted& self, CancellationToken token) -> Task<int> {
        try {
            co_await self.StartAndWaitResult(Blueprint("fails"), token);
        } catch (const std::runtime_error&) {
            // The first child has already stopped when its error arrives here, so its OnStop does
            // not throw. The flag affects the controllers that stop from now on.
            failsToStop = true;
        }
        // The parent throws while this child is still in its wait of 1 second, so "child" does not
        // appear among the errors.
        self.RunInBackground(self.StartAndWaitResult(Blueprint("fails"), token));
        throw std::runtime_error("flow");
    };
    auto run = Start("parent");
    Run(3);
    EXPECT_EQ(ErrorOf(run), "flow");
    // OnStop of the second child and OnStop of the parent have thrown these errors.
    EXPECT_EQ(errors, (std::vector<std::string>{"stop", "stop"}));
}

TEST_F(ControllersTest, AControllerCanHaveServicesOfItsOwn) {
    struct Installer {
        void Install(Container& scope) {
            scope.Single<std::string>([](Container&) { return std::make_unique<std::string>("own"); });
        }
    };
    struct Scoped : ControllerBase<EmptyContext, std::string> {
        // The container passed here must be that of the scope, since the Installer registers the
        // string there. Without a scope, the start fails with a logic_error, as checked at the
        // end.
        explicit Scoped(Container& container) : text(container.Get<std::string>()) {}
        std::string& text;
        Task<std::string> AsyncFlow(EmptyContext, CancellationToken) override { co_return text; }
    };
    container.Transient<Scoped>([](Container& c) { return std::make_unique<Scoped>(c); });
    const auto blueprint = ControllerBlueprint<Scoped>().InScope<Installer>();
    EXPECT_EQ(container.Get<ControllerRunner>().RunAsync(container, blueprint, {}).Take(), "own");
    EXPECT_EQ(diagnostics.Roots()[0]->scopeName, "Installer");
    // A blueprint takes one scope, and a second InScope is refused.
    EXPECT_THROW(blueprint.InScope<Installer>(), std::logic_error);
    EXPECT_THROW(container.Get<ControllerRunner>().RunAsync(container, ControllerBlueprint<Scoped>(), {}).Take(),
                 std::logic_error);
}

TEST_F(ControllersTest, ControllerRunsCanBeRemovedFromTheDiagnostics) {
    flows["parent"] = [](Scripted& self, CancellationToken token) -> Task<int> {
        co_return co_await self.StartAndWaitResult(Blueprint("waits"), token);
    };
    const auto run = Start("parent");
    const int version = diagnostics.Version();
    const auto child = diagnostics.Roots()[0]->children[0];
    // `child` is a copy, so it can still be passed after the first Remove has taken the entry out
    // of the tree. The second Remove must change nothing, not even the version.
    diagnostics.Remove(child);
    diagnostics.Remove(child);
    EXPECT_EQ(diagnostics.Version(), version + 1);
    EXPECT_EQ(Tree(), "0");
    diagnostics.Clear();
    // The run is still active after Clear and must be able to end although the diagnostics no
    // longer list it.
    cancellation.Cancel();
    Run(0.1);
    EXPECT_TRUE(run.IsDone());
}

}
}
