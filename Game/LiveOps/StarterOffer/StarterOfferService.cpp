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

bool StarterOfferService::IsOfferValidAndActive() const {
    return m_isOfferActive && !m_offer.Timer().TimePassed() && HasActiveOfferShow();
}

Task<> StarterOfferService::TryShowStarterOfferPopupAsync(std::string placement) {
    const bool isWidget = placement == "widget";
    co_await Show(std::move(placement), isWidget);
}

Task<bool> StarterOfferService::Show(std::string placement, bool evenIfShown) {
    if (!co_await CanShowPopupAsync(evenIfShown)) co_return false;
    const auto* type = m_rewards.GetCurrentOfferTypeConfig();
    if (!type || !m_offer.Now()) co_return false;
    Saves::RegisterShow(Data<Saves::OfferShowIterationData>(), GetFullProductId(type->productId), StarterOffer);
    Save();
    const Services::Windows::StarterOfferPopupPayload payload{.offerType = Data<Saves::StarterOfferData>().offerType,
                                                              .timerSecondsLeft = m_offer.Timer().TimerSecondsLeft(),
                                                              .placement = std::move(placement)};
    co_await OpenPopupAsync(Services::Windows::GameWindowsNames::StarterOfferPopup, payload);
    co_return true;
}

StarterOfferAnalyticsContext StarterOfferService::GetAnalyticsContext() const {
    const auto& saved = Data<Saves::StarterOfferData>();
    const std::string productId = m_rewards.GetCurrentProductId();
    const std::string storeId = GetFullProductId(productId);
    return {.type = productId + "_" + saved.contentId.value_or(""),
            .iteration = saved.showTimesCount,
            .timerLeftSeconds = static_cast<int32_t>(m_offer.Timer().TimerSecondsLeft()),
            .notPaidOnly = m_config.notPaid,
            .contentId = storeId,
            .offerShowIteration = Saves::GetShowTimes(Data<Saves::OfferShowIterationData>(), storeId, StarterOffer)};
}

bool StarterOfferService::IsAvailableOnRevive(int32_t reviveCoins) const {
    return OfferService::IsAvailableOnRevive(m_config.revive, reviveCoins);
}

Task<std::optional<Shop::OfferPack>> StarterOfferService::GetPackAsync(std::string) {
    if (!IsOfferValidAndActive()) co_return std::nullopt;
    Shop::StarterOfferPackPayload pack;
    pack.packId = m_rewards.GetCurrentProductId();
    pack.specialPackRewards = GetCurrentOfferRewards();
    pack.notifier = &m_offer.Notifier();
    pack.discountTag = GetCurrentDiscountTag();
    const auto mainReward = GetMainReward();
    pack.mainRewardType = mainReward.type;
    pack.mainRewardIcon = mainReward.icon;
    pack.mainRewardAmountText = mainReward.amountText;
    co_return pack;
}

}
