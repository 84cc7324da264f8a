#include "Game/Flow/GameProgram.h"

#include <gtest/gtest.h>

#include "Engine/Application/Arguments.h"
#include "Engine/Composition/Container.h"
#include "Engine/Files/Files.h"
#include "Engine/Frame/Frame.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Game::Flow {
namespace {

int RunWith(std::vector<std::string> options, const std::function<void(Engine::Container&)>& change = {}) {
    options.insert(options.begin(), "quillbrook");
    std::vector<char*> values;
    for (std::string& option : options) values.push_back(option.data());
    return RunGame(Engine::Arguments(static_cast<int>(values.size()), values.data()), change);
}

TEST(GameProgramTest, TheLogContainsErrorsThatNoCallerHandles) {
    const Engine::TemporaryFolder folder;
    const std::string path = folder.Path().string();
    RunWith({"--data", path, "--screenshot", path + "/picture.png", "--at", "0.1"}, [](Engine::Container& services) {
        services.Get<Engine::Frame>().Post([] { throw std::runtime_error("The shop is on fire"); });
    });
    const std::string log = Engine::Files::Read(folder.Path() / "Current.log").value_or("");
    EXPECT_NE(log.find("[error] [Global] Unhandled exception: The shop is on fire"), std::string::npos) << log;
}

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
        std::vector<std::string> options{"--screenshot", "unused.png"};
        options.insert(options.end(), c.options.begin(), c.options.end());
        try {
            RunWith(std::move(options));
            ADD_FAILURE() << "no error, but expected: " << c.message;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), c.message);
        }
    }
}

}
}
