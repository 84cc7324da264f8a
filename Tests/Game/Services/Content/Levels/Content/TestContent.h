#pragma once

#include <gtest/gtest.h>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Content/Levels/LevelFile.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Platform/Backend/Server.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Levels::Content {

// A level whose only word is its version.
struct TestLevel {
    int32_t id = 0;
    std::string version;
};

// Writes levels, their map and manifests as the build does. The levels are always encrypted, the map and the manifests
// only if the form is `Sealed`.
class TestContent {
public:
    enum class Form : uint8_t { Sealed, Plain };

    TestContent(std::filesystem::path contentFolder, Form form) : m_folder(std::move(contentFolder)), m_form(form) {}

    void Write(const std::vector<TestLevel>& levels, const std::string& mapName = "BasicLevelMap") const {
        LevelMapData map;
        FilesManifest manifest;
        for (const TestLevel& level : levels) {
            const std::string id = std::to_string(level.id);
            map.levels.push_back({.id = id, .type = "1"});
            manifest.files.push_back({id + ".assetbundle", level.version});
            Engine::Files::Write(m_folder / (id + ".assetbundle"), Bundle(level));
        }
        const std::string mapJson = Engine::ToJson(map);
        manifest.files.push_back({mapName + ".json", Engine::Crypto::Md5(mapJson)});
        WriteJson(mapName, mapJson);
        WriteJson("FilesManifest", Engine::ToJson(manifest));
        WriteJson("FilesManifestHash", Engine::ToJson(FilesManifestHash{Engine::Crypto::Md5(Engine::ToJson(manifest))}));
    }

    static std::string Bundle(const TestLevel& test) {
        const Core::Levels::Level level{.levelId = test.id,
                                        .movesLimit = 20,
                                        .categories = {{.categoryId = "A", .wordsData = {{.wordId = test.version}}}}};
        const auto bytes =
            Engine::Assets::BundleFile{.texts = {{"level", Guard().EncryptJsonToBase64(Engine::ToJson(level))}}}.Write();
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    static std::string VersionOf(const Core::Levels::Level& level) { return level.categories.at(0).wordsData.at(0).wordId; }
    static Engine::Crypto::JsonAesCbcHmacCrypto Guard() {
        return Engine::Crypto::JsonAesCbcHmacCrypto(Storage::StorageParts::Key());
    }

private:
    void WriteJson(const std::string& name, const std::string& json) const {
        Engine::Files::Write(m_folder / (name + ".json"), m_form == Form::Sealed ? Guard().EncryptJsonToBase64(json) : json);
    }

    std::filesystem::path m_folder;
    Form m_form;
};

// One run of the application. A test can destroy a run at any moment, as if the process were killed.
struct LevelsRun : InternetReachability::IInternetReachabilityProvider, InternetReachability::IServerReachabilityProvider {
    LevelsRun(const std::filesystem::path& device, const std::string& contentUrl)
        : store({device / "Application", device / "Data"}, guard, worker, log),
          preferencesFile(device / "preferences.json", live.errors) {
        configuration.levelMapFileNamesEn.basic = "BasicLevelMap.json";
        configuration.contentDownloadConfig.baseUrl = contentUrl;
    }

    bool IsReachable() const override { return isOnline; }
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken) override { co_return isOnline; }

    // Loads the level at this index. Returns its version, or an empty string if there is no level.
    std::string Play(int32_t index) {
        const auto level = live.Finish(provider.LoadActualLevelDataAsync(index));
        return level ? TestContent::VersionOf(level->level) : "";
    }

    bool isOnline = true;
    Configuration::GameplayRemoteConfigs configuration;
    Velmora::Logging::LogRecorder log;
    Engine::LiveFrame live;
    Engine::Worker worker{live.frame};
    Engine::Crypto::JsonAesCbcHmacCrypto guard = TestContent::Guard();
    ContentStore store;
    Engine::Web::Client client{live.frame};
    ContentServer server{{}, configuration.contentDownloadConfig, client, *this, *this, store, log};
    BackendFilesLoader loader{store, server, guard, live.frame, log};
    Engine::Files::Preferences preferencesFile;
    Storage::PlayerPrefsStorage preferences{preferencesFile};
    LevelProvider provider{loader, configuration, *this, preferences, live.frame, log};
};

}
