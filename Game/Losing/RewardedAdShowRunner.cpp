#include "Game/Losing/RewardedAdShowRunner.h"

#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"

namespace Game::Losing {

using namespace Services::Ads;
using Services::InternetReachability::OnlineActionHandler;

Engine::Task<> RewardedAdShowRunner::RunAsync(Show show) {
    const auto& ads = Get<IAdsServiceProvider>();
    const Engine::CancellationToken wanted = m_wanted.Token();
    show.setLoading(true);
    const bool hasBegun = co_await Get<OnlineActionHandler>().TryRunOnlineActionWithRetryAsync(
        show.showRewarded, [&ads] { return ads.RewardedReady(); }, show.analyticsScreen, wanted,
        OnlineActionHandler::DelayBeforeNoInternet, OnlineActionHandler::PollingInterval);
    show.setLoading(false);
    if (hasBegun || wanted.IsCancelled() || ads.RewardedReady()) co_return;
    Get<IAdsFailureReporter>().SendAdsShowFailedEvent(Get<IAdsFlowService>().GetAdsShowPayload(show.failurePlacement),
                                                      AdType::Rewarded, "module_not_ready");
}

void RewardedAdShowRunner::Cancel() { std::exchange(m_wanted, {}).Cancel(); }

}
