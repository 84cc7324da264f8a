#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Modules/Login/LoginStatusDispatcher.h"

namespace Game::LiveOps::inline Events {

// Calls `retry` when a failed download of an event may succeed: after a sign-in, and when the device goes online.
class DownloadRetry {
public:
    DownloadRetry(Engine::Container& services, const std::function<void()>& retry)
        : m_wentOnline(
              services.Get<Services::InternetReachability::InternetReachabilityPollingService>().WentOnline.Subscribe(
                  retry)),
          m_loggedIn(services.Get<Velmora::Login::LoginStatusDispatcher>().LoggedIn.Subscribe([retry](const auto& result) {
              if (result.result == Velmora::Login::AuthResult::Success) retry();
          })) {}

private:
    Engine::Subscription m_wentOnline, m_loggedIn;
};

}
