#pragma once

#include "Modules/Ads/IAdsElement.h"
#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Platform/Ads/MaxSdk.h"

namespace Velmora::Ads::Mediation {

// Sent to the networks with each ad that is shown.
struct CustomData {
    std::string level_type;
    int32_t level_order = 0;
    std::string level_id;
    std::string placement;
    int32_t ad_display_id = 0;
    std::string ad_placement_type;
    std::string creative_identifier;
    int64_t latency = 0;
    RECORD(CustomData);
};
CustomData DescribeShow(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad);

// Gives access to the SDK that loads and shows fullscreen ads. Subclasses contain the steps that differ between SDKs.
class Networks {
public:
    explicit Networks(Platform::FullscreenAdsSdk& sdk) : ads(sdk) {}
    virtual ~Networks() = default;

    Platform::FullscreenAdsSdk& ads;

    // Only needed by an SDK that chooses floor prices.
    virtual void Initialize(AdElementType, bool /*isOptimized*/, const OptimizedUnitIds&) {}
    // CustomData as JSON.
    virtual std::string CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                         const std::string& floorRequestId) const = 0;
};

}
