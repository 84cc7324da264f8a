#pragma once

#include "Game/Services/Content/Levels/Content/BackendFilesLoader.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Configuration {
struct GameplayRemoteConfigs;
}

namespace Game::Services::Levels {

class LevelProvider : public ILevelProvider {
public:
    LevelProvider(Content::BackendFilesLoader& loader, const Configuration::GameplayRemoteConfigs& configuration,
                  InternetReachability::IServerReachabilityProvider& server, Storage::PlayerPrefsStorage& preferences,
                  Engine::Frame& frame, Velmora::Logging::ILogger& logger);

    // Loads the list of levels of a language. Asks the server only if the device has no list. Does nothing when called
    // again.
    Engine::Task<> InitAsync(std::string localeCode);

    // Changes to another language after loading its list of levels and the level at `index`. If that level is not
    // available, one of the next two is loaded instead. Returns false and changes nothing if the loading fails or is
    // cancelled.
    Engine::Task<bool> TrySafelyReinitAsync(std::string localeCode, int32_t index, Engine::CancellationToken token = {});

    // Downloads the list of levels if the server has a newer one, and changes to it.
    Engine::Task<> DownloadLevelMapAsync();
    // Calls DownloadLevelMapAsync. Then downloads up to three levels that are missing or outdated on the device,
    // starting at `firstIndex`.
    Engine::Task<> DownloadNextLevelsAsync(int32_t firstIndex);

    Engine::Task<std::optional<LevelToPlay>> LoadActualLevelDataAsync(int32_t index) override;
    std::span<const LevelMapElement> BasicMapLevels() const override;
    Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t index) const override;
    Core::Levels::LevelDifficulty LevelDifficulty() const override;
    int32_t LevelID() const override { return m_current ? m_current->level.levelId : -1; }

private:
    // Tasks work with a copy, because `m_levels` may change while they wait.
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
