#pragma once

#include "Modules/Analytics/IInHouseAnalyticsInitializer.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Velmora::Segmentation {

// Tells our own analytics which configuration is in use. The game does not call Initialize, because
// InHouseConfigHashUpdateHandler already tells the analytics.
template <class Config>
class RemoteSegmentationProvider {
public:
    RemoteSegmentationProvider(Analytics::IInHouseAnalyticsInitializer& analytics,
                               RemoteSegmentationServiceOf<Config>& segmentation)
        : m_analytics(analytics), m_segmentation(segmentation) {}

    void Initialize() {
        PassHash();
        m_updates = m_segmentation.ConfigUpdated.Subscribe([this](ConfigUpdateResult result) {
            if (result != ConfigUpdateResult::Error) PassHash();
        });
    }

private:
    void PassHash() { m_analytics.ConfigureParams({m_segmentation.GetConfig().data.configHash}); }

    Analytics::IInHouseAnalyticsInitializer& m_analytics;
    RemoteSegmentationServiceOf<Config>& m_segmentation;
    Engine::Subscription m_updates;
};

}
