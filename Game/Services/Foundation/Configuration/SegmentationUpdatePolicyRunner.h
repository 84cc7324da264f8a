#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/EcpmProvider.h"
#include "Game/Services/Foundation/Configuration/FirstRunSessionGate.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Services::Configuration {

// Decides when the configuration is fetched: whenever the player has signed in, and again later. The backend needs a moment to
// find out what is right for a new player, and it learns more when the first advertisement has come.
class SegmentationUpdatePolicyRunner {
public:
    SegmentationUpdatePolicyRunner(Velmora::Segmentation::RemoteSegmentationService& segmentation,
                                   FirstRunSessionGate& firstRun, EcpmProvider& ecpm,
                                   Velmora::Login::LoginStatusDispatcher& login, const Velmora::User::UserService& user,
                                   Velmora::NetworkQuality::NetworkQualityService& network, Engine::Frame& frame);

    // To be called once, after the first attempt to sign in. Ends when that has brought the configuration, if it can be had.
    // There may be no network before a later attempt, which then brings it as well.
    Engine::Task<> FollowSignIns();

    // Fetches it now, and tells the backend what is known of the advertisements. False if that brought nothing.
    Engine::Task<bool> Fetch();

private:
    Engine::Task<> FetchForPlayer();
    // In the first session, looks for three minutes whether there is another configuration.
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
