#include "Game/Core/Collections/Hive.h"

#include <gtest/gtest.h>

#include "Game/Core/Collections/TreeArray.h"

namespace Game::Core {

TEST(HiveTest, AHandleIsInvalidAfterItsRecordIsRemoved) {
    Hive<char> hive(2);
    const auto a = hive.Add('a');
    const auto b = hive.Add('b');
    EXPECT_TRUE(hive.IsFull());
    hive.Remove(a);
    EXPECT_EQ(hive[b], 'b');
    EXPECT_EQ(hive.ToIndexHandle(0), b);

    const auto c = hive.Add('c');
    EXPECT_EQ(c.index, a.index);
    EXPECT_EQ(hive[c], 'c');
    EXPECT_FALSE(hive.IsValid(a));
    EXPECT_THROW(hive[a], std::out_of_range);
    EXPECT_THROW(hive.Remove(a), std::out_of_range);
    EXPECT_THROW(hive.Add('d'), std::length_error);

    hive.Clear();
    EXPECT_FALSE(hive.IsValid(b));
    EXPECT_FALSE(hive.IsValid(hive.Add('e')) && hive.IsValid(c));
    EXPECT_FALSE(hive.IsValid({}));
}

TEST(TreeArrayTest, ClearAfterSequenceMakesRoomForNewNodes) {
    TreeArray<int> tree(6);
    const auto roots = tree.AddRootNodes(std::array{1, 2});
    const auto first = tree.AddSubNodes(roots[0], std::array{11, 12, 13});
    EXPECT_EQ(tree[first[2]].data, 13);
    EXPECT_EQ(tree[first[2]].depth, 1);
    EXPECT_EQ(tree[first[2]].parentNode, roots[0]);
    EXPECT_THROW(tree.AddSubNodes(roots[1], std::array{21, 22}), std::length_error);

    tree.ClearAfterSequence(roots);
    const auto second = tree.AddSubNodes(roots[1], std::array{21, 22});
    EXPECT_EQ(second, (TreeArray<int>::ReadOnlyNodeSequence{2, 2}));
    EXPECT_TRUE(tree[roots[0]].subNodes.IsEmpty());
}

}
