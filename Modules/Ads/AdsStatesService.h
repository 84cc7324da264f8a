/*
 * Keeps the latest state of each ad format in one array, indexed by the numeric value of
 * AdElementType.
 */
#pragma once

#include "Modules/Ads/IAdsService.h"

namespace Velmora::Ads {

class AdsStatesService {
public:
    AdsStates RewardState() const { return m_states[static_cast<size_t>(AdElementType::Rewarded)]; }
    AdsStates InterState() const { return m_states[static_cast<size_t>(AdElementType::Interstitial)]; }
    AdsStates BannerState() const { return m_states[static_cast<size_t>(AdElementType::Banner)]; }

    void SetState(AdElementType type, AdsStates state) { m_states[static_cast<size_t>(type)] = state; }
    void SetStateOfAll(AdsStates state) { std::ranges::fill(m_states, state); }
    /* Index 0 gives LoadingFloorHigh and 1 gives LoadingFloorMid; any other value gives
       LoadingFloorNo. */
    void SetFloorState(AdElementType type, int32_t floorIndex) {
        SetState(type, floorIndex == 0   ? AdsStates::LoadingFloorHigh
                       : floorIndex == 1 ? AdsStates::LoadingFloorMid
                                         : AdsStates::LoadingFloorNo);
    }

private:
    /* The values of AdElementType must stay within 0 to 2, because the casts above index this
       array directly. */
    AdsStates m_states[3] = {};
};

}
