#include "Game/Flow/GameProgram.h"

#include <gtest/gtest.h>

#include "Engine/Application/Arguments.h"

namespace Game::Flow {
namespace {

TEST(GameProgramTest, WrongOptionsAreExplained) {
    struct Case {
        std::vector<std::string> options;
        const char* message;
    };
    const Case cases[] = {
        {{"--level", "5", "--look", "blue"}, "--look must be classic or new, not 'blue'."},
        {{"--level", "5", "--language", "xx"}, "There are no levels in the language 'xx'."},
        {{"--level", "5", "--data", "saves"},
         "--data cannot be used with --level, which starts with a new player and keeps no data."},
    };
    for (const Case& c : cases) {
        std::vector<std::string> words{"quillbrook", "--screenshot", "unused.png"};
        words.insert(words.end(), c.options.begin(), c.options.end());
        std::vector<char*> values;
        for (std::string& word : words) values.push_back(word.data());
        try {
            RunGame(Engine::Arguments(static_cast<int>(values.size()), values.data()));
            ADD_FAILURE() << "no error, but expected: " << c.message;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), c.message);
        }
    }
}

}
}
