#pragma once

#include <array>

#include "Game/LiveOps/DecoyOffer/DecoyOfferService.h"
#include "Game/LiveOps/Offers/OfferPopup.h"

namespace Game::Services::Configuration {
struct DecoyOfferConfig_TagEntry;
}

namespace Game::LiveOps::DecoyOffer {

// Merges neighbouring rewards of the same type, and keeps only as many as fit into a column.
std::vector<GameRewardEntry> GroupRewards(std::span<const GameRewardEntry> rewards);

struct IDecoyOfferPopupView : IOfferPopupView {
    Signal<int32_t> BuyPressed;  // index of the column

    // Marks the tallest column as the best pack. Only this column shows a tag, such as a discount.
    virtual void RenderColumns(const std::vector<DecoyColumnDisplayModel>& columns, size_t tallestIndex,
                               const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual void SetColumnPrice(size_t column, const Shop::PackPrice& price) = 0;
    virtual void SetColumnPriceLoader(size_t column) = 0;
    virtual void SetInteractable(bool isInteractable) = 0;
};

class DecoyOfferColumnView : public BaseView {
public:
    Signal<> BuyPressed;

    Object& Rewards() { return *m_rewards; }
    PriceButton& BuyButton() { return *m_buy; }
    void SetTag(const Configuration::DecoyOfferConfig_TagEntry& tag);
    void MarkAsBest() { m_gold->SetActive(true); }

private:
    Control<Object> m_rewards{this, "Card/Rewards"};
    Control<Object> m_gold{this, "Card/Gold"};
    Control<Object> m_tag{this, "Card/Tag"};
    Control<Label> m_tagText{this, "Card/Tag/Text"};
    Control<PriceButton> m_buy{this, "Buy", BuyPressed};
};

class DecoyOfferPopupView : public OfferPopupView<IDecoyOfferPopupView> {
public:
    void PreInitialize() override;
    void RenderColumns(const std::vector<DecoyColumnDisplayModel>& columns, size_t tallestIndex,
                       const Shop::SpecialPackViewContentBuilder& builder) override;
    void SetColumnPrice(size_t column, const Shop::PackPrice& price) override {
        m_columnViews.at(column)->BuyButton().SetPrice(price);
    }
    void SetColumnPriceLoader(size_t column) override { m_columnViews.at(column)->BuyButton().SetLoading(); }
    void SetInteractable(bool isInteractable) override;

private:
    Control<Object> m_columns{this, "Columns"};
    std::vector<DecoyOfferColumnView*> m_columnViews;
};

class DecoyOfferPopupPresenter : public OfferPopupPresenter<IDecoyOfferPopupView, DecoyOfferPopupPayload> {
    using OfferPopupPresenter::OfferPopupPresenter;

    void Initialize() override;
    std::vector<DecoyColumnDisplayModel> BuildColumns() const;
    void ShowPrices(bool isStoreReady);
    Task<> Buy(int32_t column);

    void TrackShown() override;
    void TrackAction(const std::string& action, const std::string& paymentProcessor = {}) override;
    std::string GetContentId() const;

    const DecoyOfferRewardProvider& m_rewards = Get<DecoyOfferRewardProvider>();
    DecoyOfferLifecycleController& m_offer = Get<DecoyOfferLifecycleController>();
    DecoyOfferPurchaseService& m_purchases = m_offer.Purchases();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get<Services::Analytics::GameplayScreenAnalytics>();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::vector<DecoyColumnDisplayModel> m_columns;
    int32_t m_offerIteration = 0;
};

}
