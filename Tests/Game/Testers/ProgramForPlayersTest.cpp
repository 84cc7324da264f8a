#include <gtest/gtest.h>

#include <functional>

#include "Engine/Files/Files.h"

namespace {

std::string ReadProgram(const char* name) {
    return Engine::Files::Read(std::filesystem::canonical("/proc/self/exe").parent_path() / name).value_or("");
}

bool Holds(const std::string& program, std::string_view text) {
    return std::search(program.begin(), program.end(), std::boyer_moore_horspool_searcher(text.begin(), text.end())) !=
           program.end();
}

TEST(ProgramForPlayersTest, TheProgramForPlayersHasNoTesterToolsAndNoGallery) {
    const std::string ours = ReadProgram("quillbrook");
    const std::string forPlayers = ReadProgram("quillbrook-for-players");
    EXPECT_TRUE(Holds(forPlayers, "GameApplication"));
    for (const char* trace : {"InstallTesters", "Add 1000 coins", "Testers/QuickCheats", "QA_QuickCheats_PinnedIds",
                              "IsoNineSliceRenderer", "SpriteShapeController"}) {
        EXPECT_TRUE(Holds(ours, trace)) << trace;
        EXPECT_FALSE(Holds(forPlayers, trace)) << trace;
    }
}

}
