#include "Game/Services/Connections/Analytics/Senders/TechAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

void TechAnalytics::SendAssetDownloadEvent(const Velmora::Assets::AssetDownload& download) {
    Send(EventParams("asset_download_result", {{AnalyticsParams::IsSuccessful, download.isSuccessful},
                                               {AnalyticsParams::AssetKey, download.assetKey},
                                               {AnalyticsParams::ContentLength, download.contentLength},
                                               {AnalyticsParams::AssetSize, download.downloadedBytes},
                                               {AnalyticsParams::DownloadTime, download.milliseconds},
                                               {AnalyticsParams::ErrorType, download.errorType}}));
}

}
