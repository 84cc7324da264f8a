#include <gtest/gtest.h>

#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Image.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Ui/DarkGround.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(PopupTest, TheGameIsAsDarkBehindSeveralWindowsAsBehindOne) {
    TestPlayer player;
    player.Open(WindowsNames::SettingsWindow);
    // How dark the given window is. Without a name: how dark the game behind all windows is.
    const auto darkness = [&player](std::string_view window = {}) {
        const auto& layer = *player.application.world.Root().Find("Layers/Popup");
        float light = 1;
        for (const auto& child : layer.Children()) {
            if (child->Get<Services::Ui::Shade>()) light *= 1 - child->Get<Engine::Image>()->color.a;
            if (child->Name() == window) light = 1;
        }
        return 1 - light;
    };
    const float dark = darkness();
    EXPECT_GT(dark, 0.5f);
    const auto staysDark = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.02) {
            player.Wait(0.01);
            ASSERT_NEAR(darkness(), dark, 0.001f) << "after " << time;
        }
    };
    auto closing = player.Get<Velmora::Windows::WindowsService>().CloseAsync(WindowsNames::SettingsWindow);
    staysDark(0.25);
    player.stage->Open(GameWindowsNames::ChangeLocalePopup);
    staysDark(0.6);
    EXPECT_EQ(darkness("ChangeLocale"), 0);
    player.stage->Open(WindowsNames::SettingsWindow);
    staysDark(0.6);
    EXPECT_NEAR(darkness("ChangeLocale"), dark, 0.001f);
    player.Press("Close");
    staysDark(0.6);
    EXPECT_EQ(darkness("ChangeLocale"), 0);
    player.Press("Close");
    player.Wait(0.5);
    EXPECT_EQ(darkness(), 0);
}

TEST(PopupTest, AButtonTouchedWhileItAppearsStillReachesItsFullSize) {
    for (const double hurry : {0.05, 0.2, 0.25, 0.3, 0.4}) {
        TestPlayer player;
        player.stage->Open(WindowsNames::SettingsWindow);
        player.Wait(hurry);
        const auto& about = player.Find("About");
        auto& touches = player.application.touches;
        touches.Down(0, about.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f}));
        player.Wait(0.05);
        EXPECT_FLOAT_EQ(about.Get<Engine::CanvasGroup>()->alpha, 1);
        touches.Up(0, {});
        player.Wait(0.5);
        EXPECT_FLOAT_EQ(about.Scale().x, 1) << "touched after " << hurry;
    }
}

TEST(PopupTest, TapsAreIgnoredEvenBeforeTheSpinnerAppears) {
    TestPlayer player;
    player.Open(WindowsNames::SettingsWindow);
    const auto& settings = player.Find("Version");
    auto& spinner = player.Get<Services::Popups::LoaderWithSpinnerPopupService>();
    auto showing = spinner.ShowAsync();
    player.Wait(0.4);
    ASSERT_TRUE(showing.IsDone());
    const auto& seen = player.Find("Spinner").Get<Engine::Image>()->color.a;
    EXPECT_EQ(seen, 0);
    EXPECT_TRUE(settings.IsActive());
    player.Press("Language");
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::ChangeLocalePopup)) << "taps are ignored while the spinner is open";
    EXPECT_TRUE(seen == 1 && settings.IsActive());
    auto closing = spinner.CloseAsync();
    player.Wait(0.1);
    player.Press("Language");
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::ChangeLocalePopup));
}

}
}
