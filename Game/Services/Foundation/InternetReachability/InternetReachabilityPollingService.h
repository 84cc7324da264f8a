#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::InternetReachability {

// Fires signals when the device gets or loses its network connection. Checks once a second.
class InternetReachabilityPollingService {
public:
    InternetReachabilityPollingService(const IInternetReachabilityProvider& internet, Engine::Frame& frame,
                                       Velmora::Logging::ILogger& logger);

    // The result of the last check.
    bool IsReachable() const { return m_isReachable; }

    // ReachabilityChanged also fires in the first frame.
    Engine::Signal<bool> ReachabilityChanged;
    Engine::Signal<> WentOnline;
    Engine::Signal<> WentOffline;

private:
    void Update();
    template <class... Arguments>
    void Notify(Engine::Signal<Arguments...>& signal, std::string_view name, Arguments... arguments);

    const IInternetReachabilityProvider& m_internet;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    bool m_isReachable;
    bool m_hasBegun = false;
    double m_elapsed = 0;
    Engine::Subscription m_eachFrame;
};

}
