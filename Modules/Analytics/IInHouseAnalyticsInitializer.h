#pragma once

#include <string>

namespace Velmora::Analytics {

// What our own analytics write beside every event.
struct RuntimeParams {
    std::string configHash;  // of the configuration with which the game runs
};

class IInHouseAnalyticsInitializer {
public:
    virtual ~IInHouseAnalyticsInitializer() = default;
    virtual void ConfigureParams(const RuntimeParams& params) = 0;
};

}
