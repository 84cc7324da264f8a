#include "Tests/Game/Gallery/SceneDriver.h"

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

struct ControlsTest : testing::TestWithParam<Shape> {
    SceneDriver driver{GetParam().width, GetParam().height};
    std::string Answer() {
        auto& answer = driver.Get<Label>("Panel/Rows/Answer");
        return std::exchange(answer.text, "nothing");
    }
};
INSTANTIATE_TEST_SUITE_P(Shapes, ControlsTest, testing::Values(Shape{1080, 1920}, Shape{720, 1600}, Shape{1536, 2048}));

TEST_P(ControlsTest, AButtonIsPressedWhenTheFingerIsLiftedOverIt) {
    driver.Open("Gallery/Controls");
    driver.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Play was pressed");
    // A pressed button shrinks, but still reacts in its original area. A small button also reacts to taps beside it.
    driver.Tap("Panel/Rows/Play", {0.998f, 0.5f});
    EXPECT_EQ(Answer(), "Play was pressed");
    driver.Tap("Panel/Rows/Small/Gear", {0.5f, 1.1f});
    EXPECT_EQ(Answer(), "Gear was pressed");

    driver.Tap("Panel/Rows/Resting");
    EXPECT_EQ(Answer(), "nothing");
    driver.Swipe(driver.PlaceOf("Panel/Rows/Play"), {0, -300});
    EXPECT_EQ(Answer(), "nothing");
    driver.Wait(0.5);
    EXPECT_EQ(driver.Find("Panel/Rows/Play").Scale().x, 1);
}

TEST_P(ControlsTest, EnablingAButtonRestoresItsSpriteEvenIfItWasDisabledWhileHidden) {
    driver.Open("Gallery/Controls");
    Object& rows = driver.Find("Panel/Rows");
    Object& button = rows.AddChild("Button");
    button.SetActive(false);
    button.Add<Area>(driver.application.interface);
    button.Add<Image>(driver.application.interface).sprite = "button-blue";
    button.Add<Button>(driver.application.tweens).unavailable = "button-grey";
    button.Get<Button>()->SetInteractable(false);
    button.SetActive(true);
    EXPECT_EQ(button.Get<Image>()->sprite, "button-grey");
    button.Get<Button>()->SetInteractable(true);
    EXPECT_EQ(button.Get<Image>()->sprite, "button-blue");
}

TEST_P(ControlsTest, ATapFlipsASwitchAndASliderFollowsTheFinger) {
    driver.Open("Gallery/Controls");
    const float knobBefore = driver.PlaceOf("Panel/Rows/Music/Toggle/Way/Knob").x;
    driver.Tap("Panel/Rows/Music/Toggle");
    EXPECT_EQ(Answer(), "Music off");
    EXPECT_LT(driver.PlaceOf("Panel/Rows/Music/Toggle/Way/Knob").x, knobBefore);
    driver.Tap("Panel/Rows/Tips/Toggle");
    EXPECT_EQ(Answer(), "Tips on");

    driver.Tap("Panel/Rows/Volume/Slider", {0.25f, 0.5f});
    EXPECT_EQ(Answer(), "Volume 25 %");
    driver.Swipe(driver.PlaceOf("Panel/Rows/Volume/Slider/Handle"), {3000, 0});
    EXPECT_EQ(Answer(), "Volume 100 %");
    EXPECT_NEAR(driver.PlaceOf("Panel/Rows/Volume/Slider/Handle").x, driver.PlaceOf("Panel/Rows/Volume/Slider", {1, 0}).x,
                1);
}

TEST_P(ControlsTest, APressedButtonIsReleasedWhenTouchesAreBlocked) {
    driver.Open("Gallery/Controls");
    const Vector2 place = driver.PlaceOf("Panel/Rows/Play");
    driver.application.touches.Down(0, place);
    driver.Wait(0.1);
    EXPECT_LT(driver.Find("Panel/Rows/Play").Scale().x, 1);
    driver.application.touches.SetBlocked(true);
    driver.application.touches.Up(0, place);
    driver.Tap(place);
    EXPECT_EQ(driver.Find("Panel/Rows/Play").Scale().x, 1);
    EXPECT_EQ(Answer(), "Nothing pressed yet");
    driver.application.touches.SetBlocked(false);
    driver.Tap(place);
    EXPECT_EQ(Answer(), "Play was pressed");
}

