#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Configuration/EcpmProvider.h"
#include "Game/Services/Configuration/FirstRunSessionGate.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Services::Configuration {

// Decides when the configuration is fetched again. The backend needs a moment to find out what is right for a new
// player, and it learns more when the first advertisement has come.
class SegmentationUpdatePolicyRunner {
public:
    SegmentationUpdatePolicyRunner(Velmora::Segmentation::RemoteSegmentationService& segmentation,
                                   FirstRunSessionGate& firstRun, EcpmProvider& ecpm,
                                   Velmora::NetworkQuality::NetworkQualityService& network, Engine::Frame& frame);

    // Fetches it now, and tells the backend what is known of the advertisements. False if that brought nothing.
    Engine::Task<bool> Fetch();

    // The player has signed in. In the first session, looks for three minutes whether there is another configuration.
    void RunAsync();

private:
    Engine::Task<bool> Send(Velmora::Http::AuthorizedHttpRequestData::Content content);
    Engine::Task<> LookForChanges();

    Velmora::Segmentation::RemoteSegmentationService& m_segmentation;
    FirstRunSessionGate& m_firstRun;
    const EcpmProvider& m_ecpm;
    Velmora::NetworkQuality::NetworkQualityService& m_network;
    Engine::Frame& m_frame;
    Engine::TaskScope m_work;
    Engine::Subscription m_ecpmReceived;
};

}
