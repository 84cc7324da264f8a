#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Web/Client.h"
#include "Game/Services/Content/Levels/Content/ContentStore.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"

namespace Game::Services::Configuration {
struct ContentDownloadConfig;
struct ILogger;
}

namespace Game::Services::Levels::Content {

// Where content is downloaded from while the configuration does not say.
struct ContentHosts {
    std::string development;
    std::string production;
    std::string russianProduction;  // for content in Russian
    bool isDevelopmentBuild = false;
    RECORD(ContentHosts);
};

// How a download went.
struct AssetDownload {
    bool isSuccessful = false;
    std::string assetFullName;
    uint64_t contentLength = 0;  // as announced; 0 if it was not
    uint64_t downloadedBytes = 0;
    uint64_t milliseconds = 0;
    std::string_view errorType;  // empty, "no_response_error", "server_error" or "data_corruption_error"
};

// The server that has newer levels. For each language it lists its files and their versions in a manifest, which is asked for
// once in a run of the game, and sent again only when it has changed since the last one.
//
// Time limits are in seconds.
class ContentServer {
public:
    // What a limit below 1 stands for.
    static constexpr int32_t DefaultRequestTimeout = 5;

    ContentServer(ContentHosts hosts, const Configuration::ContentDownloadConfig& configuration, Engine::Web::Client& client,
                  const InternetReachability::IInternetReachabilityProvider& internet,
                  InternetReachability::IServerReachabilityProvider& backend, ContentStore& store,
                  Velmora::Logging::ILogger& logger);

    // For testers: take the built-in hosts, whatever the configuration says, and of these the one for production.
    void UseConstantsUrl(bool isOn) { m_usesConstantsUrl = isOn; }
    void ForceProdCdn(bool isOn);

    std::string GetBaseDownloadUrl(std::string_view localeCode) const;

    // Whether it makes sense to ask for anything.
    Engine::Task<bool> IsReachable() { return m_backend.IsServerReachable(); }

    // The version that the server has of a file, or none if it has no such file or does not answer.
    Engine::Task<std::optional<std::string>> HashOf(ContentFile file, int32_t timeout);

    // The file, or none if it did not arrive whole.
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
