#pragma once

#include <cstdint>
#include <string>

namespace Velmora::Analytics {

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
    // Deletes unsent events and ignores new ones.
    virtual void ForgetPlayer() {}
};

}
