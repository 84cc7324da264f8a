#include "Engine/Interface/Layout.h"

#include <gtest/gtest.h>

#include "Engine/Interface/Graphic.h"
#include "Tests/Engine/Interface/InterfaceTest.h"

namespace Engine {
namespace {

struct LayoutTest : InterfaceTest {
    struct Plain : Graphic {
        using Graphic::Graphic;
        void Draw(Drawing::Painter&, Color) override {}
    };
    struct Words : Component, IContentSize {
        float ContentWidth() const override { return 200; }
        float ContentHeight(float width) const override { return 2000 / width; }
    };

    LayoutTest() { interface.SetWindow({540, 1200}, {0, 30, 0, 60}); }

    Area& Add(Object& parent, Vector2 size = {100, 100}, const char* anchor = "Center") {
        auto& area = parent.AddChild("area").Add<Area>(interface);
        area.size = size;
        EXPECT_TRUE(FromText(anchor, area.anchor));
        return area;
    }
    static std::vector<float> Rounded(const Rect& rect) {
        return {std::round(rect.x), std::round(rect.y), std::round(rect.width), std::round(rect.height)};
    }
    using Numbers = std::vector<float>;
};

TEST_F(LayoutTest, AreasFollowTheirAnchorsInAnyWindow) {
    // 540 x 1200 pixels are 1080 x 2400 units.
    Area& corner = Add(canvas, {200, 100}, "TopRight");
    corner.offset = {-120, -70};
    Area& bar = Add(canvas, {-80, 60}, "StretchBottom");
    bar.pivot = {0.5f, 0};
    Area& inside = Add(bar.Owner(), {0, 0}, "0.5 0 1 1");
    Area& safe = Add(canvas, {0, 0}, "Stretch");
    safe.Owner().Add<SafeArea>();
    interface.LayOut();
    EXPECT_EQ(Rounded(corner.WindowRect()), (Numbers{430, 1140, 100, 50}));
    EXPECT_EQ(Rounded(bar.WindowRect()), (Numbers{20, 0, 500, 30}));
    EXPECT_EQ(Rounded(inside.WindowRect()), (Numbers{270, 0, 250, 30}));
    EXPECT_EQ(Rounded(safe.WindowRect()), (Numbers{0, 30, 540, 1110}));

    interface.SetWindow({1536, 2048}, {});  // a tablet, where the canvas is 1440 units wide
    interface.LayOut();
    EXPECT_EQ(Rounded(corner.LocalRect()), (Numbers{-100, -50, 200, 100}));
    EXPECT_NEAR(bar.LocalRect().width, 1440 - 80, 0.5);
}

TEST_F(LayoutTest, ARowArrangesItsMembers) {
    Area& row = Add(canvas, {500, 100}, "BottomLeft");
    row.pivot = {};
    auto& layout = row.Owner().Add<RowLayout>();
    layout.spacing = {10, 0};
    layout.padding = {20, 0, 30, 0};
    Area& a = Add(row.Owner(), {100, 40});
    Area& hidden = Add(row.Owner(), {100, 40});
    hidden.Owner().SetActive(false);
    Area& b = Add(row.Owner(), {60, 80});
    const auto places = [&] {
        interface.LayOut();
        return Numbers{a.Owner().Position().x + a.LocalRect().x, a.LocalRect().width,
                       b.Owner().Position().x + b.LocalRect().x, b.LocalRect().width};
    };
    EXPECT_EQ(places(), (Numbers{160, 100, 270, 60}));  // members and spacing: 170 units, centred in the inner 450
    layout.align.x = 0;
    layout.reversed = true;
    EXPECT_EQ(places(), (Numbers{90, 100, 20, 60}));
    layout.reversed = false;
    b.Owner().Add<LayoutElement>().flexible.x = 1;
    EXPECT_EQ(places(), (Numbers{20, 100, 130, 340}));
}

TEST_F(LayoutTest, APanelGrowsWithTheTextInIt) {
    Area& panel = Add(canvas, {120, 10});
    auto& column = panel.Owner().Add<RowLayout>();
    column.direction = Direction::Vertical;
    column.setsWidth = column.setsHeight = true;
    column.padding = {10, 5, 10, 5};
    panel.Owner().Add<FitContent>().width = false;
    Area& text = Add(panel.Owner());
    text.Owner().Add<Words>();
    interface.LayOut();
    EXPECT_EQ(Rounded(text.LocalRect()), (Numbers{-50, -10, 100, 20}));
    EXPECT_NEAR(panel.LocalRect().height, 30, 0.01);
}

TEST_F(LayoutTest, ARowHasRoomForMembersThatGrowWithTheirText) {
    Area& row = Add(canvas, {900, 100}, "BottomLeft");
    row.pivot = {};
    row.Owner().Add<RowLayout>().align.x = 0;
    Area& text = Add(row.Owner());
    text.Owner().Add<Words>();
    text.Owner().Add<FitContent>().height = false;
    Area& next = Add(row.Owner());
    interface.LayOut();
    EXPECT_EQ(text.LocalRect().width, 200);
    EXPECT_EQ(next.Owner().Position().x, 250);
}

TEST_F(LayoutTest, MovingAnObjectMovesItsArea) {
    Area& coin = Add(canvas, {100, 100}, "TopRight");
    interface.LayOut();
    const Vector2 start = coin.Owner().WorldPosition();
    coin.Owner().SetWorldPosition(start - Vector2{100, 200});
    interface.LayOut();
    EXPECT_EQ(coin.Owner().WorldPosition(), start - Vector2(100, 200));
    // When the window is resized, the coin keeps its new distance from the corner in units. In pixels, the distance
    // grows with the window.
    interface.SetWindow({640, 1200}, {});
    interface.LayOut();
    EXPECT_NEAR(coin.Owner().WorldPosition().x, 640 - 100 * 640 / 540.0f, 0.1);
}

TEST_F(LayoutTest, AGridFillsItsRowsFromTheTopAndCentresTheLastRow) {
    Area& area = Add(canvas, {320, 400}, "BottomLeft");
    area.pivot = {};
    auto& grid = area.Owner().Add<GridLayout>();
    grid.spacing = {10, 20};
    grid.align = {0.5f, 1};
    for (int i = 0; i < 5; ++i) Add(area.Owner());
    interface.LayOut();
    std::string places;
    for (const auto& child : area.Owner().Children()) {
        places += std::to_string(static_cast<int>(child->Position().x)) + "," +
                  std::to_string(static_cast<int>(child->Position().y)) + " ";
    }
    EXPECT_EQ(places, "50,350 160,350 270,350 105,230 215,230 ");
}

TEST_F(LayoutTest, ATouchHitsTheTopmostVisibleGraphic) {
    Area& behind = Add(canvas, {400, 400});
    behind.Owner().Add<Plain>(interface);
    Area& front = Add(canvas, {200, 200});
    front.Owner().Add<Plain>(interface);
    const Vector2 middle{270, 600};
    EXPECT_EQ(interface.HitTest(middle), &front.Owner());
    EXPECT_EQ(interface.HitTest(middle + Vector2{80, 0}), &behind.Owner());
    EXPECT_EQ(interface.HitTest(middle + Vector2{180, 0}), nullptr);

    auto& group = front.Owner().Add<CanvasGroup>();
    group.blocksTouches = false;
    EXPECT_EQ(interface.HitTest(middle), &behind.Owner());

    group.blocksTouches = true;
    front.Owner().SetScale(0);
    EXPECT_EQ(interface.HitTest(middle), &behind.Owner());
    front.Owner().SetScale(1);
    auto& layer = front.Owner().Add<Canvas>();
    EXPECT_EQ(interface.HitTest(middle), &front.Owner());
    layer.SetEnabled(false);
    EXPECT_EQ(interface.HitTest(middle), &behind.Owner());
    front.Owner().SetActive(false);

    // Canvases are sorted by their order, wherever they are in the tree.
    Area& popup = Add(behind.Owner(), {100, 100});
    auto& top = popup.Owner().Add<Canvas>();
    top.order = 5;
    popup.Owner().Add<Plain>(interface);
    EXPECT_EQ(interface.HitTest(middle), &popup.Owner());
    top.order = -1;
    EXPECT_EQ(interface.HitTest(middle), &behind.Owner()) << "a new order applies at once";
}

}
}
