#pragma once

#include <optional>
#include <string>

namespace Platform {

// By which advertisers know this device, and whether the player has something against that.
struct AdvertisingIdInfo {
    std::string id;
    bool isLimitAdTrackingEnabled = false;
};

class AdvertisingIdClient {
public:
    virtual ~AdvertisingIdClient() = default;
    // None on a device that knows no advertisers. May throw.
    virtual std::optional<AdvertisingIdInfo> GetAdvertisingIdInfo() = 0;
};

class AdvertisingIdStandIn : public AdvertisingIdClient {
public:
    std::optional<AdvertisingIdInfo> GetAdvertisingIdInfo() override { return info; }

    std::optional<AdvertisingIdInfo> info = AdvertisingIdInfo{"00000000-0000-4000-8000-000000000000", false};
};

}
