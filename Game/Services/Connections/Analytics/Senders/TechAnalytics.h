#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Modules/Assets/IAssetDownloadAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

class TechAnalytics : public Velmora::Assets::IAssetDownloadAnalytics, AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendAssetDownloadEvent(const Velmora::Assets::AssetDownload& download) override;
};

}
