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

// How a download went.
struct FeatureAssetDownload {
    bool isSuccessful = false;
    std::string assetKey;
    int64_t contentLength = 0;
    int64_t downloadedBytes = 0;
    int64_t milliseconds = 0;
    FeatureAssetDownloadErrorType errorType = FeatureAssetDownloadErrorType::None;
};

// The bundles of features that are on the device. One is there whole or not at all, and is never used unless it is what the
// backend says: a damaged one is downloaded again. A new version takes the place of the old one.
class BundleStore {
public:
    BundleStore(std::filesystem::path folder, Engine::Web::Client& client, Engine::Worker& worker,
                const Engine::ErrorReporter& errors);

    // Every bundle is asked for at the address that `rule` makes of its own.
    using AddressRule = std::function<std::string(std::string address)>;
    void SetAddressRule(AddressRule rule) { m_addressRule = std::move(rule); }

    // Brings a bundle to the device unless it is there. Throws a std::runtime_error that says why it could not.
    Engine::Task<> Download(AssetService::AssetMetadata bundle, Engine::CancellationToken token = {});
    // The same, and opens it.
    Engine::Task<Engine::Assets::BundleFile> Open(AssetService::AssetMetadata bundle, Engine::CancellationToken token = {});

    Engine::Signal<const FeatureAssetDownload&> downloadFinished;
    // How much of the bundle with that key has arrived, from 0 to 1.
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
