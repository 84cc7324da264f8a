#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"

namespace Game::Services::InternetReachability {

static constexpr double IntervalSeconds = 1;

InternetReachabilityPollingService::InternetReachabilityPollingService(const IInternetReachabilityProvider& internet,
                                                                       Engine::Frame& frame,
                                                                       Velmora::Logging::ILogger& logger)
    : m_internet(internet), m_frame(frame), m_logger(logger), m_isReachable(internet.IsReachable()),
      m_eachFrame(frame.OnPhase(Engine::FramePhase::Update, [this] { Update(); })) {
    m_logger.Information("Initial reachability: {0}", m_isReachable);
}

void InternetReachabilityPollingService::Update() {
    if (!std::exchange(m_hasBegun, true)) Notify(ReachabilityChanged, "ReachabilityChanged", m_isReachable);
    m_elapsed += m_frame.Delta();
    if (m_elapsed < IntervalSeconds) return;
    m_elapsed = 0;
    if (m_isReachable == m_internet.IsReachable()) return;
    m_isReachable = !m_isReachable;
    Notify(ReachabilityChanged, "ReachabilityChanged", m_isReachable);
    if (m_isReachable) {
        Notify(WentOnline, "WentOnline");
    } else {
        Notify(WentOffline, "WentOffline");
    }
}

template <class... Arguments>
void InternetReachabilityPollingService::Notify(Engine::Signal<Arguments...>& signal, std::string_view name,
                                                Arguments... arguments) {
    try {
        signal.Fire(arguments...);
    } catch (const std::exception& error) {
        m_logger.Error(error, "Error in {0} subscribers", name);
    }
}

}
