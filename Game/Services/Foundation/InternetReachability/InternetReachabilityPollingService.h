#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::InternetReachability {

// Tells when the device gets or loses its network. It looks once a second; whoever wants to know right now asks
// IInternetReachabilityProvider.
class InternetReachabilityPollingService {
public:
    InternetReachabilityPollingService(const IInternetReachabilityProvider& internet, Engine::Frame& frame,
                                       Velmora::Logging::ILogger& logger);

    // What was seen last.
    bool IsReachable() const { return m_isReachable; }

    // The first one also fires at the beginning, in the next frame.
    Engine::Signal<bool> ReachabilityChanged;
    Engine::Signal<> WentOnline;
    Engine::Signal<> WentOffline;

private:
    void Update();
    template <class... Arguments>
    void Tell(Engine::Signal<Arguments...>& signal, std::string_view name, Arguments... arguments);

    const IInternetReachabilityProvider& m_internet;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    bool m_isReachable;
    bool m_hasBegun = false;
    double m_elapsed = 0;
    Engine::Subscription m_eachFrame;
};

}
