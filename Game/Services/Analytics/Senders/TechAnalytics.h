#pragma once

#include "Game/Services/Analytics/AnalyticsSender.h"
#include "Game/Services/Analytics/Senders/IAssetDownloadAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

// Tells how downloads went.
class TechAnalytics : public IAssetDownloadAnalytics, AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAssetDownloadEvent(const AssetDownload& download) override;
};

}
