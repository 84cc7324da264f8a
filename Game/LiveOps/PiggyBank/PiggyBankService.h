#pragma once

#include "Game/LiveOps/Offers/OfferService.h"
#include "Game/LiveOps/PiggyBank/PiggyBankLifecycleController.h"
#include "Game/LiveOps/PiggyBank/PiggyBankVisualStorage.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::LiveOps::PiggyBank {

using Services::Offers::PiggyBankAnalyticsContext;

// The interface of the piggy bank for the rest of the game.
class PiggyBankService : public OfferService,
                         public Services::Offers::IPiggyBankService,
                         public Services::Offers::IPiggyBankOnRevive,
                         public Shop::IShopOffer {
public:
    explicit PiggyBankService(Engine::Container& services)
        : OfferService(services, Services::LiveOps::FeatureIds::PiggyBank, services.Get<PiggyBankLifecycleController>()) {}

    bool IsEnabled() const override { return LiveOpsModule::IsEnabled(); }
    Task<bool> EnsureLiveOpsEnabledAsync() override { return LiveOpsModule::EnsureLiveOpsEnabledAsync(); }
    Task<> InitializeAsync() override;
    bool IsOfferActive() const override { return m_isOfferActive; }
    bool HasActiveOfferShow() const override { return m_lifecycle.HasActiveOfferShow(); }
    bool IsOfferValidAndActive() const override { return HasActiveOfferShow(); }
    void StartTimer() override { m_lifecycle.StartTimer(); }
    std::optional<Ticks> GetCurrentTimer() const override;

    const PiggyTypeConfig* GetCurrentOfferTypeConfig() const override { return m_rewards.GetCurrentOfferTypeConfig(); }
    bool IsCurrentOfferRoyal() const override;
    bool UseAlternativeIcon() const override { return GetArt() == Art::Alternative; }
    Art GetArt() const;
    std::string WinWidgetIcon() const override { return m_visuals.WinWidgetIcon(GetArt()); }
    std::string WinCurrencyIcon() const override { return m_visuals.WinScreenIcon(GetArt()); }
    bool IsPurchaseAvailable() const override;
    float GetCoinsProgress() const override;
    float PreviousCoinsProgress() const override { return m_previousCoinsProgress; }
    void UpdatePreviousCoinsProgress() override { m_previousCoinsProgress = GetCoinsProgress(); }

    void ApplyCoinsProgress(int32_t coins) override { AddCoins(coins, true); }
    void ApplyCoinsProgressSilently(int32_t coins) override { AddCoins(coins, false); }
    // Whether the bank has received coins that the button on the main screen has not shown yet.
    bool HasWidgetProgressAnimation() const { return m_hasWidgetProgressAnimation; }
    void ResetWidgetProgressAnimation() { m_hasWidgetProgressAnimation = false; }

    // Returns whether the popup may open now. After a tap on the widget (`isWidget`), it opens as long as there is a
    // bank. Otherwise it opens for a new bank, when the bank can be bought, and again when it is full. A player who has won
    // all levels could not fill a new bank, so it does not open for them.
    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<> TryShowPiggyBankPopupAsync(std::string placement) override;
    PiggyBankAnalyticsContext GetAnalyticsContext() const override;

    bool IsAvailableOnRevive(int32_t reviveCoins) const override;
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const override {
        return m_rewards.GetCurrentOfferContentRewards();
    }
    std::string GetLocalizedPrice() const override { return m_lifecycle.Purchases().GetLocalizedPrice(); }
    std::string GetIsoPrice() const override { return m_lifecycle.Purchases().GetIsoPrice(); }
    GameplayOfferNotifier& Notifier() override { return m_lifecycle.Notifier(); }
    int32_t EarnedCoins() const override { return m_rewards.EarnedCoins(); }
    std::optional<int32_t> MinTargetCoins() const override;
    bool IsRoyal() const override { return IsCurrentOfferRoyal(); }
    std::string IconTemplate() const override { return m_visuals.PackIcon(GetArt()); }

    std::string_view ShopPackId() const override { return "piggybank"; }
    Task<std::optional<Shop::OfferPack>> GetPackAsync(std::string placement) override;
    void OnPackShown(bool) override { StartTimer(); }

private:
    void AddCoins(int32_t coins, bool isShownByWidget);
    // Returns whether there is a bank that can take coins.
    bool PrepareForCoins();
    void FinishPurchased() override;
    void OnPurchaseCompleted(const std::string&) override { FinishPurchased(); }
    std::string FullProductId() const;

    PiggyBankRewardProvider& m_rewards = Get();
    PiggyBankLifecycleController& m_lifecycle = Get();
    PiggyBankTimer& m_timer = m_lifecycle.Timer();
    PiggyBankPopupController& m_popup = Get();
    const PiggyBankVisualStorageProvider& m_visuals = Get<PiggyBankVisualStorageProvider>();

    bool m_hasWidgetProgressAnimation = false;
    float m_previousCoinsProgress = 0;
};

}
