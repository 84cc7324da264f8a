#include "Modules/States/StatesService.h"

#include "Engine/Events/DisposableAction.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::States {
namespace {

using Engine::CancellationToken;
using Engine::Task;
using Memory::MemoryContext;

// Logs each step of a state or hook by its name, such as "1.enter", and runs the test's function for that step.
struct Script {
    std::string log;
    std::map<std::string, std::function<Task<>()>> moments;

    Task<> Do(std::string moment) {
        log += moment + " ";
        if (const auto found = moments.find(moment); found != moments.end()) co_await found->second();
    }
};

template <int Number>
struct NumberedState : IState {
    Script& script;
    std::string name = std::to_string(Number);

    explicit NumberedState(Script& all) : script(all) {}
    ~NumberedState() override { script.log += name + ".gone "; }
    Task<> EnterAsync(MemoryContext memory, CancellationToken) override {
        memory.AttachDependency(
            std::make_shared<Engine::DisposableAction>([&log = script.log, n = name] { log += n + ".freed "; }));
        return script.Do(name + ".enter");
    }
    Task<> ProcessAsync(CancellationToken) override {
        const Engine::DisposableAction ended([this] { script.log += name + ".ended "; });
        co_await script.Do(name + ".process");
    }
    Task<> ExitAsync(CancellationToken) override { return script.Do(name + ".exit"); }
};
using First = NumberedState<1>;
using Second = NumberedState<2>;

struct Hook : StateHook {
    Script& script;
    explicit Hook(Script& all) : script(all) {}
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {Engine::KeyOf<First>(), Engine::KeyOf<Second>()}; }
    Task<> BeforeEnterAsync(MemoryContext, CancellationToken) override { return script.Do("<enter"); }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override { return script.Do("enter>"); }
    Task<> BeforeProcessAsync(CancellationToken) override { return script.Do("<process"); }
    Task<> BeforeExitAsync(CancellationToken) override { return script.Do("<exit"); }
    Task<> AfterExitAsync(CancellationToken) override { return script.Do("exit>"); }
};

struct Override : IOverrideState {
    Script& script;
    explicit Override(Script& all) : script(all) {}
    Engine::TypeKey StateType() const override { return Engine::KeyOf<Second>(); }
    Task<> EnterAsync(MemoryContext, CancellationToken) override { return script.Do("other.enter"); }
    Task<> ProcessAsync(CancellationToken) override { return script.Do("other.process"); }
    Task<> ExitAsync(CancellationToken) override { return script.Do("other.exit"); }
};

struct StatesServiceTest : FrameworkTest {
    Script script;
    std::string& log = script.log;

    StatesServiceTest() {
        container.Transient<First>([this](Engine::Container&) { return std::make_unique<First>(script); });
        container.Transient<Second>([this](Engine::Container&) { return std::make_unique<Second>(script); });
        container.Single<Hook>([this](Engine::Container&) { return std::make_unique<Hook>(script); }).As<StateHook>();
    }
    IStatesService& States() { return container.Get<IStatesService>(); }
    auto WaitForever() {
        return [this]() -> Task<> { co_await frame.Seconds(1e9); };
    }
};

TEST_F(StatesServiceTest, AStateAndItsTasksEndBeforeTheNextStateIsEntered) {
    script.moments["1.process"] = WaitForever();
    EXPECT_TRUE(States().EnterAsync<First>().IsDone());
    EXPECT_EQ(log, "<enter 1.enter enter> <process 1.process ");
    log.clear();
    EXPECT_TRUE(States().EnterAsync<Second>().IsDone());
    EXPECT_EQ(log, "<exit 1.exit exit> 1.ended 1.gone <enter 2.enter enter> <process 2.process 2.ended ");
    log.clear();
    Run(6);
    EXPECT_EQ(log, "1.freed ");
}

