#pragma once

#include <cstdint>
#include <string>

namespace Velmora::Analytics {

// What our own analytics write beside every event.
struct BaseParams {
    std::string appsflyerId;  // by which those who bring players know this device
    int32_t sessionId = 0;
};
struct RuntimeParams {
    std::string configHash;  // of the configuration with which the game runs
};

class IInHouseAnalyticsInitializer {
public:
    virtual ~IInHouseAnalyticsInitializer() = default;
    // Begins to send. To be called once; what happened before waits for it.
    virtual void Initialize(const BaseParams& params) = 0;
    virtual void ConfigureParams(const RuntimeParams& params) = 0;
    // The player wants to be forgotten, and the game ends: what waits is deleted, and nothing more is taken.
    virtual void ForgetPlayer() {}
};

}
