#include "Game/LiveOps/StarterOffer/StarterOfferService.h"

#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::StarterOffer {

using Services::Analytics::ScreenAnalyticsKeys::StarterOffer;
using Services::Purchases::GetFullProductId;

StarterOfferService::StarterOfferService(Engine::Container& services)
    : OfferService(services, {.id = StarterOfferOpsId,
                              .logTag = LogTag,
                              .notifier = services.Get<StarterOfferNotifier>(),
                              .timer = services.Get<StarterOfferTimer>(),
                              .lifecycle = services.Get<StarterOfferLifecycleController>(),
                              .purchases = services.Get<StarterOfferPurchaseService>(),
                              .popup = services.Get<StarterOfferPopupController>()}) {}

bool StarterOfferService::IsOfferValidAndActive() const {
    return m_isOfferActive && !Parts().timer.TimePassed() && HasActiveOfferShow();
}

void StarterOfferService::StartTimer() {
    if (const auto* type = m_rewards.GetCurrentOfferTypeConfig()) Get<StarterOfferTimer>().StartTimer(type->timerDuration);
}

Task<bool> StarterOfferService::CanShowPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    co_return Follow(Parts().lifecycle.TryActivate()) && (isWidget || !m_isActiveOfferShown);
}

Task<> StarterOfferService::TryShowStarterOfferPopupAsync(std::string placement) {
    const bool isWidget = placement == "widget";
    co_await Show(std::move(placement), isWidget);
}

Task<bool> StarterOfferService::Show(std::string placement, bool evenIfShown) {
    if (!co_await CanShowPopupAsync(evenIfShown)) co_return false;
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (!type || !Parts().timer.CurrentTime()) co_return false;
    Saves::RegisterShow(Data<Saves::OfferShowIterationData>(), GetFullProductId(type->productId), StarterOffer);
    Save();
    const Services::Windows::StarterOfferPopupPayload payload{.offerType = Data<Saves::StarterOfferData>().offerType,
                                                              .timerSecondsLeft = Parts().timer.TimerSecondsLeft(),
                                                              .placement = std::move(placement)};
    co_await Parts().popup.ShowPopupAsync(Services::Windows::GameWindowsNames::StarterOfferPopup, payload,
                                          [this] { StartTimer(); });
    m_isActiveOfferShown = true;
    co_return true;
}

StarterOfferAnalyticsContext StarterOfferService::GetAnalyticsContext() const {
    const auto& saved = Data<Saves::StarterOfferData>();
    const std::string productId = m_rewards.GetCurrentProductId();
    const std::string storeId = GetFullProductId(productId);
    return {.type = productId + "_" + saved.contentId.value_or(""),
            .iteration = saved.showTimesCount,
            .timerLeftSeconds = static_cast<int32_t>(Parts().timer.TimerSecondsLeft()),
            .notPaidOnly = m_config.notPaid,
            .contentId = storeId,
            .offerShowIteration = Saves::GetShowTimes(Data<Saves::OfferShowIterationData>(), storeId, StarterOffer)};
}

bool StarterOfferService::IsAvailableOnRevive(int32_t reviveCoins) const {
    const auto& [isEnabled, isForThoseWithoutCoins] = m_config.revive;
    const auto coins = Get<Services::Rewards::IRewardService>().GetBalance(RewardType::Coins).count;
    return isEnabled && (!isForThoseWithoutCoins || coins < reviveCoins);
}

Task<std::optional<Shop::OfferPack>> StarterOfferService::GetPackAsync(std::string) {
    if (!IsOfferValidAndActive()) co_return std::nullopt;
    Shop::StarterOfferPackPayload pack;
    pack.packId = m_rewards.GetCurrentProductId();
    pack.specialPackRewards = GetCurrentOfferRewards();
    pack.notifier = &Parts().notifier;
    pack.discountTag = GetCurrentDiscountTag();
    const auto mainReward = GetMainReward();
    pack.mainRewardType = mainReward.type;
    pack.mainRewardIcon = mainReward.icon;
    pack.mainRewardAmountText = mainReward.amountText;
    co_return pack;
}

}
