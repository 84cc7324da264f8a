#include "Game/Services/Content/Levels/Content/ContentServer.h"

#include <charconv>

#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Levels::Content {

using Engine::Task;
using Engine::Web::Answer;
using Engine::Web::Outcome;

RECORD_MEMBERS(ContentHosts, "Game.Services.Levels.Content.ContentHosts", development, production, russianProduction,
               isDevelopmentBuild)

static AssetDownload Describe(const ContentFile& file, const Answer& answer, int32_t timeout) {
    AssetDownload download{.assetFullName = file.FullName(),
                           .downloadedBytes = answer.receivedBytes,
                           .milliseconds = static_cast<uint64_t>(answer.seconds * 1000)};
    const std::string_view length = answer.Find("Content-Length");
    std::from_chars(length.data(), length.data() + length.size(), download.contentLength);
    const bool isWhole = download.contentLength == 0 || download.contentLength == download.downloadedBytes;
    download.isSuccessful = answer.outcome == Outcome::Success && isWhole;
    if (!download.isSuccessful) {
        const bool isTooLate = answer.seconds >= timeout;
        download.errorType = isTooLate ? "no_response_error" : isWhole ? "server_error" : "data_corruption_error";
    }
    return download;
}

ContentServer::ContentServer(ContentHosts hosts, const Configuration::ContentDownloadConfig& configuration,
                             Engine::Web::Client& client,
                             const InternetReachability::IInternetReachabilityProvider& internet,
                             InternetReachability::IServerReachabilityProvider& backend, ContentStore& store,
                             Velmora::Logging::ILogger& logger)
    : m_hosts(std::move(hosts)), m_configuration(configuration), m_client(client), m_internet(internet), m_backend(backend),
      m_store(store), m_logger(logger) {}

void ContentServer::ForceProdCdn(bool isOn) {
    if (m_forcesProdCdn == isOn) return;
    m_forcesProdCdn = isOn;
    m_manifests.clear();
}

std::string ContentServer::GetBaseDownloadUrl(std::string_view localeCode) const {
    if (!m_usesConstantsUrl) {
        // An empty `baseUrl` is normal, but GetDownloadBaseUrl would log it as an error.
        const auto url = m_configuration.baseUrl.empty() ? std::nullopt : m_configuration.GetDownloadBaseUrl(m_logger);
        if (url) return *url;
        return m_forcesProdCdn || !m_hosts.isDevelopmentBuild ? m_hosts.production : m_hosts.development;
    }
    if (!m_forcesProdCdn) return m_hosts.development;
    return Texts::EqualIgnoringCase(localeCode, "ru") ? m_hosts.russianProduction : m_hosts.production;
}

Task<std::optional<std::string>> ContentServer::HashOf(ContentFile file, int32_t timeout) {
    if (!m_manifests.contains(file.Locale())) {
        auto manifest = co_await LoadManifest(file, timeout);
        if (!manifest) co_return std::nullopt;
        m_manifests.insert_or_assign(file.Locale(), *std::move(manifest));
    }
    const FileData* entry = m_manifests.at(file.Locale()).Find(file.FullName());
    co_return entry ? std::optional(entry->hash) : std::nullopt;
}

Task<std::optional<FilesManifest>> ContentServer::LoadManifest(ContentFile file, int32_t timeout) {
    const ContentFile keptManifest = file.Sibling("RemoteFilesManifest.json");
    const ContentFile keptHash = file.Sibling("RemoteFilesManifestHash.json");

    const auto hash = co_await DownloadRecord<FilesManifestHash>(file.Sibling("FilesManifestHash.json"), timeout);
    if (!hash) co_return std::nullopt;
    const auto previousHash = co_await m_store.ReadNote<FilesManifestHash>(keptHash);
    auto manifest = co_await m_store.ReadNote<FilesManifest>(keptManifest);
    if (manifest && previousHash && previousHash->hash == hash->hash) {
        m_logger.Debug("BackendFilesLoader: Прошлый хэш манифеста ({0}) == новому ({1}) - манифест не надо перекачивать;",
                       previousHash->hash, hash->hash);
        co_return manifest;
    }

    m_logger.Debug("BackendFilesLoader: Прошлый хэш манифеста ({0}) != новому ({1}) - манифест надо перекачать;",
                   previousHash ? previousHash->hash : "", hash->hash);
    manifest = co_await DownloadRecord<FilesManifest>(file.Sibling("FilesManifest.json"), timeout);
    // The hash is written last. If anything fails before, the manifest is downloaded again next time.
    if (manifest && co_await m_store.WriteNote(keptManifest, *manifest)) co_await m_store.WriteNote(keptHash, *hash);
    co_return manifest;
}

template <class T>
Task<std::optional<T>> ContentServer::DownloadRecord(ContentFile file, int32_t timeout) {
    const auto json = co_await Download(file, timeout);
    co_return json ? Engine::FromJson<T>(*json) : std::nullopt;
}

Task<std::optional<std::string>> ContentServer::Download(ContentFile file, int32_t timeout) {
    const std::string name = file.Locale() + "/" + file.FullName();
    m_logger.Debug("BackendFilesLoader: Пытаюсь загрузить файл <{0}>;", name);
    if (!m_internet.IsReachable()) {
        m_logger.Error("BackendFilesLoader: Загрузка файла невозможна: отсутствует подключение!");
        co_return std::nullopt;
    }
    const std::string baseUrl = GetBaseDownloadUrl(file.Locale());
    if (baseUrl.empty()) {
        m_logger.Error("BackendFilesLoader: Загрузка файла невозможна: пустой url!");
        co_return std::nullopt;
    }

    if (timeout < 1) timeout = DefaultRequestTimeout;
    Engine::Web::Request request{.url = file.UrlBelow(baseUrl), .timeoutSeconds = static_cast<double>(timeout)};
    m_logger.Debug("BackendFilesLoader: SendWebRequest({0});", request.url);
    Answer answer = co_await m_client.Send(std::move(request));
    const AssetDownload download = Describe(file, answer, timeout);
    if (download.isSuccessful) {
        m_logger.Debug("BackendFilesLoader: Файл <{0}> успешно загружен;", name);
    } else {
        m_logger.Error("BackendFilesLoader: Загрузка файла <{0}> не удалась: {1}!", name,
                       answer.error.empty() ? std::to_string(answer.status) : answer.error);
    }
    downloadFinished.Fire(download);
    co_return download.isSuccessful ? std::optional(std::move(answer.body)) : std::nullopt;
}

}
