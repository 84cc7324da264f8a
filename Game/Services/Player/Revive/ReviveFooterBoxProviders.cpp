#include "Game/Services/Player/Revive/ReviveFooterBoxProviders.h"

namespace Game::Services::Revive {

ReviveMovesOfferFooterBoxProvider::ReviveMovesOfferFooterBoxProvider(Engine::Container& services)
    : ServiceUser(services),
      m_purchaseRequested(m_notifier.PurchaseRequested.Subscribe(
          [this](const std::string& placement) { m_offer.RequestPurchase(placement, m_lastMovesToAdd); })) {}

bool ReviveMovesOfferFooterBoxProvider::CanShow(const ReviveFooterContext& context) {
    return context.callingSource == ReviveBoxCallingSource::OutOfMovesPopup &&
           m_offer.CanShow(context.remainingCards, context.placementName);
}

Engine::Task<std::optional<ReviveFooterBox>> ReviveMovesOfferFooterBoxProvider::CreateDataAsync(std::string placement) {
    ReviveMovesOfferFooterPayload box;
    m_lastMovesToAdd = m_offer.CalculateMovesToOffer();
    box.offerType = m_offer.CurrentOfferType();
    m_offer.OnOfferShown();
    box.rewardAmount =
        GetRewardType(box.offerType) == ReviveOfferRewardType::Coins ? m_config.reviveOfferAmountCoins : m_lastMovesToAdd;
    box.coinsCost = m_config.reviveOfferCoinsCost;
    box.placement = placement;
    box.notifier = &m_notifier;
    if (IsInApp(box.offerType)) {
        box.localizedPrice = m_store.GetLocalizedPrice();
        box.isoPrice = m_store.GetIsoPrice();
        box.inAppInitialized = m_store.IsStoreInitialized();
    }
    co_return box;
}

template <class Box>
static Box Describe(Offers::IOfferOnRevive& offer, const Purchases::IAPPurchaseService& store,
                    const std::string& placement) {
    Box box;
    box.rewards = offer.GetCurrentOfferRewards();
    box.placement = placement;
    box.localizedPrice = offer.GetLocalizedPrice();
    box.isoPrice = offer.GetIsoPrice();
    box.inAppInitialized = store.IsInitialized();
    box.notifier = &offer.Notifier();
    return box;
}

static bool CanShowOnRevive(const Offers::IOfferOnRevive& offer, const ReviveFooterContext& context) {
    return offer.IsOfferActive() && offer.HasActiveOfferShow() && offer.IsAvailableOnRevive(context.movesCost);
}

StarterOfferFooterBoxProvider::StarterOfferFooterBoxProvider(Offers::IStarterOfferOnRevive& offer,
                                                             const Purchases::IAPPurchaseService& store)
    : m_offer(offer), m_store(store), m_ended(offer.Notifier().TimerEnd.Subscribe([this] { Hidden.Fire(); })),
      m_purchased(offer.Notifier().PurchaseCompleted.Subscribe([this] { Hidden.Fire(); })) {}

bool StarterOfferFooterBoxProvider::CanShow(const ReviveFooterContext& context) { return CanShowOnRevive(m_offer, context); }

Engine::Task<std::optional<ReviveFooterBox>> StarterOfferFooterBoxProvider::CreateDataAsync(std::string placement) {
    auto box = Describe<StarterOfferFooterPayload>(m_offer, m_store, placement);
    const auto mainReward = m_offer.GetMainReward();
    box.discountTag = m_offer.GetCurrentDiscountTag();
    box.mainRewardIcon = mainReward.icon;
    box.mainRewardAmountText = mainReward.amountText;
    box.mainRewardType = mainReward.type;
    co_return box;
}

PiggyBankFooterBoxProvider::PiggyBankFooterBoxProvider(Offers::IPiggyBankOnRevive& offer,
                                                       const Purchases::IAPPurchaseService& store)
    : m_offer(offer), m_store(store), m_ended(offer.Notifier().TimerEnd.Subscribe([this] { Hidden.Fire(); })),
      m_purchased(offer.Notifier().PurchaseCompleted.Subscribe([this] { Hidden.Fire(); })) {}

bool PiggyBankFooterBoxProvider::CanShow(const ReviveFooterContext& context) {
    const auto target = m_offer.MinTargetCoins();
    return target && m_offer.EarnedCoins() >= *target && CanShowOnRevive(m_offer, context);
}

Engine::Task<std::optional<ReviveFooterBox>> PiggyBankFooterBoxProvider::CreateDataAsync(std::string placement) {
    auto box = Describe<PiggyBankFooterPayload>(m_offer, m_store, placement);
    box.isRoyal = m_offer.IsRoyal();
    box.earnedCoins = m_offer.EarnedCoins();
    box.iconTemplate = m_offer.IconTemplate();
    box.isCoinBank = m_offer.UseAlternativeIcon();
    if (box.iconTemplate.empty()) co_return std::nullopt;
    co_return box;
}

BirthdayOfferFooterBoxProvider::BirthdayOfferFooterBoxProvider(Engine::Container& services)
    : ServiceUser(services), m_ended(m_offer.Notifier().TimerEnd.Subscribe([this] { m_hiding.Run(HideLater()); })),
      m_purchased(m_offer.Notifier().PurchaseCompleted.Subscribe([this] { Hidden.Fire(); })), m_hiding(m_frame.Errors()) {}

// Hides the box after a delay, so that the player can see that the time has run out.
Engine::Task<> BirthdayOfferFooterBoxProvider::HideLater() {
    constexpr double HideDelay = 1;
    co_await m_frame.Seconds(HideDelay);
    Hidden.Fire();
}

Engine::Task<std::optional<ReviveFooterBox>> BirthdayOfferFooterBoxProvider::CreateDataAsync(std::string placement) {
    const auto offer = co_await m_offer.GetActiveOfferAsync(placement);
    if (!offer) co_return std::nullopt;
    BirthdayOfferFooterPayload box;
    box.rewards = offer->rewards;
    box.placement = std::move(placement);
    box.localizedPrice = offer->localizedPrice;
    box.isoPrice = offer->isoPrice;
    box.inAppInitialized = Get<Purchases::IAPPurchaseService>().IsInitialized();
    box.notifier = &m_offer.Notifier();
    box.tagType = offer->tagType;
    box.tagDiscount = offer->tagDiscount;
    box.illustrationTemplate = offer->illustrationTemplate;
    box.backgroundTemplate = offer->backgroundTemplate;
    box.timeLeft = offer->timeLeft;
    co_return box;
}

}
