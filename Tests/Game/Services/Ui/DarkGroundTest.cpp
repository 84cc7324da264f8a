#include <gtest/gtest.h>

#include "Engine/Interface/Image.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Tests/Game/Windows/Player.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(DarkGroundTest, ItStaysWhileOneWindowFollowsAnother) {
    Player player;
    player.Open(WindowsNames::SettingsWindow);
    const auto& ground = *player.application.world.Root().Find("Layers/Popup/Ground")->Get<Engine::Image>();
    const float dark = ground.color.a;
    EXPECT_GT(dark, 0.5f);
    const auto staysDark = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.02) {
            player.Wait(0.01);
            ASSERT_FLOAT_EQ(ground.color.a, dark);
        }
    };
    auto closing = player.Get<Velmora::Windows::WindowsService>().CloseAsync(WindowsNames::SettingsWindow);
    staysDark(0.25);
    player.stage->Open(GameWindowsNames::ChangeLocalePopup);
    staysDark(0.6);
    player.stage->Open(WindowsNames::SettingsWindow);
    staysDark(0.6);
    player.Press("Close");
    staysDark(0.6);
    player.Press("Close");
    player.Wait(0.5);
    EXPECT_FALSE(ground.Owner().IsActive());
}

}
}
