#pragma once

#include "Engine/Assets/SpriteStore.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Services/Content/Levels/Content/ContentServer.h"

namespace Game::Services::Levels::Content {

struct LevelBundle {
    Core::Levels::Level level;
    Engine::Assets::SpriteStore pictures;
};

enum class Downloading : uint8_t { Allowed, Off };

// Loads level content from the device. If the server has a newer version, downloads that first.
class BackendFilesLoader {
public:
    BackendFilesLoader(ContentStore& store, ContentServer& server, const Engine::Crypto::JsonAesCbcHmacCrypto& guard,
                       Engine::Frame& frame, Velmora::Logging::ILogger& logger);

    // Loads a list of levels from a JSON file. `fileName` does not include ".json".
    template <class T>
    Engine::Task<std::optional<T>> LoadDataFromJsonFileAsync(std::string localeCode, std::string fileName, int32_t timeout,
                                                             Downloading downloading) {
        const auto file = Find(localeCode, fileName, ContentFile::JsonExtension);
        if (!file) co_return std::nullopt;
        auto result = co_await LoadNewest(*file, timeout, downloading, [&] { return m_store.LoadRecord<T>(*file); });
        co_return std::move(result.data);
    }

    // Loads a level, or returns null. A level that is already in use is not loaded again, but shared.
    Engine::Task<std::shared_ptr<const LevelBundle>> LoadAssetBundleAsync(std::string localeCode, std::string levelId,
                                                                          int32_t timeout, Downloading downloading);

    // Returns whether the file was downloaded.
    Engine::Task<bool> TryUpdateFileAsync(std::string localeCode, std::string fileFullName, int32_t timeout);

    Engine::Task<> DeleteDownloadedFilesByLocale(std::string localeCode, std::vector<std::string> fileFullNames);
    Engine::Task<> DeleteAllDownloadedFilesByLocale(std::string localeCode);
    Engine::Task<> DeleteAllDownloadedFiles() { return m_store.DeleteAll(); }

private:
    std::optional<ContentFile> Find(const std::string& localeCode, const std::string& name, std::string_view extension = {});

    template <class Load>
    std::invoke_result_t<Load&> LoadNewest(ContentFile file, int32_t timeout, Downloading downloading, Load load) {
        // Loads the stored copy first, although Update may replace it. Loading discards a damaged copy, so that Update
        // downloads the file again.
        auto result = co_await load();
        if (downloading == Downloading::Off) co_return std::move(result);
        co_await Update(file, timeout);
        const auto hash = co_await m_store.HashOf(file);
        if (result.data && hash == result.returnedFileHash) co_return std::move(result);
        co_return co_await load();
    }

    Engine::Task<bool> Update(ContentFile file, int32_t timeout);
    Engine::Task<bool> Download(ContentFile file, std::string hash, int32_t timeout);
    Engine::Task<bool> DownloadAndKeep(ContentFile file, std::string hash, int32_t timeout);
    Engine::Task<> Wait(int32_t seconds);

    ContentStore& m_store;
    ContentServer& m_server;
    const std::shared_ptr<const Engine::Crypto::JsonAesCbcHmacCrypto> m_guard;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;

    std::map<std::pair<std::string, std::string>, std::weak_ptr<const LevelBundle>> m_bundles;
    Engine::SharedTasks<std::string, bool> m_downloads;
};

}
