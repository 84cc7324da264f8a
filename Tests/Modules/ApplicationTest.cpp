#include <malloc.h>

#include "Engine/Events/EventBinder.h"
#include "Engine/Events/WaitAsync.h"
#include "Modules/Boot/BackgroundProcessorStep.h"
#include "Modules/Controllers/ControllerBase.h"
#include "Modules/States/IStatesService.h"
#include "Modules/States/StateHook.h"
#include "Tests/Modules/FrameworkTest.h"

// A small application. It boots, shows a menu in which a game of dice runs as a controller, and enters a level when the
// game of dice has failed.
namespace Velmora {
namespace {

using namespace Boot;
using namespace Controllers;
using namespace States;
using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Memory::MemoryContext;

struct Step : IBootStep {
    std::string name;
    std::function<Task<InitializeResult>()> work;
    bool isAvailableRetry = true;

    Step(std::string stepName, std::function<Task<InitializeResult>()> stepWork)
        : name(std::move(stepName)), work(std::move(stepWork)) {}
    std::string_view StepName() const override { return name; }
    bool IsAvailableRetry() const override { return isAvailableRetry; }
    bool IsSkippable() const override { return true; }
    Task<InitializeResult> InitializeAsync(CancellationToken) override { return work(); }
};

struct Dice : ControllerBase<> {
    explicit Dice(Engine::Frame& gameFrame) : frame(gameFrame) {}
    Engine::Frame& frame;
    Task<ControllerEmptyResult> AsyncFlow(EmptyContext, CancellationToken flowToken) override {
        co_await frame.Seconds(1, flowToken);
        throw std::runtime_error("the dice fell off the table");
    }
};

struct Table : ControllerBase<> {
    explicit Table(Engine::Frame& gameFrame) : frame(gameFrame) {}
    Engine::Frame& frame;
    Task<ControllerEmptyResult> AsyncFlow(EmptyContext, CancellationToken flowToken) override {
        RunInBackground(StartAndWaitResult(ControllerBlueprint<Dice>(), flowToken));
        co_await frame.Seconds(1000, flowToken);
        co_return {};
    }
};

struct LevelState : IState {
    Task<> EnterAsync(MemoryContext, CancellationToken) override { co_return; }
    Task<> ProcessAsync(CancellationToken) override { co_return; }
    Task<> ExitAsync(CancellationToken) override { co_return; }
};

struct MenuState : LevelState {
    explicit MenuState(Container& container) : scope(container), logger(container.Get<Logging::IGlobalLogger>()) {}
    Container& scope;
    Logging::IGlobalLogger& logger;

    Task<> ProcessAsync(CancellationToken token) override {
        try {
            co_await scope.Get<ControllerRunner>().RunAsync(scope, ControllerBlueprint<Table>(), token);
        } catch (const std::exception& error) {
            logger.Warning("The game is over: {0}", error.what());
        }
        co_await scope.Get<IStatesService>().EnterAsync<LevelState>(token);
    }
};

struct BootState : MenuState {
    using MenuState::MenuState;
    Task<> ProcessAsync(CancellationToken token) override {
        const auto result = co_await scope.Get<BootstrapService>().InitializeAsync(token);
        logger.Information("The boot ended with {0}", result);
        co_await scope.Get<IStatesService>().EnterAsync<MenuState>(token);
    }
};

struct LogsTheMenu : StateHook {
    LogsTheMenu(Logging::ILogger& hookLogger, std::string hookName, StateHookPriority hookPriority)
        : logger(hookLogger), name(std::move(hookName)), priority(hookPriority) {}
    Logging::ILogger& logger;
    std::string name;
    StateHookPriority priority;

    StateHookPriority Priority() const override { return priority; }
    std::vector<Engine::TypeKey> StateTypes() const override { return {Engine::KeyOf<MenuState>()}; }
    Task<> AfterEnterAsync(MemoryContext, CancellationToken) override {
        co_return logger.Information("{0} after enter", name);
    }
    Task<> BeforeExitAsync(CancellationToken) override { co_return logger.Information("{0} before exit", name); }
};

struct ApplicationTest : FrameworkTest {
    ApplicationTest() {
        const auto add = [&](std::string name, std::function<Task<InitializeResult>()> work) {
            container.Single<Step>([=](Container&) { return std::make_unique<Step>(name, work); }).As<IBootStep>();
        };
        add("Fonts", []() -> Task<InitializeResult> { co_return InitializeResult::InternalError; });
        container
            .Single<BackgroundProcessorStep>([this](Container& c) {
                return std::make_unique<BackgroundProcessorStep>(c.Get<BackgroundLoadingProvider>(),
                                                                 std::vector<IBootStep*>{&login}, frame, logger);
            })
            .As<IBootStep>();

        container.Transient<BootState>([](Container& c) { return std::make_unique<BootState>(c); });
        container.Transient<MenuState>([](Container& c) { return std::make_unique<MenuState>(c); });
        container.Transient<LevelState>([](Container&) { return std::make_unique<LevelState>(); });
        container.Transient<Table>([this](Container&) { return std::make_unique<Table>(frame); });
        container.Transient<Dice>([this](Container&) { return std::make_unique<Dice>(frame); });
        for (const auto& [name, priority] :
             {std::pair("Low hook", StateHookPriority::Low), std::pair("High hook", StateHookPriority::High),
              std::pair("Medium hook", StateHookPriority::Medium)}) {
            container
                .Single<LogsTheMenu>(
                    [this, name, priority](Container&) { return std::make_unique<LogsTheMenu>(logger, name, priority); })
                .As<StateHook>();
        }
    }

