#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPopupController.h"
#include "Game/LiveOps/Offers/OfferPopup.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"
#include "Game/Shop/BirthdayOfferViews.h"

namespace Game::LiveOps::BirthdayOffer {

struct IBirthdayOfferPopupView : IOfferPopupView {
    Signal<> BuyPressed;
    // `address` is empty if the edition has no such picture, or if it could not be loaded.
    virtual void SetHeaderPrefab(const std::string& address) = 0;
    virtual void SetIllustrationPrefab(const std::string& address) = 0;
    virtual void SetTag(int32_t type, int32_t discount) = 0;
    virtual void BuildRewardContent(const std::vector<GameRewardEntry>& rewards,
                                    const Shop::SpecialPackViewContentBuilder& items) = 0;
    virtual void SetPriceLoader() = 0;
    virtual void SetPrice(const Shop::PackPrice& price) = 0;
    virtual void SetInteractable(bool isInteractable) = 0;
};

class BirthdayOfferPopupView : public OfferPopupView<IBirthdayOfferPopupView> {
public:
    void SetTime(Ticks timeLeft) override { Shop::ShowBirthdayOfferTime(*m_time, timeLeft, *m_formatter); }
    void SetHeaderPrefab(const std::string& address) override { Place(*m_header, address); }
    void SetIllustrationPrefab(const std::string& address) override { Place(*m_illustration, address); }
    void SetTag(int32_t type, int32_t discount) override {
        enum { None, Discount, Best };
        m_tag->SetActive(type != None);
        if (type == Best) m_tagText->SetTextByKey("DecoyOffer/Popup/Tag");
        if (type == Discount) m_tagText->SetTextByKey("StarterOffer/Percent", {std::to_string(discount)});
    }
    void BuildRewardContent(const std::vector<GameRewardEntry>& rewards,
                            const Shop::SpecialPackViewContentBuilder& items) override {
        const char* tile =
            Shop::ShouldUseBigRewardItem(rewards) ? "LiveOps/BirthdayOffer/BigReward" : "LiveOps/BirthdayOffer/Reward";
        const auto next = [&](Object& row) -> Shop::IShopItemView& { return Add<Shop::PackContentItemView>(row, tile); };
        const auto [hasCoins, coins] =
            Shop::BirthdayOfferRewardGridBuilder(items).Populate(rewards, next, *m_topRow, *m_bottomRow, BirthdayOfferOpsId);
        m_coins->SetActive(hasCoins);
        m_coinsText->SetText(Services::Texts::ToGroupedString(coins));
    }
    void SetPriceLoader() override { m_buy->SetLoading(); }
    void SetPrice(const Shop::PackPrice& price) override { m_buy->SetPrice(price); }
    void SetInteractable(bool isInteractable) override { ChangeInteractable(isInteractable); }

private:
    void Place(Object& place, const std::string& address) {
        place.SetActive(!address.empty());
        if (!address.empty()) Add<BaseView>(place, address);
    }

    Control<PriceButton> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
    Control<Object> m_header{this, "Header"};
    Control<Object> m_illustration{this, "Illustration"};
    Control<Object> m_tag{this, "Tag"};
    Control<Label> m_tagText{this, "TagText"};
    Control<Object> m_coins{this, "Coins"};
    Control<Label> m_coinsText{this, "Coins/Amount"};
    Control<Object> m_topRow{this, "TopRow"};
    Control<Object> m_bottomRow{this, "BottomRow"};
};

class BirthdayOfferPopupPresenter
    : public OfferPopupPresenter<IBirthdayOfferPopupView, Services::Windows::BirthdayOfferPopupPayload> {
public:
    using OfferPopupPresenter::OfferPopupPresenter;

    void Initialize() override {
        m_logger.Debug("{0} [Presenter] Initialize - payload editionId '{1}', placement '{2}'", LogTag, Payload().editionId,
                       Payload().placement);
        BirthdayOfferNotifier& notifier = Get<BirthdayOfferLifecycleController>().Notifier();
        Start(notifier, Payload().editionId);
        m_content = Get<BirthdayOfferPopupContentBuilder>().Build(
            Get<BirthdayOfferRewardProvider>().GetEditionEntry(Payload().editionId), Payload().placement);
        View().SetTag(m_content.tagType, m_content.tagDiscount);
        View().BuildRewardContent(m_content.rewards, Get<Shop::SpecialPackViewContentBuilder>());
        View().SetHeaderPrefab(Payload().headerTemplate);
        View().SetIllustrationPrefab(Payload().illustrationTemplate);
        if (m_content.productId.empty()) {
            m_logger.Debug("{0} [Presenter] Initialize - no active offer type resolved for edition '{1}', closing", LogTag,
                           Payload().editionId);
            return Payload().awaiter.SetValue();
        }
        m_analytics.TrackShown(m_content);

        if (m_purchases.IsStoreInitialized()) {
            View().SetPrice(
                {m_purchases.GetLocalizedPrice(m_content.productId), m_purchases.GetIsoPrice(m_content.productId)});
        } else {
            View().SetPriceLoader();
        }
        On(notifier.PriceLoaded,
           [this](const std::string& localized, const std::string& iso) { View().SetPrice({localized, iso}); });
        On(m_purchases.PurchaseCompleted, [this](const std::string&) { View().SetInteractable(false); });
        On(notifier.TimerEnd, [this] { return OnTimeUp(); });
        On(View().BuyPressed, [this]() -> Task<> {
            m_logger.Debug("{0} [Presenter] BuyClicked - productId '{1}', editionId '{2}'", LogTag, m_content.productId,
                           m_content.editionId);
            TrackAction(m_content.editionId);
            co_await m_purchases.PurchaseProduct(m_content.productId, m_content.placement);
        });
    }

protected:
    // Does nothing, because `Initialize` has already sent this event.
    void TrackShown() override {}
    void TrackAction(const std::string& action, const std::string& = {}) override {
        m_analytics.TrackAction(m_content.editionId, m_content.productId, m_content.placement, action);
    }

private:
    Task<> OnTimeUp() {
        const auto closing = Get<BirthdayOfferPopupController>().NotifyPresenterClosing();
        View().SetTime({});
        co_await CloseWithResult();
    }

    BirthdayOfferPurchaseService& m_purchases = Get<BirthdayOfferLifecycleController>().Purchases();
    BirthdayOfferAnalytics& m_analytics = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    OfferPopupContentModel m_content;
};

}
