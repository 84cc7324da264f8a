#include "Game/Services/Connections/Analytics/Senders/DownloadAnalytics.h"

#include "Game/Services/Content/Levels/Content/ContentServer.h"
#include "Modules/Assets/IAssetDownloadAnalytics.h"
#include "Modules/FeatureAssets/BundleStore.h"

namespace Game::Services::Analytics::inline Senders {

using Velmora::FeatureAssets::FeatureAssetDownload;
using Velmora::FeatureAssets::FeatureAssetDownloadErrorType;

static std::string MapErrorType(FeatureAssetDownloadErrorType error) {
    switch (error) {
        case FeatureAssetDownloadErrorType::Server:
            return "server_error";
        case FeatureAssetDownloadErrorType::NoResponse:
            return "no_response_error";
        case FeatureAssetDownloadErrorType::DataCorruption:
            return "data_corruption_error";
        default:
            return {};
    }
}

DownloadAnalytics::DownloadAnalytics(Engine::Container& services) : ServiceUser(services) {
    auto& analytics = Get<Velmora::Assets::IAssetDownloadAnalytics>();
    m_levels = Get<Levels::Content::ContentServer>().downloadFinished.Subscribe(
        [&analytics](const Levels::Content::AssetDownload& file) {
            analytics.SendAssetDownloadEvent({.isSuccessful = file.isSuccessful,
                                              .assetKey = file.assetFullName,
                                              .contentLength = file.contentLength,
                                              .downloadedBytes = file.downloadedBytes,
                                              .milliseconds = file.milliseconds,
                                              .errorType = std::string(file.errorType)});
        });
    m_features = Get<Velmora::FeatureAssets::BundleStore>().downloadFinished.Subscribe(
        [&analytics](const FeatureAssetDownload& bundle) {
            analytics.SendAssetDownloadEvent({.isSuccessful = bundle.isSuccessful,
                                              .assetKey = bundle.assetKey,
                                              .contentLength = static_cast<uint64_t>(bundle.contentLength),
                                              .downloadedBytes = static_cast<uint64_t>(bundle.downloadedBytes),
                                              .milliseconds = static_cast<uint64_t>(bundle.milliseconds),
                                              .errorType = MapErrorType(bundle.errorType)});
        });
}

}
