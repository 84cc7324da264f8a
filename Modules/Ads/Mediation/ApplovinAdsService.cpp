/*
 * Brings up the mediation without NeftaSdk. InternalInit prepares the floor prices and the ad
 * elements before it starts the SDK, and OnMaxSdkInitialized starts the elements once the SDK is
 * ready.
 */
#include "Modules/Ads/Mediation/ApplovinAdsService.h"

#include "Engine/Records/RecordJson.h"
#include "Modules/Ads/Floor/ApplovinFloorService.h"

namespace Velmora::Ads::Mediation {

using Floor::IApplovinFloorService;

void ApplovinAdsService::InternalInit() {
    StartNetworks();
    // Subscribed before InitializeMediation, so that the event is not missed even if it comes at
    // once.
    m_initialized = m_mediation.OnSdkInitializedEvent.Subscribe([this] { OnMaxSdkInitialized(); });

    const bool hasFloors = FloorLogicConfig().activateFloorLogic;
    auto& floors = Get<IApplovinFloorService>();
    if (hasFloors) floors.Initialize(FloorLogicConfig());
    PreInitElements(hasFloors);
    Ids onDemandOnly;
    for (IAdsElement* element : {&Interstitial(), &Rewarded()}) {
        const FloorType type = floors.TypeOf(element->Type());
        // Without floor logic, the list stays empty. Otherwise it gets the units of those formats
        // whose type is Levels or Dynamic.
        if (!hasFloors || (type != FloorType::Levels && type != FloorType::Dynamic)) continue;
        for (std::string& id : element->GetUnitIds()) onDemandOnly.push_back(std::move(id));
    }
    SetDisableB2B(onDemandOnly, ", ");
    InitializeMediation();
}

void ApplovinAdsService::OnMaxSdkInitialized() {
    States().SetStateOfAll(AdsStates::Initializing);
    if (FloorLogicConfig().activateFloorLogic) {
        Get<IApplovinFloorService>().SetExtraParams();
    } else {
        PreInitElements(false);
    }
    StartElements();
}

std::string ApplovinNetworks::CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                               const std::string&) const {
    // The floor request id is not part of this text.
    return Engine::ToJson(DescribeShow(payload, adEventId, ad));
}

void ApplovinAdapter::PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) {
    AdsFloorLogicConfig own = config;
    // Switched off in a copy, whatever the configuration says, before the base class reads it.
    own.enableMediationOptimization = false;
    FullscreenAdapter::PreInit(isFloorEnabled, own);
}

}
