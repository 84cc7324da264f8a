#include <gtest/gtest.h>

#include "Engine/Interface/Image.h"
#include "Game/Account/SavePopups.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Account;
using namespace Services::Windows;
using Engine::TaskSource;
using Engine::TaskStatus;

TEST(SavePopupsTest, AWindowThatClosesWithoutAnAnswerCancelsItsQuestion) {
    for (const bool hasEnded : {false, true}) {
        TestPlayer player;
        TaskSource<bool> whichGame, isSure, isWelcome;
        player.Open(GameWindowsNames::CloudSaveConflictPopup, CloudSaveConflictPopupPayload{{}, {}, whichGame});
        player.Open(GameWindowsNames::CloudSaveOverwriteConfirmPopup, CloudSaveOverwriteConfirmPopupPayload{isSure});
        player.Open(GameWindowsNames::SocialLoginAnotherSaveFound,
                    SocialLoginAnotherSaveFoundPayload{{}, isWelcome, {}, ""});
        auto& windows = player.Get<Velmora::Windows::WindowsService>();
        std::vector<Engine::Task<>> closing;
        if (hasEnded) {
            windows.Stop();
        } else {
            for (const auto& id :
                 {GameWindowsNames::CloudSaveConflictPopup, GameWindowsNames::CloudSaveOverwriteConfirmPopup,
                  GameWindowsNames::SocialLoginAnotherSaveFound}) {
                closing.push_back(windows.CloseAsync(id));
            }
            player.Wait(1);
        }
        for (const auto* question : {&whichGame, &isSure, &isWelcome}) {
            EXPECT_EQ(question->Status(), TaskStatus::Cancelled) << hasEnded;
        }
    }
}

TEST(SavePopupsTest, TheButtonOfTheGameWithMoreLevelsIsGreen) {
    for (const int32_t cloudLevel : {5, 84}) {
        TestPlayer player;
        player.Open(GameWindowsNames::CloudSaveConflictPopup,
                    CloudSaveConflictPopupPayload{{.level = 5, .coins = 350}, {.level = cloudLevel, .coins = 1640}, {}});
        auto& layers = *player.application.world.Root().Find("Layers");
        const auto spriteOf = [&](const char* name) { return layers.Find(name)->Get<Engine::Image>()->sprite; };
        EXPECT_EQ(spriteOf("**/Device/Keep"), "button-blue");
        EXPECT_EQ(spriteOf("**/Cloud/Keep"), cloudLevel > 5 ? "button-green" : "button-blue");
        EXPECT_EQ(layers.Find("**/Cloud/Ahead")->IsActive(), cloudLevel > 5);
    }
}

}
}
