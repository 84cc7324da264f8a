#include "Game/Core/Collections/StableArray.h"

#include <gtest/gtest.h>

#include "Game/Core/Collections/StableSparseMap.h"
#include "Tests/Game/Core/LogRecorder.h"

namespace Game::Core {

TEST(StableArrayTest, HandlesStayValidWhenTheArrayGrows) {
    LogRecorder recorder;
    StableArray<int> numbers(4, recorder.log);
    std::vector<IndexHandle<int>> handles;
    for (int i = 0; i < 5; ++i) {
        handles.push_back(numbers.Add(i * 10));
    }

    EXPECT_EQ(numbers.Capacity(), 8);
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(handles[i].index, i);
        EXPECT_EQ(numbers[handles[i]], i * 10);
    }
    EXPECT_EQ(recorder.lines, std::vector<std::string>{"A size for StableArray must be expanded at least to 8"});
    EXPECT_THROW(numbers[uint16_t{8}], std::out_of_range);

    numbers.Clear();
    EXPECT_EQ(numbers[handles[1]], 0);
    EXPECT_EQ(numbers.Add(7), handles[0]);
}

TEST(StableSparseMapTest, TryGetValueReturnsNullForMissingKeys) {
    StableSparseMap<int, char> letters(2, 1);
    letters.Add({1}, 'a');

    EXPECT_EQ(*letters.TryGetValue({1}), 'a');
    EXPECT_EQ(letters.TryGetValue({0}), nullptr);
    EXPECT_EQ(letters.TryGetValue({500}), nullptr);
    letters.Clear();
    EXPECT_FALSE(letters.Has({1}));
}

}
