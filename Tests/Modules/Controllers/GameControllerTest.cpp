/*
 * Fires signals at a running controller to check when its handlers run, how long they stay bound,
 * and what an exception in one of them does. Listener binds its handlers at the start of a flow of
 * 1 second and writes to the shared `events.told`. The last test needs no controller and races two
 * tasks on one CancellationSource.
 */
#include "Modules/Controllers/CancelSourceWhenFinished.h"
#include "Modules/Controllers/GameControllerBase.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Controllers {
namespace {

struct Events {
    Engine::Signal<> first;
    Engine::Signal<int> second;
    std::string told;
};

struct Listener : GameControllerBase<> {
    explicit Listener(Events& signals, Engine::Frame& gameFrame) : events(signals), frame(gameFrame) {}
    Events& events;
    Engine::Frame& frame;
    Engine::Task<ControllerEmptyResult> GameAsyncFlow(EmptyContext, Engine::CancellationToken flowToken) override {
        // Firing `second` in here does not run its handler at once. Both numbers wait until this
        // handler has ended, which gives "()12" and not "(12)".
        EventsBinder.Bind(events.first, [this] {
            events.told += "(";
            events.second.Fire(1);
            events.second.Fire(2);
            events.told += ")";
        });
        EventsBinder.Bind(events.second, [this](int number) {
            if (number < 0) throw std::runtime_error("below zero");
            events.told += std::to_string(number);
        });
        co_await frame.Seconds(1, flowToken);
        co_return {};
    }
};

struct GameControllerTest : FrameworkTest {
    Events events;
    GameControllerTest() {
        container.Transient<Listener>([this](Engine::Container&) { return std::make_unique<Listener>(events, frame); });
    }
    auto Start() { return container.Get<ControllerRunner>().RunAsync(container, ControllerBlueprint<Listener>(), {}); }
};

TEST_F(GameControllerTest, HandlersRunOneAfterAnotherUntilTheFlowEnds) {
    auto run = Start();
    // The flow binds its handlers before its first wait, so they are in place as soon as Start
    // returns.
    events.first.Fire();
    EXPECT_EQ(events.told, "()12");
    Run(1.1);
    EXPECT_TRUE(run.IsDone());
    events.first.Fire();
    EXPECT_EQ(events.told, "()12");
}

TEST_F(GameControllerTest, AHandlerThatThrowsEndsTheController) {
    auto run = Start();
    events.second.Fire(-1);
    // The exception has already ended the handling, so this 1 is not added either.
    events.second.Fire(1);
    Run(0.1);
    EXPECT_EQ(events.told, "");
    ASSERT_EQ(run.Status(), Engine::TaskStatus::Failed);
    EXPECT_EQ(Logging::LoggedError(run.Error()).Text(), "below zero");
}

TEST_F(GameControllerTest, TheFirstTaskThatEndsCancelsTheOthers) {
    Engine::CancellationSource source;
    // The coroutine uses the captured references after it starts, so `branch` must outlive both
    // tasks. The parameters are copied into each coroutine.
    const auto branch = [&](double seconds, int result) -> Engine::Task<int> {
        co_await frame.Seconds(seconds, source.Token());
        co_return result;
    };
    auto slow = CancelSourceWhenFinished(branch(100, 1), source);
    auto quick = CancelSourceWhenFinished(branch(1, 5), source);
    Run(1.1);
    EXPECT_EQ(quick.Take(), 5);
    // The quick task ends after 1 second and cancels the source, which breaks off the wait of 100
    // seconds. The cancelled task gives the default 0 instead of its 1 and does not throw.
    EXPECT_EQ(slow.Take(), 0);
}

}
}
