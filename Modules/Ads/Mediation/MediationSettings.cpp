#include "Modules/Ads/Mediation/MediationSettings.h"

namespace Velmora::Ads::Mediation {

RECORD_MEMBERS(NeftaSettings, "Velmora.Ads.Mediation.NeftaSettings", androidAppId, iosAppId)
RECORD_MEMBERS(PlatformID, "Velmora.Ads.Mediation.PlatformID", androidID, androidDefaultUnitId, iosID, iosDefaultUnitId)
RECORD_MEMBERS(AdElementUnitIdsSettings, "Velmora.Ads.Mediation.AdElementUnitIdsSettings", interstitialSettings,
               rewardedSettings, bannerSettings, bannerPosition, dualTrackSettings)
RECORD_MEMBERS(AdNetworksSettings, "Velmora.Ads.Mediation.AdNetworksSettings", ads, nefta, unitIds, floors, amazon)

}
