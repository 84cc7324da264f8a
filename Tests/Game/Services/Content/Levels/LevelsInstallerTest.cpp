/*
 * Builds the level services from a container and checks the levels that ship with the game. Logs,
 * web client, configuration, network and storage are registered before InstallLevels, then the
 * provider is taken from the container and initialised for English. The first ten levels are
 * loaded, and each word with an icon must have two sprites, named with (L) and (S).
 */
#include "Game/Services/Content/Levels/LevelsInstaller.h"

#include <gtest/gtest.h>

#include "Engine/Web/Client.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/InternetReachability/NoNetwork.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Modules/Logging/LogManager.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"

namespace Game::Services::Levels {
namespace {

TEST(LevelsInstallerTest, ShippedLevelsComeWithTheirPictures) {
    // Declared first, so that it is destroyed last, after the log manager and the container that
    // use its path.
    const Engine::TemporaryFolder folder;
    Velmora::Logging::LogManager logs(folder.Path(), Velmora::Logging::InTerminal::No);
    Engine::LiveFrame live;
    Engine::Web::Client client(live.frame);
    InternetReachability::NoNetwork network;
    Configuration::GameplayRemoteConfigs configuration;

    Engine::Container container;
    container.Instance(live.frame);
    container.Instance(logs);
    container.Instance(client);
    container.Instance(configuration);
    Configuration::RegisterSections(container);
    container.Instance(network)
        .As<InternetReachability::IInternetReachabilityProvider, InternetReachability::IServerReachabilityProvider>();
    Storage::InstallStorage(container, folder.Path());
    InstallLevels(container, folder.Path(), "");

    auto& levels = container.Get<LevelProvider>();
    live.Finish(levels.InitAsync("en"));
    ASSERT_GE(levels.BasicMapLevels().size(), 80u);
    int pictures = 0;
    for (int32_t index = 0; index < 10; ++index) {
        const auto level = live.Finish(levels.LoadActualLevelDataAsync(index));
        ASSERT_TRUE(level) << index;
        // LevelDifficulty takes no index and speaks of the level loaded last, so it must agree
        // with the lookup by index.
        EXPECT_EQ(levels.LevelDifficulty(), levels.GetLevelDifficulty(index));
        for (const auto& category : level->level.categories) {
            for (const auto& word : category.wordsData) {
                if (!word.icon) continue;
                ++pictures;
                EXPECT_TRUE(level->pictures->FindSprite(word.wordId + "(L)")) << index << ": " << word.wordId;
                EXPECT_TRUE(level->pictures->FindSprite(word.wordId + "(S)")) << index << ": " << word.wordId;
            }
        }
    }
    // Without this check the test would also pass if no word had an icon.
    EXPECT_GT(pictures, 0);
}

}
}
