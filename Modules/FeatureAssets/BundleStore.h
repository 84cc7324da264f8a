#pragma once

#include <filesystem>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Worker.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Engine/Web/Client.h"
#include "Modules/AssetService/AssetServiceClient.h"

namespace Velmora::FeatureAssets {

enum class FeatureAssetDownloadErrorType : int32_t { None, Server, NoResponse, DataCorruption };
ENUM_NAMES(FeatureAssetDownloadErrorType, None, Server, NoResponse, DataCorruption)

struct FeatureAssetDownload {
    bool isSuccessful = false;
    std::string assetKey;
    int64_t contentLength = 0;
    int64_t downloadedBytes = 0;
    int64_t milliseconds = 0;
    FeatureAssetDownloadErrorType errorType = FeatureAssetDownloadErrorType::None;
};

class BundleStore {
public:
    BundleStore(std::filesystem::path folder, Engine::Web::Client& client, Engine::Worker& worker,
                const Engine::ErrorReporter& errors);

    // Before each download, `rule` can change the URL of the bundle, for example to use the host for the player's
    // language.
    using AddressRule = std::function<std::string(std::string address)>;
    void SetAddressRule(AddressRule rule) { m_addressRule = std::move(rule); }

    // Downloads a bundle unless it is on the device already.
    Engine::Task<> Download(AssetService::AssetMetadata bundle, Engine::CancellationToken token = {});
    // Downloads a bundle if necessary, and opens it.
    Engine::Task<Engine::Assets::BundleFile> Open(AssetService::AssetMetadata bundle, Engine::CancellationToken token = {});

    Engine::Signal<const FeatureAssetDownload&> downloadFinished;
    // Fires while a bundle of known size is downloaded. The arguments are its key and the downloaded part, from 0 to 1.
    Engine::Signal<const std::string&, float> downloadProgressed;

private:
    std::filesystem::path FileOf(const AssetService::AssetMetadata& bundle) const;
    Engine::Task<> Fetch(AssetService::AssetMetadata bundle, std::filesystem::path file);

    const std::filesystem::path m_folder;
    Engine::Web::Client& m_client;
    Engine::Worker& m_worker;
    AddressRule m_addressRule;
    Engine::SharedTasks<std::string> m_downloads;
};

}
