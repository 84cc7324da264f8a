#include "Engine/Events/ReactiveProperty.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct ReactivePropertyTest : testing::Test {
    std::string log;
    ErrorReporter errors{[this](std::exception_ptr) { log += "error "; }};
    ReactiveProperty<int> value{errors, 1};

    auto Log(std::string name) {
        return [this, name](int now) { log += name + std::to_string(now) + " "; };
    }
};

TEST_F(ReactivePropertyTest, SubscribersGetTheValueAtOnceAndThenEachChange) {
    const auto first = value.Subscribe(Log("a"));
    auto second = value.Subscribe(Log("b"));
    value.SetValue(1);
    value.SetValue(2);
    second.End();
    value.SetValue(3);
    EXPECT_EQ(log, "a1 b1 a2 b2 a3 ");
}

TEST_F(ReactivePropertyTest, ASubscriberThatThrowsIsReportedAndDoesNotStopTheOthers) {
    const auto fails = value.Subscribe([](int) { throw std::runtime_error("x"); });
    const auto follows = value.Subscribe(Log("a"));
    value.SetValue(2);
    EXPECT_EQ(log, "error a1 error a2 ");
}

TEST_F(ReactivePropertyTest, ASubscriberCannotSetTheValueDuringAChange) {
    ReactiveProperty<int> other(errors, 0);
    const auto follows = value.Subscribe([&](int now) { other.SetValue(now); });
    const auto changesBack = other.Subscribe([&](int now) {
        if (now > 1) value.SetValue(now + 1);
    });
    EXPECT_THROW(value.SetValue(2), ReactivePropertyReentrancyException);
    EXPECT_EQ(value.Value(), 2);
    value.SetValue(0);
    EXPECT_EQ(other.Value(), 0);
}

TEST_F(ReactivePropertyTest, ACustomComparerDecidesWhatIsAChange) {
    ReactiveProperty<float> seconds(errors, 1.2f, [](float a, float b) { return int(a) == int(b); });
    int changes = -1;
    const auto follows = seconds.Subscribe([&](float) { ++changes; });
    seconds.SetValue(1.9f);
    EXPECT_EQ(seconds.Value(), 1.2f);
    seconds.SetValue(2.0f);
    EXPECT_EQ(changes, 1);
}

}
}
