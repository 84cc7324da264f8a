#pragma once

#include <cstdint>
#include <string>

namespace Velmora::Assets {

struct AssetDownload {
    bool isSuccessful = false;
    std::string assetKey;
    uint64_t contentLength = 0;
    uint64_t downloadedBytes = 0;
    uint64_t milliseconds = 0;
    std::string errorType;
};

class IAssetDownloadAnalytics {
public:
    virtual ~IAssetDownloadAnalytics() = default;
    virtual void SendAssetDownloadEvent(const AssetDownload& download) = 0;
};

}
