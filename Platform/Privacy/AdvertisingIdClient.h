#pragma once

#include <optional>
#include <string>

namespace Platform {

// The id by which advertisers recognise this device, and whether the player has limited its use.
struct AdvertisingIdInfo {
    std::string id;
    bool isLimitAdTrackingEnabled = false;
};

class AdvertisingIdClient {
public:
    virtual ~AdvertisingIdClient() = default;
    // Returns nothing if the device has no advertising id. May throw.
    virtual std::optional<AdvertisingIdInfo> GetAdvertisingIdInfo() = 0;
};

class AdvertisingIdStandIn : public AdvertisingIdClient {
public:
    std::optional<AdvertisingIdInfo> GetAdvertisingIdInfo() override { return info; }

    std::optional<AdvertisingIdInfo> info = AdvertisingIdInfo{"00000000-0000-4000-8000-000000000000", false};
};

}
