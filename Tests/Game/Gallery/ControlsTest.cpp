#include "Tests/Game/Gallery/Visitor.h"

#include <gtest/gtest.h>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"

namespace Game::Gallery {
namespace {

using namespace Engine;

struct Shape {
    int width;
    int height;
};

// Touches the controls on a phone, a long phone and a tablet.
struct ControlsTest : testing::TestWithParam<Shape> {
    Visitor visitor{GetParam().width, GetParam().height};
    std::string Answer() {
        auto& answer = visitor.Get<Label>("Panel/Rows/Answer");
        return std::exchange(answer.text, "nothing");
    }
};
INSTANTIATE_TEST_SUITE_P(Shapes, ControlsTest, testing::Values(Shape{1080, 1920}, Shape{720, 1600}, Shape{1536, 2048}));

TEST_P(ControlsTest, AButtonIsPressedWhenTheFingerIsLiftedOverIt) {
    visitor.Open("Gallery/Controls");
    visitor.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Play was pressed");
    // A pressed button shrinks, but its whole area still counts. A small button can also be hit a little beside it.
    visitor.Tap("Panel/Rows/Play", {0.998f, 0.5f});
    EXPECT_EQ(Answer(), "Play was pressed");
    visitor.Tap("Panel/Rows/Small/Gear", {0.5f, 1.1f});
    EXPECT_EQ(Answer(), "Gear was pressed");

    visitor.Tap("Panel/Rows/Resting");
    EXPECT_EQ(Answer(), "nothing");
    visitor.Swipe(visitor.PlaceOf("Panel/Rows/Play"), {0, -300});
    EXPECT_EQ(Answer(), "nothing");
    visitor.Wait(0.5);
    EXPECT_EQ(visitor.Find("Panel/Rows/Play").Scale().x, 1);
}

TEST_P(ControlsTest, AButtonDisabledBeforeItWasShownGetsItsSpriteBack) {
    visitor.Open("Gallery/Controls");
    Object& rows = visitor.Find("Panel/Rows");
    Object& button = rows.AddChild("Button");
    button.SetActive(false);
    button.Add<Area>(visitor.application.interface);
    button.Add<Image>(visitor.application.interface).sprite = "button-blue";
    button.Add<Button>(visitor.application.tweens).unavailable = "button-grey";
    button.Get<Button>()->SetInteractable(false);
    button.SetActive(true);
    EXPECT_EQ(button.Get<Image>()->sprite, "button-grey");
    button.Get<Button>()->SetInteractable(true);
    EXPECT_EQ(button.Get<Image>()->sprite, "button-blue");
}

TEST_P(ControlsTest, SwitchesAndSlidersFollowTheFinger) {
    visitor.Open("Gallery/Controls");
    const float knobBefore = visitor.PlaceOf("Panel/Rows/Music/Toggle/Way/Knob").x;
    visitor.Tap("Panel/Rows/Music/Toggle");
    EXPECT_EQ(Answer(), "Music off");
    EXPECT_LT(visitor.PlaceOf("Panel/Rows/Music/Toggle/Way/Knob").x, knobBefore);
    visitor.Tap("Panel/Rows/Tips/Toggle");
    EXPECT_EQ(Answer(), "Tips on");

    visitor.Tap("Panel/Rows/Volume/Slider", {0.25f, 0.5f});
    EXPECT_EQ(Answer(), "Volume 25 %");
    visitor.Swipe(visitor.PlaceOf("Panel/Rows/Volume/Slider/Handle"), {3000, 0});
    EXPECT_EQ(Answer(), "Volume 100 %");
    EXPECT_NEAR(visitor.PlaceOf("Panel/Rows/Volume/Slider/Handle").x, visitor.PlaceOf("Panel/Rows/Volume/Slider", {1, 0}).x,
                1);
}

TEST_P(ControlsTest, BlockingTouchesReleasesAPressedButton) {
    visitor.Open("Gallery/Controls");
    const Vector2 place = visitor.PlaceOf("Panel/Rows/Play");
    visitor.application.touches.Down(0, place);
    visitor.Wait(0.1);
    EXPECT_LT(visitor.Find("Panel/Rows/Play").Scale().x, 1);
    visitor.application.touches.SetBlocked(true);
    visitor.application.touches.Up(0, place);
    visitor.Tap(place);
    EXPECT_EQ(visitor.Find("Panel/Rows/Play").Scale().x, 1);
    EXPECT_EQ(Answer(), "Nothing pressed yet");
    visitor.application.touches.SetBlocked(false);
    visitor.Tap(place);
    EXPECT_EQ(Answer(), "Play was pressed");
}

// As in a tutorial: the whole screen is dark except for one button.
TEST_P(ControlsTest, OnlyControlsInFrontOfTheDarkLayerCanBeTouched) {
    visitor.Open("Gallery/Controls");
    Application& application = visitor.application;
    Object& dark = visitor.Find("Panel").AddChild("Dark");
    dark.Add<Area>(application.interface).size = {5000, 5000};
    dark.Add<Canvas>().order = 1;
    dark.Add<Image>(application.interface);
    visitor.Find("Panel/Rows/Shop").Add<Canvas>().order = 2;
    visitor.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Nothing pressed yet");
    visitor.Tap("Panel/Rows/Shop");
    EXPECT_EQ(Answer(), "Shop was pressed");
    dark.Destroy();
    visitor.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Play was pressed");
}

TEST_P(ControlsTest, TouchesGoThroughAClosingPopup) {
    visitor.Open("Movement/Popup");
    int presses = 0;
    const auto pressed = visitor.Get<Button>("Popup/Panel/Video").clicked.Subscribe([&] { ++presses; });
    visitor.Tap("Popup/Panel/Video");
    visitor.Tap("Popup/Panel/Video");
    EXPECT_EQ(presses, 1);
    const Object* behind = visitor.application.interface.HitTest(visitor.PlaceOf("Popup/Panel/Video"));
    EXPECT_TRUE(behind && behind->IsBelow(visitor.Find("Ground")));
    visitor.Wait(2);
    visitor.Tap("Popup/Panel/Video");
    EXPECT_EQ(presses, 2);
}

TEST_P(ControlsTest, ARewardFliesToItsCounter) {
    visitor.Open("Gallery/Win");
    visitor.Tap("Next");
    const auto coin = visitor.PlaceOf("Coin");
    visitor.Wait(0.2);
    EXPECT_GT(visitor.PlaceOf("Coin").y, coin.y);
    visitor.Wait(2);
    EXPECT_EQ(visitor.Get<Label>("Safe/TopBar/Coins").text, "2 570");
    EXPECT_FALSE(visitor.Find("Coin").IsActive());
}

TEST_P(ControlsTest, ASwipedPageKeepsScrollingAndSpringsBackAtItsEnds) {
    visitor.Open("Gallery/Shop");
    auto& page = visitor.Get<ScrollView>("Page");
    auto& offers = visitor.Get<ScrollView>("Page/Content/Offers");
    const Vector2 place = visitor.PlaceOf("Page/Content/Offers");

    // A swipe along the row scrolls the row. A swipe across it scrolls the page.
    visitor.Swipe(place, {-250, 10});
    const float thrown = offers.Position();
    EXPECT_GT(thrown, 0);
    EXPECT_EQ(page.Position(), 0);
    visitor.Wait(0.2);
    EXPECT_GT(offers.Position(), thrown);
    visitor.Wait(3);
    EXPECT_LE(offers.Position(), offers.End());

    visitor.Swipe(place, {10, 400});
    EXPECT_GT(page.Position(), 0);
    visitor.Wait(5);
    EXPECT_LE(page.Position(), page.End());

    visitor.Swipe(place, {0, -900});
    visitor.Swipe(place, {0, -900});
    EXPECT_LT(page.Position(), 0);
    visitor.Wait(2);
    EXPECT_EQ(page.Position(), 0);
}

TEST_P(ControlsTest, ATouchStopsAScrollingListWithoutPressingAButton) {
    visitor.Open("Gallery/Rivals");
    auto& list = visitor.Get<ScrollView>("Panel/List");
    const Vector2 buttons = visitor.PlaceOf("Panel/List/Content/ListRow/Greet");
    const auto greeted = [&] {
        int count = 0;
        list.content->Owner().ForEach<Label>([&](Label& label) { count += label.text == "Hello!"; });
        return count;
    };
    visitor.Swipe(buttons, {0, 700});
    visitor.Tap(buttons);
    const float stopped = list.Position();
    visitor.Wait(0.5);
    EXPECT_EQ(list.Position(), stopped);
    EXPECT_EQ(greeted(), 0);

    list.SetPosition(0);
    visitor.Tap(buttons);
    EXPECT_EQ(greeted(), 1);
}

TEST_P(ControlsTest, ALongListNeedsFewObjects) {
    visitor.Open("Gallery/Rivals");
    auto& content = visitor.Find("Panel/List/Content");
    const auto lastSeen = [&] {
        float lowest = 1e9f;
        std::string text;
        for (const auto& row : content.Children()) {
            const float y = row->WorldPosition().y;
            if (!row->IsActive() || y > lowest) continue;
            lowest = y;
            text = row->Find("Name")->Get<Label>()->text;
        }
        return text;
    };
    const size_t objects = content.Children().size();
    EXPECT_LT(objects, 20u);
    EXPECT_NE(lastSeen(), "");

    content.Get<RecyclingList>()->ScrollTo(999);
    visitor.Wait(0.1);
    EXPECT_EQ(lastSeen(), "1000. lion");
    EXPECT_LE(content.Children().size(), objects + 1);

    content.Get<RecyclingList>()->Show(3);
    visitor.Wait(2);
    EXPECT_EQ(lastSeen(), "3. koala");
}

}
}
