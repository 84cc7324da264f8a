#pragma once

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Store/StoreCountryBridge.h"

namespace Velmora::StoreCountry {

enum class CountrySourceStatus : int32_t { None, Success, NotApplicable, Failed, Cancelled };
ENUM_NAMES(CountrySourceStatus, None, Success, NotApplicable, Failed, Cancelled)

enum class CountrySource : int32_t { None, Store };
ENUM_NAMES(CountrySource, None, Store)

struct CountryInfo {
    std::string country;  // two capital letters; empty unless it is a success
    CountrySource source = CountrySource::None;
    CountrySourceStatus status = CountrySourceStatus::None;
};

// Knows in which country the player's account with the device's store is. The store is asked once for all who want to know,
// and not again when it has said it, or when the device has none.
class StoreCountryResolver {
public:
    StoreCountryResolver(Platform::StoreCountryBridge& bridge, Engine::Frame& frame, Logging::ILogger& logger);
    ~StoreCountryResolver() { m_bridge.CancelCurrentRequest(); }

    // Every outcome is a result. `token` ends this caller's wait only.
    Engine::Task<CountryInfo> ResolveAsync(Engine::CancellationToken token = {});

private:
    Engine::Task<CountryInfo> Request();

    Platform::StoreCountryBridge& m_bridge;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    CountryInfo m_known;
    Engine::SharedTasks<std::monostate, CountryInfo> m_request;
};

}