TEST_P(ControlsTest, OnlyControlsInFrontOfTheDarkLayerCanBeTouched) {
    driver.Open("Gallery/Controls");
    Application& application = driver.application;
    Object& dark = driver.Find("Panel").AddChild("Dark");
    dark.Add<Area>(application.interface).size = {5000, 5000};
    dark.Add<Canvas>().order = 1;
    dark.Add<Image>(application.interface);
    driver.Find("Panel/Rows/Shop").Add<Canvas>().order = 2;
    driver.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Nothing pressed yet");
    driver.Tap("Panel/Rows/Shop");
    EXPECT_EQ(Answer(), "Shop was pressed");
    dark.Destroy();
    driver.Tap("Panel/Rows/Play");
    EXPECT_EQ(Answer(), "Play was pressed");
}

// The popup of this scene closes when its button is pressed, and opens again a second later.
TEST_P(ControlsTest, TouchesGoThroughAClosingPopup) {
    driver.Open("Movement/Popup");
    int presses = 0;
    const auto pressed = driver.Get<Button>("Popup/Panel/Video").clicked.Subscribe([&] { ++presses; });
    driver.Tap("Popup/Panel/Video");
    driver.Tap("Popup/Panel/Video");
    EXPECT_EQ(presses, 1);
    const Object* behind = driver.application.interface.HitTest(driver.PlaceOf("Popup/Panel/Video"));
    EXPECT_TRUE(behind && behind->IsBelow(driver.Find("Ground")));
    driver.Wait(2);
    driver.Tap("Popup/Panel/Video");
    EXPECT_EQ(presses, 2);
}

TEST_P(ControlsTest, ARewardFliesToItsCounter) {
    driver.Open("Gallery/Win");
    driver.Tap("Next");
    const auto coin = driver.PlaceOf("Coin");
    driver.Wait(0.2);
    EXPECT_GT(driver.PlaceOf("Coin").y, coin.y);
    driver.Wait(2);
    EXPECT_EQ(driver.Get<Label>("Safe/TopBar/Coins").text, "2 570");
    EXPECT_FALSE(driver.Find("Coin").IsActive());
}

TEST_P(ControlsTest, ASwipedPageKeepsScrollingAndSpringsBackAtItsEnds) {
    driver.Open("Gallery/Shop");
    auto& page = driver.Get<ScrollView>("Page");
    auto& offers = driver.Get<ScrollView>("Page/Content/Offers");
    const Vector2 place = driver.PlaceOf("Page/Content/Offers");

    driver.Swipe(place, {-250, 10});
    const float thrown = offers.Position();
    EXPECT_GT(thrown, 0);
    EXPECT_EQ(page.Position(), 0);
    driver.Wait(0.2);
    EXPECT_GT(offers.Position(), thrown);
    driver.Wait(3);
    EXPECT_LE(offers.Position(), offers.End());

    driver.Swipe(place, {10, 400});
    EXPECT_GT(page.Position(), 0);
    driver.Wait(5);
    EXPECT_LE(page.Position(), page.End());

    driver.Swipe(place, {0, -900});
    driver.Swipe(place, {0, -900});
    EXPECT_LT(page.Position(), 0);
    driver.Wait(2);
    EXPECT_EQ(page.Position(), 0);
}

TEST_P(ControlsTest, ATouchStopsAScrollingListWithoutPressingAButton) {
    driver.Open("Gallery/Rivals");
    auto& list = driver.Get<ScrollView>("Panel/List");
    const Vector2 buttons = driver.PlaceOf("Panel/List/Content/ListRow/Greet");
    const auto greeted = [&] {
        int count = 0;
        list.content->Owner().ForEach<Label>([&](Label& label) { count += label.text == "Hello!"; });
        return count;
    };
    driver.Swipe(buttons, {0, 700});
    driver.Tap(buttons);
    const float stopped = list.Position();
    driver.Wait(0.5);
    EXPECT_EQ(list.Position(), stopped);
    EXPECT_EQ(greeted(), 0);

    list.SetPosition(0);
    driver.Tap(buttons);
    EXPECT_EQ(greeted(), 1);
}

TEST_P(ControlsTest, ALongListNeedsFewObjects) {
    driver.Open("Gallery/Rivals");
    auto& content = driver.Find("Panel/List/Content");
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
    driver.Wait(0.1);
    EXPECT_EQ(lastSeen(), "1000. lion");
    EXPECT_LE(content.Children().size(), objects + 1);

    content.Get<RecyclingList>()->Show(3);
    driver.Wait(2);
    EXPECT_EQ(lastSeen(), "3. koala");
}

}
}
