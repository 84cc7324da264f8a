#include "Engine/Input/TouchInput.h"

#include <gtest/gtest.h>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"

namespace Engine {
namespace {

struct TouchInputTest : testing::Test, ITouchSurface {
    struct Touched : Component, IPointerPress, IPointerClick, IPointerDrag {
        explicit Touched(std::string& text) : log(text) {}
        void OnPointerDown(const Pointer&) override { log += "down "; }
        void OnPointerUp(const Pointer&) override { log += "up "; }
        void OnPointerClick(const Pointer&) override { log += "click "; }
        void OnBeginDrag(const Pointer&) override { log += "begin "; }
        void OnDrag(const Pointer& pointer) override {
            log += "drag" + std::to_string(static_cast<int>(pointer.moved.x)) + " ";
        }
        void OnEndDrag(const Pointer&) override { log += "end "; }
        void OnPointerCancel(const Pointer&) override { log += "lost "; }
        void OnCancelDrag(const Pointer&) override { log += "cancel "; }
        std::string& log;
    };

    TouchInputTest() {
        button.Add<Touched>(log);
        input.AddSurface(*this);
    }
    // The label of the button covers all x below 100.
    Object* HitTest(Vector2 position) override { return position.x < 100 ? &label : nullptr; }

    std::string Touch(std::initializer_list<float> path) {
        log.clear();
        auto x = path.begin();
        input.Down(0, {*x, 0});
        for (++x; x != path.end(); ++x) input.Move(0, {*x, 0});
        input.Up(0, {*(path.end() - 1), 0});
        return log;
    }

    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    std::string log;
    Object& button = world.Root().AddChild("button");
    Object& label = button.AddChild("label");
    TouchInput input{clock};
};

TEST_F(TouchInputTest, EventsGoToTheNearestParentThatHandlesThem) {
    EXPECT_EQ(Touch({5, 8}), "down up click ");
    EXPECT_EQ(Touch({5, 40, 50}), "down begin drag35 drag10 up end ");
    EXPECT_EQ(Touch({200, 5}), "");
    button.SetActive(false);
    EXPECT_EQ(Touch({5}), "");
}

TEST_F(TouchInputTest, BlockingCancelsTouchesAndIgnoresNewOnes) {
    input.Down(0, {5, 0});
    input.Down(1, {6, 0});  // ignored, because multi-touch is off
    input.SetBlocked(true);
    input.Up(0, {5, 0});
    EXPECT_EQ(log, "down lost ");
    EXPECT_EQ(Touch({5}), "");
    input.SetBlocked(false);
    EXPECT_EQ(Touch({5}), "down up click ");
}

TEST_F(TouchInputTest, AnObjectCanBeLetThroughABlock) {
    input.SetBlocked(true);
    {
        const auto open = input.LetThrough(button);
        EXPECT_EQ(Touch({5}), "down up click ");
        input.Down(0, {5, 0});
        input.SetBlocked(true);  // another block
        input.Up(0, {5, 0});
        EXPECT_EQ(log, "down up click down up click ");
    }
    EXPECT_EQ(Touch({5}), "");
}

// In this test, a button with a price can cover all other objects.
TEST_F(TouchInputTest, OnlyAPlayerWhoHasSeenAPriceCanPressIt) {
    struct PriceButton : Component, IPointerClick {
        void OnPointerClick(const Pointer&) override { ++clicks; }
        bool IgnoresStrayTaps() const override { return true; }
        int clicks = 0;
    };
    struct Screen : ITouchSurface {
        Object* HitTest(Vector2 position) override { return position.x < 100 ? shown : nullptr; }
        Object* shown = nullptr;
    };
    Object& price = button.AddChild("price");
    const auto& priceButton = price.Add<PriceButton>();
    Object& pack = world.Root().AddChild("pack");
    pack.Add<PriceButton>();
    Screen screen;
    TouchInput touches(clock);
    touches.AddSurface(screen);
    touches.AddSurface(*this);

    // t: tap, u: tap with the other thumb, o: tap beside the price, d: drag, p: the price appears, k: the price of a pack
    // appears, which opens the other price, b and e: a block begins and ends, .: 0.2 seconds pass, f: the game freezes for
    // 2 seconds, and the price appears
    const struct {
        const char* player;
        const char* actions;
        bool buys;
    } players[] = {
        {"keeps tapping", "t.t.tpt.t.t.t.t.t.t.t.t.t.t.t.t.t.t.t.t.t.t.t", false},
        {"taps slowly, and stops on seeing the price", "t...t..p.t", false},
        {"keeps tapping with two thumbs", "t..u.pt..u.t..u.t..u.t..u.t..u", false},
        {"keeps tapping with two thumbs, one of them beside the price", "t..o.pt..o.t..o.t..o.t..o.t..o.t", false},
        {"keeps tapping, and often slides", "t.t.tp.d..t.d..t.d..t.d..t", false},
        {"keeps tapping while the game freezes and the price appears", "t.tft.t.t.t", false},
        {"keeps double-tapping", "tt..ptt...tt...tt...tt...tt", false},
        {"begins to tap while the window opens and blocks all touches", "tpb.t.t.te.t.t.t.t", false},
        {"taps the price while the window opens, and tries again", "pbt.t.te.t", true},
        {"opens the window with a tap in the same place, presses too early and tries again", "tp.t...t...t", true},
        {"pauses before the tap", "t.t.tp.t......t", true},
        {"sees the price first", "p.t", true},
        {"taps the price twice, because the first tap was lost", "p.l.t", true},
        {"scrolls to the price", "d.d.dp.t", true},
        {"presses a pack, and then the way to pay", "kt.p....t", true},
        {"presses the way to pay too early, and tries again", "kt.p.t...t...t", true},
        {"keeps tapping the pack", "kt.pt.t.t.t.t.t.t.t.t.t", false},
        {"keeps tapping, and a pack appears first", "t.tkt.t.pt..t..t..t", false},
    };
    const auto touch = [&touches](float x, float end) {
        touches.Down(0, {x, 0});
        touches.Move(0, {end, 0});
        touches.Up(0, {end, 0});
    };
    for (const auto& [player, actions, buys] : players) {
        const int before = priceButton.clicks;
        for (const char action : std::string_view(actions)) {
            if (action == 't') touch(5, 5);
            if (action == 'u') touch(90, 90);
            if (action == 'o') touch(200, 200);
            if (action == 'd') touch(5, 60);
            if (action == 'l') touches.Down(0, {5, 0}), touches.Lose(0);
            if (action == 'f') clock.Advance(2);
            if (action == 'p' || action == 'f') screen.shown = &price;
            if (action == 'k') screen.shown = &pack;
            if (action == 'b' || action == 'e') touches.SetBlocked(action == 'b');
            touches.Look();
            if (action == '.') clock.Advance(0.2);
        }
        EXPECT_EQ(priceButton.clicks > before, buys) << player;
        screen.shown = nullptr;
        touches.Look();
        clock.Advance(10);
        touches.Look();
    }
}

TEST_F(TouchInputTest, ACancelledTouchCausesNoClickButTheNextTouchDoes) {
    input.Down(0, {5, 0});
    input.Lose(0);
    EXPECT_EQ(log, "down lost ");
    EXPECT_EQ(Touch({5}), "down up click ");
}

TEST_F(TouchInputTest, ACancelledTouchCancelsItsDrag) {
    input.Down(0, {5, 0});
    input.Move(0, {50, 0});
    log.clear();
    input.Lose(0);
    EXPECT_EQ(log, "lost cancel ");
}

TEST_F(TouchInputTest, AFingerThatHitsNothingDoesNotBlockOthers) {
    input.Down(1, {500, 0});
    EXPECT_EQ(Touch({5}), "down up click ");
}

TEST_F(TouchInputTest, ATapCountsIfTheFingerSlipsJustOffTheButton) { EXPECT_EQ(Touch({95, 110}), "down up click "); }

// In the shop, rows that move sideways lie in a list that moves up and down.
TEST_F(TouchInputTest, ATouchThatStopsAnOuterListDoesNotPressAButtonInAnInnerOne) {
    struct OuterList : Component, IPointerDrag {
        bool StopsMovement(const Pointer&) override { return std::exchange(isGliding, false); }
        void OnBeginDrag(const Pointer&) override {}
        void OnDrag(const Pointer&) override {}
        void OnEndDrag(const Pointer&) override {}
        bool isGliding = true;
    };
    world.Root().Add<OuterList>();
    EXPECT_EQ(Touch({5}), "");
    EXPECT_EQ(Touch({5}), "down up click ");
}

TEST_F(TouchInputTest, AnObjectMayBeDestroyedDuringItsTouch) {
    struct Ends : Component, IPointerPress {
        void OnPointerDown(const Pointer&) override { Owner().Destroy(); }
        void OnPointerUp(const Pointer&) override { ADD_FAILURE(); }
    };
    label.Add<Ends>();
    input.Down(0, {5, 0});
    frame.Run(0.02);
    input.Up(0, {500, 0});
}

}
}
