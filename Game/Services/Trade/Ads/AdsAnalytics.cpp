#include "Game/Services/Trade/Ads/AdsAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"

namespace Game::Services::Ads {

using namespace Analytics::AnalyticsParams;

void AdsAnalytics::SendShowAdsFailedEvent(const AdAnalyticsData& failure) {
    const auto& config = Get<Configuration::TechAnalyticsConfig>();
    const bool isRewarded = failure.adType == AdType::Rewarded;
    const bool isWanted =
        isRewarded ? config.isRewardedFailedEnabled
                   : config.isInterstitialFailedEnabled && config.IsInterstitialFailReasonEnabled(failure.failReason);
    if (!isWanted) return;
    Send(Analytics::EventParams(isRewarded ? "ad_rewarded_failed" : "ad_interstitial_failed",
                                {{Placement, failure.placementName},
                                 {LevelOrder, failure.levelOrder},
                                 {LevelId, failure.levelId},
                                 {FailReason, failure.failReason},
                                 {FailDetails, failure.failDetails}}));
}

}
