#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Web/Client.h"
#include "Game/Services/Content/Levels/Content/ContentStore.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"

namespace Game::Services::Configuration {
struct ContentDownloadConfig;
}

namespace Game::Services::Levels::Content {

// The hosts for content downloads if the configuration does not name one.
struct ContentHosts {
    std::string development;
    std::string production;
    std::string russianProduction;  // for content in Russian; only used if testers select it
    bool isDevelopmentBuild = false;
    RECORD(ContentHosts);
};

struct AssetDownload {
    bool isSuccessful = false;
    std::string assetFullName;
    uint64_t contentLength = 0;  // from the Content-Length header; 0 if it is missing
    uint64_t downloadedBytes = 0;
    uint64_t milliseconds = 0;
    std::string_view errorType;  // empty, "no_response_error", "server_error" or "data_corruption_error"
};

// The server with the newest levels. For each language it has a manifest that lists all files and their hashes. Once
// per run, the game checks whether the manifest has changed.
//
// All timeouts are in seconds.
class ContentServer {
public:
    // A timeout below 1 is replaced with this one.
    static constexpr int32_t DefaultRequestTimeout = 5;

    ContentServer(ContentHosts hosts, const Configuration::ContentDownloadConfig& configuration, Engine::Web::Client& client,
                  const InternetReachability::IInternetReachabilityProvider& internet,
                  InternetReachability::IServerReachabilityProvider& backend, ContentStore& store,
                  Velmora::Logging::ILogger& logger);

    // For testers. UseConstantsUrl ignores the host in the configuration, so that content comes from the development
    // host in ContentHosts. ForceProdCdn replaces the development host with the production host.
    void UseConstantsUrl(bool isOn) { m_usesConstantsUrl = isOn; }
    void ForceProdCdn(bool isOn);

    std::string GetBaseDownloadUrl(std::string_view localeCode) const;

    // Returns whether the game's backend responds.
    Engine::Task<bool> IsReachable() { return m_backend.IsServerReachable(); }

    // Returns the server's hash of a file, or nullopt if the server has no such file or does not answer.
    Engine::Task<std::optional<std::string>> HashOf(ContentFile file, int32_t timeout);

    // Returns the file, or nullopt if it was not received completely.
    Engine::Task<std::optional<std::string>> Download(ContentFile file, int32_t timeout);

    Engine::Signal<const AssetDownload&> downloadFinished;

private:
    Engine::Task<std::optional<FilesManifest>> LoadManifest(ContentFile file, int32_t timeout);
    template <class T>
    Engine::Task<std::optional<T>> DownloadRecord(ContentFile file, int32_t timeout);

    const ContentHosts m_hosts;
    const Configuration::ContentDownloadConfig& m_configuration;
    Engine::Web::Client& m_client;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
    InternetReachability::IServerReachabilityProvider& m_backend;
    ContentStore& m_store;
    Velmora::Logging::ILogger& m_logger;

    bool m_usesConstantsUrl = false;
    bool m_forcesProdCdn = false;
    std::map<std::string, FilesManifest> m_manifests;
};

}
