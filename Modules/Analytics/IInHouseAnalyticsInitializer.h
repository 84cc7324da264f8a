#pragma once

#include <cstdint>
#include <string>

namespace Velmora::Analytics {

// Values that our own analytics send with every event.
struct BaseParams {
    std::string appsflyerId;
    int32_t sessionId = 0;
};
struct RuntimeParams {
    std::string configHash;
};

class IInHouseAnalyticsInitializer {
public:
    virtual ~IInHouseAnalyticsInitializer() = default;
    // Starts sending events, including those from before this call. Call it once.
    virtual void Initialize(const BaseParams& params) = 0;
    virtual void ConfigureParams(const RuntimeParams& params) = 0;
    // Deletes unsent events and ignores new ones. Called when the player has asked for their data to be deleted, just
    // before the application quits.
    virtual void ForgetPlayer() {}
};

}
