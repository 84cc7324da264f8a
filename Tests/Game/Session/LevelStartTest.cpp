#include <gtest/gtest.h>

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Lives/ILivesState.h"
#include "Game/Session/LevelStartService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Session {
namespace {

struct Lives : Services::Lives::ILivesState {
    bool isOn = true;
    bool hasOne = true;
    bool IsEnable() const override { return isOn; }
    bool HasAtLeastOneLife() const override { return hasOne; }
};

TEST(LevelStartTest, ANewLevelNeedsALifeButAContinuedOneDoesNot) {
    using enum LevelStartResult;
    Phone phone([](Engine::Container& container) { Register<Lives, Services::Lives::ILivesState>(container); });
    phone.Start();
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.SkipTutorials();
    auto& level = phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel;
    level = 5;
    phone.WaitFor(Services::Windows::WindowsNames::MainWindow);

    const auto ask = [&](const char* placement) {
        auto answer = phone.Get<LevelStartService>().CanStartLevelAsync(placement);
        phone.WaitUntil([&] { return answer.IsDone(); });
        return answer.Take();
    };
    auto& lives = phone.Get<Lives>();
    EXPECT_EQ(ask("main"), (LevelStartCheckResult{Success}));
    lives.hasOne = false;
    EXPECT_EQ(ask("main"), (LevelStartCheckResult{FailNotEnoughLife}));
    EXPECT_EQ(ask("level_failed"), (LevelStartCheckResult{FailNotEnoughLife}));
    lives.isOn = false;
    EXPECT_EQ(ask("main"), (LevelStartCheckResult{Success}));

    phone.Press("Play");
    phone.WaitFor(Services::Windows::WindowsNames::GameplayWindow);
    phone.Wait(4);
    phone.LeaveLevel();
    phone.WaitFor(Services::Windows::WindowsNames::MainWindow);
    lives.isOn = true;
    EXPECT_EQ(ask("main"), (LevelStartCheckResult{Success, true}));
    level = 100'000;
    EXPECT_EQ(ask("main"), (LevelStartCheckResult{FailHasNoLevel}));
}

}
}
