#include <gtest/gtest.h>

#include "Game/LiveOps/Offers/OfferLog.h"

namespace Game::LiveOps {
namespace {

using namespace std::chrono_literals;

TEST(OfferLogTest, TheLogShowsTheRemainingTime) {
    const std::pair<Engine::Ticks, std::string> cases[] = {
        {0s, "expired"},
        {-5s, "expired"},
        {59s, "59s"},
        {61s, "1m 1s"},
        {1h + 1min + 1s, "1h 1m 1s"},
        {25h + 1min + 1s, "1d 1h 1m 1s"},
        {24h, "1d 0h 0m 0s"},
    };
    for (const auto& [timeLeft, text] : cases) EXPECT_EQ(ToRemainingString(timeLeft), text);
}

TEST(OfferLogTest, TheLogCountsDownToTheStartOfAnOfferAndThenToItsEnd) {
    const Engine::UtcTime start = std::chrono::sys_days(std::chrono::June / 18 / 2026) + 9h + 30min;
    EXPECT_EQ(DescribeShow(start, start + 2h, start - 1min), "start: 18.06.2026 09:30:00, remaining: 1m 0s");
    EXPECT_EQ(DescribeShow(start, start + 2h, start), "start: 18.06.2026 09:30:00, remaining: 2h 0m 0s");
}

}
}
