#include "Game/SingleLevel/SolverPlayer.h"

#include <gtest/gtest.h>

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::SingleLevel {
namespace {

// Level 0 is the tutorial.
TEST(SolverTest, TheSolverWinsLevelsInBothLooks) {
    for (const int32_t level : {0, 1, 27}) {
        for (const bool useNewUI : {false, true}) {
            SCOPED_TRACE("level " + std::to_string(level + 1) + (useNewUI ? ", new look" : ""));
            Phone phone;
            phone.level = level;
            phone.useNewUI = useNewUI;
            phone.Start();
            const SolverPlayer solver(phone.Services());
            const auto& progress = phone.Get<Services::Saves::UserDataService>().Data().userProgress;
            phone.WaitUntil([&] { return progress.currentLevel == level; });
            phone.WaitUntil([&] { return progress.currentLevel == level + 1; }, 240);
        }
    }
}

}
}
