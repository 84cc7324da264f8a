#include "Engine/Interface/RecyclingList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Tests/Engine/Interface/InterfaceTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;

// A list in a view of length 300. Each title has a length of 200 and is followed by nine lines of length 50.
struct RecyclingListTest : InterfaceTest, RecyclingList::Items {
    RecyclingListTest() {
        interface.SetWindow({1080, 1920}, {});
        canvas.AddChild("view").Add<Area>(interface).size = {500, 300};
        Object& content = canvas.Find("view")->AddChild("content");
        auto& area = content.Add<Area>(interface);
        area.anchor = {{0, 1}, {1, 1}};
        area.pivot = {0.5f, 1};
        view.content = &area;
        list.view = &view;
        canvas.Find("view")->Add(std::unique_ptr<Component>(m_ownView.release()));
        content.Add(std::unique_ptr<Component>(m_ownList.release()));
        interface.LayOut();
    }

    size_t Count() const override { return 100; }
    float SizeOf(size_t index) const override { return IsTitle(index) ? 200 : lineSize; }
    size_t KindOf(size_t index) const override { return IsTitle(index); }
    Object& Make(Object& parent, size_t kind) override {
        ++made;
        Object& item = parent.AddChild(kind ? "title" : "line");
        item.Add<Area>(interface);
        return item;
    }
    void Fill(Object& item, size_t index) override { EXPECT_EQ(item.Name(), IsTitle(index) ? "title" : "line"); }
    void Leave(Object&) override { ++left; }

    static bool IsTitle(size_t index) { return index % 10 == 0; }
    std::vector<size_t> Shown() const {
        std::vector<size_t> shown;
        for (size_t i = 0; i < Count(); ++i) {
            if (list.Find(i)) shown.push_back(i);
        }
        return shown;
    }

    std::unique_ptr<ScrollView> m_ownView = std::make_unique<ScrollView>(frame);
    std::unique_ptr<RecyclingList> m_ownList = std::make_unique<RecyclingList>();
    ScrollView& view = *m_ownView;
    RecyclingList& list = *m_ownList;
    float lineSize = 50;
    int made = 0;
    int left = 0;
};

TEST_F(RecyclingListTest, ItemsAreReusedForEntriesOfTheSameKind) {
    list.Show(*this);
    interface.LayOut();
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3));  // entry 3 begins exactly where the view ends
    EXPECT_EQ(view.End(), 10 * 200 + 90 * 50 - 300);

    view.SetPosition(650);
    EXPECT_THAT(Shown(), ElementsAre(10, 11, 12, 13));
    EXPECT_EQ(made, 4);
    EXPECT_EQ(left, 4);

    list.ScrollTo(99);
    EXPECT_EQ(view.Position(), view.End());
    EXPECT_THAT(Shown(), ElementsAre(94, 95, 96, 97, 98, 99));
}

TEST_F(RecyclingListTest, EntriesCloseToTheViewAlreadyHaveItems) {
    list.aheadBefore = 100;
    list.aheadAfter = 200;
    list.Show(*this);
    view.SetPosition(300);
    EXPECT_THAT(Shown(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10));
}

TEST_F(RecyclingListTest, RearrangeMovesTheItemsWithoutReplacingThem) {
    list.Show(*this);
    const Object* third = list.Find(2);
    lineSize = 25;
    list.Rearrange();
    EXPECT_EQ(list.Find(2), third);
    EXPECT_EQ(left, 0);
    EXPECT_EQ(third->Get<Area>()->offset.y, -225);
    list.Clear();
    EXPECT_EQ(left, static_cast<int>(made));
}

}
}
