/*
 * Builds the record about a shown ad from the show payload, the event id and the loaded ad.
 */
#include "Modules/Ads/Mediation/Networks.h"

namespace Velmora::Ads::Mediation {

RECORD_MEMBERS(CustomData, "Velmora.Ads.Mediation.CustomData", level_type, level_order, level_id, placement, ad_display_id,
               ad_placement_type, creative_identifier, latency)

CustomData DescribeShow(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad) {
    // Filled by position, so the order must follow CustomData's fields.
    return {payload.levelType, payload.levelOrder,      payload.levelId,       payload.placement,
            adEventId,         payload.adPlacementType, ad.creativeIdentifier, ad.latencyMillis};
}

}
