#pragma once

#include "Game/Services/Content/Levels/Content/BackendFilesLoader.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Configuration {
struct GameplayRemoteConfigs;
}

namespace Game::Services::Levels {

// The levels as the newest level map that can be had lists them. A level comes from the device if it is there; the next ones
// are downloaded while the player plays.
class LevelProvider : public ILevelProvider {
public:
    LevelProvider(Content::BackendFilesLoader& loader, const Configuration::GameplayRemoteConfigs& configuration,
                  InternetReachability::IServerReachabilityProvider& server, Storage::PlayerPrefsStorage& preferences,
                  Engine::Frame& frame, Velmora::Logging::ILogger& logger);

    // Loads the list of levels of a language, the first time that it is called. The server is asked only if the device has none;
    // there is none if nothing can be read.
    Engine::Task<> InitAsync(std::string localeCode);

    // Changes to another language once its list and the level at `index` are loaded. Otherwise, or if it is cancelled,
    // everything stays as it was.
    Engine::Task<bool> TrySafelyReinitAsync(std::string localeCode, int32_t index, Engine::CancellationToken token = {});

    // Brings a new list of levels, if the server has one. To be run beside the game.
    Engine::Task<> DownloadLevelMapAsync();
    // The same, and then the next few levels from a place on that the device has not.
    Engine::Task<> DownloadNextLevelsAsync(int32_t firstIndex);

    Engine::Task<std::optional<LevelToPlay>> LoadActualLevelDataAsync(int32_t index) override;
    std::span<const LevelMapElement> BasicMapLevels() const override;
    Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t index) const override;
    Core::Levels::LevelDifficulty LevelDifficulty() const override;
    int32_t LevelID() const override { return m_current ? m_current->level.levelId : -1; }

private:
    // Whoever works with a list keeps it, so that a newer one may take its place meanwhile.
    struct LocaleLevels {
        std::string localeCode = "en";
        std::shared_ptr<const LevelMapData> map;
    };

    Engine::Task<LocaleLevels> LoadBasicLevelMapDataAsync(std::string localeCode, int32_t timeout,
                                                          Content::Downloading downloading = Content::Downloading::Allowed);
    Engine::Task<std::optional<LevelMapData>> LoadNewestLevelMap(std::string localeCode, int32_t timeout,
                                                                 Content::Downloading downloading);
    Engine::Task<std::optional<LevelToPlay>> LoadLevelOrNextAsync(LocaleLevels levels, int32_t index);
    Engine::Task<std::optional<LevelToPlay>> LoadLevelAsync(LocaleLevels levels, int32_t index);
    Core::Levels::LevelDifficulty DifficultyOf(const LevelMapElement& entry) const;

    Content::BackendFilesLoader& m_loader;
    const Configuration::GameplayRemoteConfigs& m_configuration;
    InternetReachability::IServerReachabilityProvider& m_server;
    Storage::PlayerPrefsStorage& m_preferences;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;

    bool m_isInitialized = false;
    LocaleLevels m_levels;
    std::optional<LevelToPlay> m_current;
};

}
