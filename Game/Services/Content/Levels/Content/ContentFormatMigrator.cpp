#include "Game/Services/Content/Levels/Content/ContentFormatMigrator.h"

#include "Engine/Files/Files.h"

namespace Game::Services::Levels::Content {

namespace fs = std::filesystem;
using Engine::Task;
using Engine::Crypto::JsonAesCbcHmacCrypto;
using Velmora::Logging::ILogger;

static constexpr const char* LogKey = "ContentFormatMigrator";
static constexpr const char* VersionKey = "BundlesCleanupMigrationVersion";
static constexpr int32_t CurrentVersion = 1;
static constexpr const char* OldAppFolderName = "Quillbrook Deck";
static constexpr const char* ContentFolderName = "TallowmereGameContent";

static void MoveOrCopy(const fs::path& source, const fs::path& destination, ILogger& logger) {
    try {
        fs::rename(source, destination);
        logger.Debug("{0} Moved directory {1} → {2}", LogKey, source.string(), destination.string());
    } catch (const fs::filesystem_error& error) {
        logger.Warning("{0} Move failed for {1}: {2}. Will fallback to copy.", LogKey, source.string(), error.what());
        const fs::path part = destination.string() + ".part";
        fs::remove_all(part);
        fs::copy(source, part, fs::copy_options::recursive);
        fs::rename(part, destination);
    }
}

// The previous `destination` is kept until the new one is complete.
static void ReplaceFolder(const fs::path& source, const fs::path& destination, ILogger& logger) {
    const fs::path aside = destination.string() + ".replaced";
    // An earlier attempt may have been interrupted after it had moved `destination` aside.
    if (fs::exists(aside) && !fs::exists(destination)) fs::rename(aside, destination);
    if (fs::exists(source)) {
        fs::remove_all(aside);
        if (fs::exists(destination)) fs::rename(destination, aside);
        try {
            MoveOrCopy(source, destination, logger);
        } catch (...) {
            if (fs::exists(aside)) fs::rename(aside, destination);
            throw;
        }
    }
    fs::remove_all(aside);
}

template <class Work>
static void ForEachFile(const fs::path& contentRoot, std::string_view extension, ILogger& logger, std::string_view failure,
                        Work work) {
    if (!fs::exists(contentRoot)) return;
    for (const auto& locale : fs::directory_iterator(contentRoot)) {
        if (!locale.is_directory()) continue;
        const std::vector<fs::directory_entry> files(fs::directory_iterator(locale.path()), {});
        for (const auto& file : files) {
            if (!file.is_regular_file() || file.path().extension() != extension) continue;
            try {
                work(file.path());
            } catch (const std::exception& error) {
                logger.Error(failure, LogKey, locale.path().filename().string(), error.what(), file.path().string());
            }
        }
    }
}

static void SealIfPlain(const fs::path& file, const JsonAesCbcHmacCrypto& guard, ILogger& logger) {
    const std::string text = Engine::Files::Read(file).value_or("");
    if (!text.starts_with('{') || !text.ends_with('}')) return;
    Engine::Files::Write(file, guard.EncryptJsonToBase64(text));
    logger.Debug("{0} Encoded JSON file: {1}", LogKey, file.string());
}

ContentFormatMigrator::ContentFormatMigrator(fs::path dataFolder, const JsonAesCbcHmacCrypto& guard, Engine::Worker& worker,
                                             Storage::PlayerPrefsStorage& preferences, ILogger& logger)
    : m_dataFolder(std::move(dataFolder)), m_guard(std::make_shared<JsonAesCbcHmacCrypto>(guard)), m_worker(worker),
      m_preferences(preferences), m_logger(logger) {}

Task<> ContentFormatMigrator::RunInitialContentMigrationAsync() {
    if (const auto version = m_preferences.Load<int32_t>(VersionKey); version > 0) {
        m_logger.Debug("{0} Content migration already applied, version: {1}", LogKey, version);
        co_return;
    }
    co_await TransferLegacyDataIfNeeded();
    co_await m_worker.Run([root = m_dataFolder / ContentFolderName, guard = m_guard, &logger = m_logger] {
        ForEachFile(root, ".assetbundle", logger, "{0} Failed to remove bundle in locale {1}: {2}, bunlde:{3}",
                    [](const fs::path& file) { fs::remove(file); });
        ForEachFile(root, ".json", logger, "{0} Failed to encode file in locale {1}: {2}",
                    [&](const fs::path& file) { SealIfPlain(file, *guard, logger); });
    });
    m_preferences.Save(VersionKey, CurrentVersion);
    m_logger.Debug("{0} Content migration done, version: {1}", LogKey, CurrentVersion);
}

Task<> ContentFormatMigrator::TransferLegacyDataIfNeeded() {
    const fs::path oldRoot = m_dataFolder.parent_path() / OldAppFolderName;
    if (!fs::exists(oldRoot)) {
        m_logger.Debug("{0} Transfer skipped: old root not found ({1})", LogKey, oldRoot.string());
        co_return;
    }
    for (const std::string name : {"Data", ContentFolderName}) {
        // Each folder is transferred only once. If it could not be moved but only copied, the old folder still exists,
        // and a second transfer would overwrite newer saves.
        const std::string doneKey = "LegacyFolderTransferred_" + name;
        if (m_preferences.Load<bool>(doneKey)) continue;
        co_await m_worker.Run([source = oldRoot / name, destination = m_dataFolder / name, &logger = m_logger] {
            ReplaceFolder(source, destination, logger);
        });
        m_preferences.Save(doneKey, true);
    }
    m_logger.Debug("{0} Legacy selected directories transferred.", LogKey);
}

}
