#pragma once

#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"

namespace Game::Services::Device {

// Provides the id of this installation in the analytics service.
class FirebaseAnalyticsInstanceIdProvider {
public:
    FirebaseAnalyticsInstanceIdProvider(Platform::FirebaseAnalyticsSdk& sdk, Engine::Frame& frame,
                                        Velmora::Logging::ILogger& logger);

    // Empty while unknown.
    const std::string& CachedId() const { return m_cachedId; }

    // Simultaneous calls share one request. Returns an empty text on failure, and the next call tries again. Cancelling
    // `token` ends the wait of this caller, but not the request.
    Engine::Task<std::string> GetIdAsync(Engine::CancellationToken token = {});

private:
    Engine::Task<std::string> Request();
    Engine::Task<> Wait(double seconds);

    Platform::FirebaseAnalyticsSdk& m_sdk;
    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    std::string m_cachedId;
    Engine::SharedTasks<std::monostate, std::string> m_request;
};

}
