#include "Engine/Events/EventBinder.h"

#include <gtest/gtest.h>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {
namespace {

struct EventBinderTest : testing::Test {
    std::string log;
    ErrorReporter errors{[this](std::exception_ptr) { log += "error "; }};
    Signal<> pressed;
    Signal<int> chosen;
    EventBinder binder;
};

TEST_F(EventBinderTest, DisposeEndsAllBindingsInTheirOrder) {
    binder.Bind(DisposableAction([&] { log += "first "; }));
    binder.Bind(pressed, [&] { log += "pressed "; });
    binder.Bind(chosen, [&](int value) { log += std::to_string(value) + " "; });
    binder.Bind(DisposableAction([&] { pressed.Fire(), log += "last "; }));
    pressed.Fire();
    chosen.Fire(7);
    binder.Dispose();
    pressed.Fire();
    binder.Dispose();
    EXPECT_EQ(log, "pressed 7 first last ");
    binder.Bind(pressed, [&] { log += "again"; });
    pressed.Fire();
    EXPECT_EQ(log, "pressed 7 first last again");
}

TEST_F(EventBinderTest, BindingTheSameHandlerAgainHasNoEffect) {
    struct View {
        int presses = 0;
        void Open(EventBinder& events, Signal<>& signal) {
            events.Bind(signal, [this] { ++presses; });
        }
    };
    View view;
    View other;
    Signal<> otherSignal;
    view.Open(binder, pressed);
    view.Open(binder, pressed);
    view.Open(binder, otherSignal);
    other.Open(binder, pressed);
    pressed.Fire();
    EXPECT_EQ(view.presses, 1);
    EXPECT_EQ(other.presses, 1);
    otherSignal.Fire();
    EXPECT_EQ(view.presses, 2);

    for (const std::string name : {"a", "b"}) binder.Bind(pressed, [this, name] { log += name; });
    pressed.Fire();
    EXPECT_EQ(log, "ab");
}

TEST_F(EventBinderTest, ANewSignalAtTheAddressOfADestroyedOneCanBeBound) {
    std::optional<Signal<>> button;
    const auto press = [&] {
        binder.Bind(*button, [this] { log += "pressed "; });
        button->Fire();
    };
    for (int window = 0; window < 2; ++window) {
        button.emplace();
        press();
    }
    button->Clear();
    press();
    EXPECT_EQ(log, "pressed pressed pressed ");
}

TEST_F(EventBinderTest, AnAsyncHandlerThatIsBoundDuringDisposeStays) {
    const auto handler = [&]() -> Task<> {
        log += "pressed";
        co_return;
    };
    binder.Bind(DisposableAction([&, handler] { binder.Bind(pressed, handler, errors); }));
    binder.Dispose();
    pressed.Fire();
    EXPECT_EQ(log, "pressed");
}

TEST_F(EventBinderTest, DisposeReportsAnErrorAndEndsTheOtherBindings) {
    binder.Bind(DisposableAction([] { throw std::runtime_error("x"); }));
    binder.Bind(DisposableAction([&] { log += "last"; }));
    binder.Dispose();
    EXPECT_EQ(log, "error last");
}

TEST_F(EventBinderTest, AnAsyncHandlerIgnoresItsSignalWhileItRuns) {
    TaskSource<> closed;
    binder.Bind(
        pressed,
        [&]() -> Task<> {
            log += "started ";
            pressed.Fire();
            co_await closed.Wait();
            log += "closed ";
            throw std::runtime_error("x");
        },
        errors);
    pressed.Fire();
    pressed.Fire();
    EXPECT_EQ(log, "started ");
    binder.Dispose();
    closed.SetValue();
    EXPECT_EQ(log, "started closed error ");
    pressed.Fire();
    EXPECT_EQ(log, "started closed error ");
}

TEST_F(EventBinderTest, AnAsyncHandlerMayDestroyItsBinder) {
    TaskSource<> go;
    TaskSource<> later;
    for (const bool isAtOnce : {true, false}) {
        auto window = std::make_unique<EventBinder>();
        window->Bind(
            pressed,
            [&, isAtOnce]() -> Task<> {
                if (!isAtOnce) co_await go.Wait();
                window.reset();
                log += "closed ";
                co_await later.Wait();
                log += "never ";
            },
            errors);
        pressed.Fire();
        go.SetValue();
    }
    later.SetValue();
    EXPECT_EQ(log, "closed closed ");
}

}
}
