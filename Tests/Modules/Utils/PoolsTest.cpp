#include "Modules/Utils/Pools.h"

#include <gtest/gtest.h>

namespace Velmora::Utils {
namespace {

TEST(PoolsTest, AReturnedContainerIsEmptiedAndUsedAgain) {
    auto list = ListPool<int>::Get();
    list->resize(100);
    const auto* place = list.get();
    ListPool<int>::Return(std::move(list));
    list = ListPool<int>::Get();
    EXPECT_EQ(list.get(), place);
    EXPECT_TRUE(list->empty());
    EXPECT_GE(list->capacity(), 100u);
    EXPECT_THROW(ListPool<int>::Return(nullptr), std::invalid_argument);
    EXPECT_GE(StringBuilderPool::Get()->capacity(), 256u);
    EXPECT_TRUE((DictionaryPool<int, std::string>::Get()->empty()));
}

}
}
