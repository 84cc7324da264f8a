#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/EcpmProvider.h"
#include "Game/Services/Foundation/Configuration/FirstRunSessionGate.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Services::Configuration {

// After each sign-in, fetches the configuration that the backend has chosen for this player. Fetches it again when the
// eCPM of the player's ads becomes known, because the backend may then choose another one. For a new player, the choice
// takes a moment, so the first session also checks for a change during the first minutes.
class SegmentationUpdatePolicyRunner {
public:
    SegmentationUpdatePolicyRunner(Velmora::Segmentation::RemoteSegmentationService& segmentation,
                                   FirstRunSessionGate& firstRun, EcpmProvider& ecpm,
                                   Velmora::Login::LoginStatusDispatcher& login, const Velmora::User::UserService& user,
                                   Velmora::NetworkQuality::NetworkQualityService& network, Engine::Frame& frame);

    // Call this once, after the first attempt to sign in. If the player is signed in, the task fetches the
    // configuration before it ends.
    Engine::Task<> FollowSignIns();

    // Fetches the configuration now and sends the eCPM, or 0 while it is unknown. Returns false on failure.
    Engine::Task<bool> Fetch();

private:
    Engine::Task<> FetchForPlayer();
    // In the first session, checks for up to three minutes whether the backend has a new configuration, and fetches it.
    void RunAsync();
    Engine::Task<bool> Send(Velmora::Http::AuthorizedHttpRequestData::Content content);
    Engine::Task<> LookForChanges();

    Velmora::Segmentation::RemoteSegmentationService& m_segmentation;
    FirstRunSessionGate& m_firstRun;
    const EcpmProvider& m_ecpm;
    Velmora::Login::LoginStatusDispatcher& m_login;
    const Velmora::User::UserService& m_user;
    Velmora::NetworkQuality::NetworkQualityService& m_network;
    Engine::Frame& m_frame;
    Engine::TaskScope m_work;
    Engine::Subscription m_ecpmReceived;
    Engine::Subscription m_loggedIn;
};

}
