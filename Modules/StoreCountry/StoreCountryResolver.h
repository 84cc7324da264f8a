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
    std::string country;  // in capital letters, such as "DE"; empty unless `status` is Success
    CountrySource source = CountrySource::None;
    CountrySourceStatus status = CountrySourceStatus::None;
};

// Asks the device's store for the country of the player's account. The answer is kept for later calls, unless the
// request has failed.
class StoreCountryResolver {
public:
    StoreCountryResolver(Platform::StoreCountryBridge& bridge, Engine::Frame& frame, Logging::ILogger& logger);
    ~StoreCountryResolver() { m_bridge.CancelCurrentRequest(); }

    // Errors are returned as a status, not thrown.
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