    Step login{"Login", [this]() -> Task<InitializeResult> {
                   co_await frame.Seconds(6);
                   co_return InitializeResult::Success;
               }};
};

TEST_F(ApplicationTest, TheApplicationLogsEachStepFromTheBootToTheLevel) {
    const auto start = container.Get<IStatesService>().EnterAsync<BootState>();
    Run(8);
    EXPECT_TRUE(errors.empty());
    EXPECT_EQ("\n" + Log(), R"(
Debug: [StatesService] Start changing state to the BootState
Debug: [StatesService] Start exit from previous state NullState
Debug: [StatesService] Complete exit from previous state NullState
Debug: [StatesService] Factory created state BootState
Debug: [StatesService] Start entering to the state BootState
Debug: [StatesService] Complete entering to the state BootState
Debug: [StatesService] Process the state BootState
Information: [BootstrapService] Boot start initialize step : Fonts
Warning: [BootstrapService] Boot step Fonts completed with internal error
Warning: [BootstrapService] Attempt 0
Warning: [BootstrapService] Boot step Fonts completed with internal error
Warning: [BootstrapService] Attempt 1
Warning: [BootstrapService] Boot step Fonts completed with internal error
Warning: [BootstrapService] Attempt 2
Information: [BootstrapService] Boot complete initialize step : Fonts
Information:  - result InternalError
Information:  - time 47ms
Warning: [BootstrapService] Boot step Fonts completed with internal error. Skipping
Information: [BootstrapService] Boot start initialize step : BackgroundProcessorState
Debug: Initialize background step: Login
Debug: Waiting time for background steps finished. Some steps are still running in the background.
Information: [BootstrapService] Boot complete initialize step : BackgroundProcessorState
Information:  - result Success
Information:  - time 5000ms
Information: [BootstrapService] Boot initializing ended with step BackgroundProcessorState
Information:  - result Success
Information:  - time 5047ms
Information: The boot ended with Success
Debug: [StatesService] Start changing state to the MenuState
Debug: [StatesService] Start exit from previous state BootState
Debug: [StatesService] Complete exit from previous state BootState
Debug: [StatesService] Factory created state MenuState
Debug: [StatesService] Start entering to the state MenuState
Information: High hook after enter
Information: Medium hook after enter
Information: Low hook after enter
Debug: [StatesService] Complete entering to the state MenuState
Debug: [StatesService] Process the state MenuState
Debug: Background step initialized: Login
Warning: The game is over: the dice fell off the table
Debug: [StatesService] Start changing state to the LevelState
Debug: [StatesService] Start exit from previous state MenuState
Information: High hook before exit
Information: Medium hook before exit
Information: Low hook before exit
Debug: [StatesService] Complete exit from previous state MenuState
Debug: [StatesService] Factory created state LevelState
Debug: [StatesService] Start entering to the state LevelState
Debug: [StatesService] Complete entering to the state LevelState
Debug: [StatesService] Process the state LevelState
)");
}

struct Child : ControllerBase<std::shared_ptr<int>, int> {
    Task<int> AsyncFlow(std::shared_ptr<int> held, CancellationToken flowToken) override {
        co_await container.Get<Engine::Frame>().Next(Engine::FramePhase::Update, flowToken);
        co_return *held;
    }
    explicit Child(Container& scope) : container(scope) {}
    Container& container;
};

struct Scope {
    void Install(Container& container) {
        container.Transient<Child>([](Container& c) { return std::make_unique<Child>(c); });
    }
};

struct Parent : Child {
    using Child::Child;
    Task<int> AsyncFlow(std::shared_ptr<int> held, CancellationToken flowToken) override {
        RunInBackground(StartAndWaitResult(ControllerBlueprint<Child>(held), flowToken));
        co_return co_await StartAndWaitResult(ControllerBlueprint<Child>(held).InScope<Scope>(), flowToken);
    }
};

TEST_F(ApplicationTest, SubscriptionsAndControllerRunsDoNotLeakMemory) {
    Scope().Install(container);
    container.Transient<Parent>([](Container& c) { return std::make_unique<Parent>(c); });
    const auto held = std::make_shared<int>(1);
    Engine::Signal<> signal;
    const auto use = [&] {
        int calls = 0;
        for (int i = 0; i < 10'000; ++i) {
            Engine::EventBinder binder;
            binder.Bind(signal, [&calls, held] { calls += *held; });
            const auto wait = Engine::WaitAsync(signal);
            if (i % 2) signal.Fire();

            auto run = container.Get<ControllerRunner>().RunAsync(container, ControllerBlueprint<Parent>(held), {});
            frame.Run(0.01);
            if (i % 2) continue;
            frame.Run(0.01);
            calls += run.Take();
        }
        return calls;
    };
    EXPECT_EQ(use(), 10'000);
    EXPECT_EQ(held.use_count(), 1);
    const size_t memory = mallinfo2().uordblks;
    EXPECT_EQ(use(), 10'000);
    EXPECT_EQ(mallinfo2().uordblks, memory);
}

}
}
