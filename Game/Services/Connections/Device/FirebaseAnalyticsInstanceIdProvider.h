#pragma once

#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"

namespace Game::Services::Device {

// Knows by which id the statistics have this installation. The web shop needs it too.
class FirebaseAnalyticsInstanceIdProvider {
public:
    FirebaseAnalyticsInstanceIdProvider(Platform::FirebaseAnalyticsSdk& sdk, Engine::Frame& frame,
                                        Velmora::Logging::ILogger& logger);

    // Empty until it is known.
    const std::string& CachedId() const { return m_cachedId; }

    // Asks for it once for all who call meanwhile. Empty if it cannot be had at the moment; the next call asks again.
    // `token` ends this caller's wait only.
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
