#include <gtest/gtest.h>

#include <algorithm>

#include "Tests/Game/Gallery/SceneDriver.h"

namespace Game::Gallery {
namespace {

// The share of the pixels that change in the next frame, from 0 to 1.
double ChangeInNextFrame(SceneDriver& driver) {
    const Engine::Drawing::Image before = driver.application.DrawToImage();
    driver.Wait(SceneDriver::FrameTime);
    const Engine::Drawing::Image after = driver.application.DrawToImage();
    const auto old = before.Pixels(), now = after.Pixels();
    size_t changes = 0;
    for (size_t i = 0; i < old.size(); ++i) changes += old[i] != now[i];
    return static_cast<double>(changes) / static_cast<double>(old.size());
}

// Players leave these screens open, so they must not use much battery. All slow animations are updated in the same
// frames, and the frames between must show hardly any change.
TEST(ScreensAtRestTest, ScreensHardlyChangeBetweenUpdatesOfSlowAnimations) {
    constexpr double Allowed = 0.001;
    SceneDriver driver;
    for (const char* scene : {"Gallery/Home", "Gallery/Home_NewUi", "Town/village half built", "Window/PauseWindow",
                              "Window/NoMovesPopupV2", "Window/StarterBoosterSelectionPopup", "Window/RateUsStars"}) {
        driver.Open(scene);
        driver.Wait(10);
        double least = 1;
        // Now and then, something bounces for half a second.
        for (int moment = 0; moment < 5 && least >= Allowed; ++moment) {
            if (moment > 0) driver.Wait(0.7);
            for (int frame = 0; frame < 4; ++frame) least = std::min(least, ChangeInNextFrame(driver));
        }
        EXPECT_LT(least, Allowed) << scene;
    }
}

}
}
