#include "Game/Level/RewardedBoosterHandler.h"

#include "Game/Services/Interface/LayerCommunication/Events.h"

namespace Game::Level {

using Engine::Task;
using namespace Services::Ads;
using Services::InternetReachability::OnlineActionHandler;

Task<> RewardedBoosterHandler::RewardedAdsRequestHandler(BoosterType booster, Engine::CancellationToken token) {
    m_view.SetAdsLoadingState(booster, true);
    const Engine::DisposableAction stopLoading([this, booster] { m_view.SetAdsLoadingState(booster, false); });
    bool isShown = false;
    try {
        isShown = co_await Get<OnlineActionHandler>().TryRunOnlineActionWithRetryAsync(
            [this, booster] { m_showing.Run(ShowRewardedAdAsync(booster)); }, [this] { return m_ads.RewardedReady(); },
            std::string(Engine::NameOf(RewardedPlacement::in_game)), token, OnlineActionHandler::DelayBeforeNoInternet,
            OnlineActionHandler::PollingInterval);
    } catch (const Engine::Cancelled&) {
        co_return;
    }
    if (isShown || token.IsCancelled() || m_ads.RewardedReady()) co_return;
    const std::string placement(Engine::NameOf(GetRewardedPlacement(booster)));
    Get<IAdsFailureReporter>().SendAdsShowFailedEvent(m_adsFlow.GetAdsShowPayload(placement), AdType::Rewarded,
                                                      "module_not_ready");
}

Task<> RewardedBoosterHandler::ShowRewardedAdAsync(BoosterType booster) {
    Engine::Container& services = Services();
    return m_adsFlow.RequestRewardedShowAsync(std::string(Engine::NameOf(GetRewardedPlacement(booster))), [&services,
                                                                                                           booster] {
        CommitEffectiveWatch(services.Get<RewardedAdsLimitationServices>(), services.Get<IPayerRvLimitPolicyService>(),
                             RewardedType::Booster, PayerRvLimitPlacement::Booster);
        services.Get<Services::Boosters::BoosterService>().AddBooster(booster,
                                                                      Services::Boosters::BoosterSourceType::Rewarded);
        services.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::BoosterCountUpdated{});
    });
}

}
