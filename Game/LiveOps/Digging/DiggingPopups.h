#pragma once

#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/LiveOps/Digging/DiggingTokenPack.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/LiveOps/ChestPictures.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"
#include "Game/Shop/PriceButton.h"

namespace Game::LiveOps::Digging {

struct IDiggingInfoPopup : IContract {
    Signal<> ClosePressed;
    virtual void SetTokensPerWin(int32_t amount) = 0;
};

class DiggingInfoPopupView : public GameAnimatedWindowView, public IDiggingInfoPopup {
    void SetTokensPerWin(int32_t amount) override { m_wins->SetTextByKey("Digging/Info1", {std::to_string(amount)}); }

    Control<Button> m_close{this, "GotIt", ClosePressed, Blocked::DuringShow};
    Control<Label> m_wins{this, "Step1/Text"};
};

class DiggingInfoPopupPresenter : public Presenter<IDiggingInfoPopup> {
    using Presenter::Presenter;
    void Initialize() override {
        const auto& digging = Get<DiggingService>();
        View().SetTokensPerWin(digging.TokenAmountWin());
        On(View().ClosePressed, [this] { return CloseAsync(); });
        Get<DiggingAnalytics>().SendPopupShow(digging.EventId(), DiggingAnalyticsKeys::Info);
    }
};

struct IDiggingTokenOfferPopup : IContract {
    Signal<> BuyPressed, ClosePressed;
    virtual void SetTokenAmount(int32_t amount, int32_t perWin) = 0;
    // Shows a spinner if the price is empty.
    virtual void SetPrice(const Shop::PackPrice& price) = 0;
};

class DiggingTokenOfferPopupView : public GameAnimatedWindowView, public IDiggingTokenOfferPopup {
    void SetTokenAmount(int32_t amount, int32_t perWin) override {
        m_amount->SetTextByKey("Digging/Shovels", {std::to_string(amount)});
        m_text->SetTextByKey("Digging/Offer", {std::to_string(perWin)});
    }
    void SetPrice(const Shop::PackPrice& price) override { m_buy->SetPrice(price); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Shop::PriceButton> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
    Control<Label> m_amount{this, "Amount"};
    Control<Label> m_text{this, "Description"};
};

class DiggingTokenOfferPopupPresenter : public Presenter<IDiggingTokenOfferPopup, DiggingTokenOfferPayload> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
    void ShowPrice();
    void Track(const char* action);
    Task<> AnswerAsync(bool isBought);

    DiggingService& m_digging = Get<DiggingService>();
    DiggingAnalytics& m_analytics = Get<DiggingAnalytics>();
    int32_t m_offerIteration = 0;
};

struct IDiggingStageReward : IContract {
    // `isFull` is true if the picture already contains coins. Otherwise coins are added to it.
    virtual void SetChest(const std::string& picture, bool isFull) = 0;
};

class DiggingStageRewardView : public RewardFlights::Bought::PurchaseSuccessRewardsWindowView, public IDiggingStageReward {
    void SetChest(const std::string& picture, bool isFull) override {
        m_chest->SetSprite(picture);
        m_coins->SetActive(!isFull);
    }

    Control<Image> m_chest{this, "Chest"};
    Control<Object> m_coins{this, "Chest/Coins"};
};

class DiggingPurchaseSuccessRewardsPresenter : public RewardFlights::Bought::PurchaseSuccessRewardsPresenter {
public:
    using PurchaseSuccessRewardsPresenter::PurchaseSuccessRewardsPresenter;
    void Initialize() override {
        const auto& ground = Get<DiggingStageController>();
        const auto award = Get<DiggingStageAwardController>().Award(ground.CurrentStageNumber());
        const bool isLast = ground.CurrentStageNumber() == ground.TotalStages();
        dynamic_cast<IDiggingStageReward&>(View()).SetChest(
            isLast ? "chest-of-coins" : Services::LiveOps::ChestPicture(award.chest) + "-open-large", isLast);
        PurchaseSuccessRewardsPresenter::Initialize();
    }
};

}
