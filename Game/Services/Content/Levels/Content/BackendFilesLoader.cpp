#include "Game/Services/Content/Levels/Content/BackendFilesLoader.h"

#include "Engine/Assets/BundleFile.h"
#include "Engine/Tasks/Together.h"
#include "Game/Services/Content/Levels/LevelFile.h"

namespace Game::Services::Levels::Content {

using Engine::Task;
using Velmora::Logging::LogLevel;
using BundlePointer = std::shared_ptr<const LevelBundle>;

static std::shared_ptr<LevelBundle> ReadBundle(const std::string& bytes, const Engine::Crypto::JsonAesCbcHmacCrypto& guard,
                                               const std::filesystem::path& sharedPictures) {
    std::string problem = "it contains no level";
    auto file = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem);
    auto level = file ? ReadLevel(*file, guard) : std::nullopt;
    if (!level) throw std::runtime_error(problem);
    auto bundle = std::make_shared<LevelBundle>();
    bundle->level = *std::move(level);
    AddPictures(bundle->pictures, *std::move(file), sharedPictures);
    return bundle;
}

BackendFilesLoader::BackendFilesLoader(ContentStore& store, ContentServer& server,
                                       const Engine::Crypto::JsonAesCbcHmacCrypto& guard, Engine::Frame& frame,
                                       Velmora::Logging::ILogger& logger)
    : m_store(store), m_server(server), m_guard(std::make_shared<Engine::Crypto::JsonAesCbcHmacCrypto>(guard)),
      m_frame(frame), m_logger(logger), m_downloads(frame.Errors()) {}

std::optional<ContentFile> BackendFilesLoader::Find(const std::string& localeCode, const std::string& name,
                                                    std::string_view extension) {
    // An empty name must be rejected here: with the extension it would be valid, for example ".json".
    auto file = name.empty() ? std::nullopt : ContentFile::Find(localeCode, name + std::string(extension));
    if (!file) m_logger.Error("BackendFilesLoader: Передано пустое имя локали или файла! <{0}/{1}>", localeCode, name);
    return file;
}

Task<BundlePointer> BackendFilesLoader::LoadAssetBundleAsync(std::string localeCode, std::string levelId, int32_t timeout,
                                                             Downloading downloading) {
    const auto file = Find(localeCode, levelId, ContentFile::BundleExtension);
    if (!file) co_return nullptr;
    auto& shared = m_bundles[{file->Locale(), levelId}];
    if (auto bundle = shared.lock()) {
        m_logger.Debug("BackendFilesLoader: Бандл <{0}/{1}> взят из кэша;", localeCode, levelId);
        co_return bundle;
    }

    const auto load = [&] {
        return m_store.Load(*file, [guard = m_guard, pictures = m_store.IncludedFolder() / SharedPicturesFolder](
                                       const std::string& bytes) { return ReadBundle(bytes, *guard, pictures); });
    };
    auto result = co_await LoadNewest(*file, timeout, downloading, load);
    if (!result.data) {
        // If downloading is off, it is normal that a level is missing.
        const auto level = downloading == Downloading::Allowed ? LogLevel::Error : LogLevel::Debug;
        m_logger.Log(level, {}, "BackendFilesLoader: Бандл <{0}/{1}> не удалось загрузить;", localeCode, levelId);
        co_return nullptr;
    }
    (*result.data)->level.bundleHash = result.returnedFileHash;
    shared = *result.data;
    m_logger.Debug("BackendFilesLoader: Бандл <{0}/{1}> загружен", localeCode, levelId);
    m_logger.Debug("BackendFilesLoader: Загруженный бандл <{0}> добавлен в список закэшированных;", levelId);
    co_return *std::move(result.data);
}

Task<bool> BackendFilesLoader::TryUpdateFileAsync(std::string localeCode, std::string fileFullName, int32_t timeout) {
    const auto file = Find(localeCode, fileFullName);
    co_return (file && co_await Update(*file, timeout));
}

Task<bool> BackendFilesLoader::Update(ContentFile file, int32_t timeout) {
    if (!co_await m_server.IsReachable()) co_return false;
    const std::string& name = file.FullName();
    m_logger.Debug("BackendFilesLoader: Проверяю необходимость перекачивания файла <{0}>;", name);
    const auto hash = co_await m_server.HashOf(file, timeout);
    if (!hash) {
        m_logger.Error("BackendFilesLoader: Файл <{0}> невозможно перекачать: на сервере нет такого файла!", name);
        co_return false;
    }

    const auto downloaded = co_await m_store.HashOf(Origin::Downloaded, file);
    const auto included = co_await m_store.HashOf(Origin::Included, file);
    if (hash == included || hash == downloaded) {
        m_logger.Debug("BackendFilesLoader: Файл <{0}> перекачивать не нужно;", name);
        // The server has the shipped version again, so the downloaded copy is not needed.
        if (hash == included && downloaded) co_await m_store.Delete({file});
        co_return false;
    }
    const bool isMissing = !downloaded && !included;
    m_logger.Debug("BackendFilesLoader: Файл <{0}> {1};", name,
                   isMissing ? "необходимо скачать: отсутствует локальная версия файла"
                             : "необходимо перекачать: на сервере файл с другим хэшом");
    co_return co_await Download(file, *hash, timeout);
}

Task<bool> BackendFilesLoader::Download(ContentFile file, std::string hash, int32_t timeout) {
    const std::string name = file.Locale() + "/" + file.FullName();
    const bool isJoining = m_downloads.IsRunning(name);
    auto download = m_downloads.StartOrJoin(name, [&] { return DownloadAndKeep(file, hash, timeout); });
    if (!isJoining) co_return co_await download;

    m_logger.Debug("BackendFilesLoader: Файл <{0}> уже в процессе скачивания: ожидаю результата;", name);
    auto limit = Wait(timeout < 1 ? ContentServer::DefaultRequestTimeout : timeout);
    if (co_await Engine::FirstOf(download, limit) == 0) co_return download.Take();
    m_logger.Debug("BackendFilesLoader: Время ожидания файла <{0}> превысило timeout: прерываю ожидание;", name);
    co_return false;
}

Task<bool> BackendFilesLoader::DownloadAndKeep(ContentFile file, std::string hash, int32_t timeout) {
    auto bytes = co_await m_server.Download(file, timeout);
    if (!bytes || !co_await m_store.Keep(file, *std::move(bytes), std::move(hash))) co_return false;
    m_logger.Debug("BackendFilesLoader: Файл <{0}> добавлен в манифест загруженных файлов;", file.FullName());
    co_return true;
}

Task<> BackendFilesLoader::Wait(int32_t seconds) { co_await m_frame.Seconds(seconds); }

Task<> BackendFilesLoader::DeleteDownloadedFilesByLocale(std::string localeCode, std::vector<std::string> fileFullNames) {
    std::vector<ContentFile> files;
    for (const std::string& name : fileFullNames) {
        if (auto file = ContentFile::Find(localeCode, name)) files.push_back(*std::move(file));
    }
    return m_store.Delete(std::move(files));
}

Task<> BackendFilesLoader::DeleteAllDownloadedFilesByLocale(std::string localeCode) {
    if (const auto file = Find(localeCode, "FilesManifest.json")) co_await m_store.DeleteAll(*file);
}

}
