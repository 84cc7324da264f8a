#include "Engine/Events/Signal.h"

#include <gtest/gtest.h>

#include "Engine/Events/WaitAsync.h"

namespace Engine {
namespace {

TEST(SignalTest, HandlersThatAreAddedOrEndedWhileASignalFiresAreNotCalled) {
    Signal<int> signal;
    std::string log;
    Subscription ended;
    Subscription added;
    const auto first = signal.Subscribe([&](int value) {
        log += "first" + std::to_string(value) + " ";
        ended.End();
        added = signal.Subscribe([&](int) { log += "added "; });
    });
    ended = signal.Subscribe([&](int) { log += "never "; });
    const auto last = signal.Subscribe([&](int) { log += "last "; });
    signal.Fire(1);
    EXPECT_EQ(log, "first1 last ");
    signal.Block().Block().Fire(2);
    EXPECT_EQ(log, "first1 last ");
}

TEST(SignalTest, ASignalMayBeDestroyedWhileItFires) {
    auto signal = std::make_unique<Signal<>>();
    std::string log;
    const auto first = signal->Subscribe([&] {
        signal.reset();
        log += "first ";
    });
    const auto second = signal->Subscribe([&] { log += "second "; });
    signal->Fire();
    EXPECT_EQ(log, "first second ");
}

TEST(SignalTest, ASignalCanFireAgainAfterAHandlerHasThrown) {
    Signal<> signal;
    int calls = 0;
    const auto first = signal.Subscribe([&] {
        if (++calls == 1) throw std::runtime_error("x");
    });
    const auto second = signal.Subscribe([&] { calls += 10; });
    EXPECT_THROW(signal.Fire(), std::runtime_error);
    signal.Fire();
    EXPECT_EQ(calls, 12);
    calls = 0;
    signal.FireToAll([&](const std::exception_ptr&) { calls += 100; });
    EXPECT_EQ(calls, 111);
    signal.Clear();
    signal.Fire();
    EXPECT_EQ(calls, 111);
}

TEST(SignalTest, ASignalCanBeAwaited) {
    Signal<int> signal;
    CancellationSource gaveUp;
    auto first = WaitAsync(signal);
    auto second = WaitAsync(signal);
    auto third = WaitAsync(signal, gaveUp.Token());
    gaveUp.Cancel();
    EXPECT_EQ(third.Status(), TaskStatus::Cancelled);
    signal.Block().Fire(1);
    EXPECT_FALSE(first.IsDone());
    signal.Unblock().Fire(2);
    signal.Fire(3);
    EXPECT_EQ(first.Take(), 2);
    EXPECT_EQ(second.Take(), 2);
    EXPECT_EQ(WaitAsync(signal, gaveUp.Token()).Status(), TaskStatus::Cancelled);
}

}
}
