#include "Game/Services/Content/Levels/LevelList.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Game::Services::Levels {
namespace {

// `ListLevels` prints a line for each level. The line contains "lost" if the solver cannot win the level.
TEST(LevelListTest, EveryShippedLevelOpensAndCanBeWon) {
    constexpr std::pair<const char*, int> Languages[] = {{"en", 360}, {"de", 360}, {"es", 360}};
    for (const auto& [language, levels] : Languages) {
        std::string program = "quillbrook", option = "--levels", code = language;
        char* words[] = {program.data(), option.data(), code.data()};
        testing::internal::CaptureStdout();
        EXPECT_EQ(ListLevels(Engine::Arguments(3, words)), 0);
        const std::string list = testing::internal::GetCapturedStdout();
        EXPECT_GE(std::ranges::count(list, '\n'), 1 + levels) << list;
        EXPECT_EQ(list.find("lost"), std::string::npos) << list;
    }
}

}
}