TEST_F(StatesServiceTest, AStateCanRequestTheNextStateWhileProcessing) {
    const auto leave = [this]() -> Task<> {
        co_await States().EnterAsync<Second>();
        log += "(still there) ";
    };
    script.moments["1.process"] = leave;
    EXPECT_TRUE(States().EnterAsync<First>().IsDone());
    EXPECT_TRUE(log.ends_with("2.enter enter> <process 2.process 2.ended (still there) 1.ended 1.gone ")) << log;

    script.moments["1.process"] = [this, leave]() -> Task<> {
        co_await frame.Seconds(1);
        co_await leave();
    };
    script.moments["2.enter"] = [this]() -> Task<> { co_await frame.Seconds(1); };
    EXPECT_TRUE(States().EnterAsync<First>().IsDone());
    log.clear();
    Run(3);
    // `1.process` requests the change, so it is still running after `1.exit`. It ends at its next wait, which is in
    // `2.enter`. Only then is state 1 destroyed.
    EXPECT_EQ(log, "<exit 1.exit exit> <enter 2.enter 1.ended 1.gone enter> <process 2.process 2.ended ");
}

TEST_F(StatesServiceTest, AfterACancelledChangeNoStateIsActiveAndTheNextChangeWorks) {
    Engine::CancellationSource cancelled;
    States().EnterAsync<First>().Take();
    script.moments["1.exit"] = [&]() -> Task<> {
        cancelled.Cancel();
        co_return;
    };
    log.clear();
    States().EnterAsync<Second>(cancelled.Token()).Take();
    EXPECT_EQ(log, "<exit 1.exit exit> 1.gone ");
    States().EnterAsync<Second>(cancelled.Token()).Take();
    EXPECT_EQ(log, "<exit 1.exit exit> 1.gone ");
    log.clear();
    States().EnterAsync<Second>().Take();
    EXPECT_EQ(log, "<enter 2.enter enter> <process 2.process 2.ended ");
}

TEST_F(StatesServiceTest, AChangeOfStateContinuesAfterErrors) {
    const auto fail = []() -> Task<> {
        throw std::runtime_error("no window");
        co_return;
    };
    const auto leave = []() -> Task<> {
        throw Engine::Cancelled();
        co_return;
    };
    for (const char* moment : {"<enter", "1.enter", "enter>", "<process"}) script.moments[moment] = fail;
    States().EnterAsync<First>().Take();
    EXPECT_EQ(log, "<enter 1.enter enter> <process 1.process 1.ended ");
    EXPECT_TRUE(logger.Has("The change to NumberedState<1> continues after an error: no window")) << Log();
    log.clear();
    script.moments = {{"<exit", fail}, {"1.exit", leave}};
    States().EnterAsync<Second>().Take();
    EXPECT_EQ(log, "<exit 1.exit exit> 1.gone <enter 2.enter enter> <process 2.process 2.ended ");
}

TEST_F(StatesServiceTest, OnlyOneChangeCanRunAtATime) {
    script.moments["1.enter"] = WaitForever();
    const auto first = States().EnterAsync<First>();
    EXPECT_THROW(States().EnterAsync<Second>().Take(), std::logic_error);
}

TEST_F(StatesServiceTest, AStatesTasksEndBeforeTheServicesThatTheyUse) {
    struct Table {
        std::string& log;
        ~Table() { log += "table.gone "; }
        void Clear() { log += "table.cleared "; }
    };
    container.Single<Table>([this](Engine::Container&) { return std::unique_ptr<Table>(new Table{log}); });
    script.moments["1.process"] = [this]() -> Task<> {
        const Engine::DisposableAction cleared([&table = container.Get<Table>()] { table.Clear(); });
        co_await frame.Seconds(1e9);
    };
    States().EnterAsync<First>().Take();
    log.clear();
    TearDown();
    EXPECT_EQ(log, "table.cleared 1.ended 1.gone table.gone 1.freed ");
}

TEST_F(StatesServiceTest, AnOverrideStateReplacesAState) {
    container.Single<Override>([this](Engine::Container&) { return std::make_unique<Override>(script); })
        .As<IOverrideState>();
    States().EnterAsync<Second>().Take();
    States().EnterAsync<First>().Take();
    EXPECT_TRUE(log.starts_with("<enter other.enter enter> <process other.process <exit other.exit exit> 2.gone ")) << log;
}

}
}
