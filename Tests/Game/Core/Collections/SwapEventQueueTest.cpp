#include "Game/Core/Collections/SwapEventQueue.h"

#include <gtest/gtest.h>

namespace Game::Core {

TEST(SwapEventQueueTest, AnEventIsVisibleOnlyInTheNextPass) {
    SwapEventQueue<char, int> queue;
    const auto read = [&queue] {
        std::vector<int> payloads;
        for (const auto& [event, payload] : queue) {
            payloads.push_back(payload);
        }
        return payloads;
    };
    std::vector<int> many;
    for (int i = 0; i < 40; ++i) {
        queue.Add('a', i);
        many.push_back(i);
    }
    EXPECT_EQ(read(), std::vector<int>{});

    queue.CleanSwap();
    queue.Add('b', 100);
    EXPECT_EQ(read(), many);

    queue.CleanSwap();
    EXPECT_EQ(read(), std::vector<int>{100});
    EXPECT_THROW(queue[1], std::out_of_range);

    queue.CleanSwap();
    EXPECT_EQ(queue.Count(), 0);
}

}
