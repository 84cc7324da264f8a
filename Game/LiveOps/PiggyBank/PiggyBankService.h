#pragma once

#include "Game/LiveOps/Offers/OfferService.h"
#include "Game/LiveOps/PiggyBank/PiggyBankPurchase.h"
#include "Game/LiveOps/PiggyBank/PiggyBankVisualStorage.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::LiveOps::PiggyBank {

using Services::Offers::PiggyBankAnalyticsContext;

// What the rest of the game asks the bank, and what puts coins into it.
class PiggyBankService : public OfferService,
                         public Services::Offers::IPiggyBankService,
                         public Services::Offers::IPiggyBankOnRevive,
                         public Shop::IShopOffer {
public:
    explicit PiggyBankService(Engine::Container& services);

    bool IsEnabled() const override { return LiveOpsModule::IsEnabled(); }
    Task<bool> EnsureLiveOpsEnabledAsync() override { return LiveOpsModule::EnsureLiveOpsEnabledAsync(); }
    Task<> InitializeAsync() override;
    bool IsOfferActive() const override { return m_isOfferActive; }
    bool HasActiveOfferShow() const override { return m_lifecycle.HasActiveOfferShow(); }
    bool IsOfferValidAndActive() const override { return HasActiveOfferShow(); }
    void StartTimer() override;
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
    // The button on the main screen has not shown yet what came last.
    bool HasWidgetProgressAnimation() const { return m_hasWidgetProgressAnimation; }
    void ResetWidgetProgressAnimation() { m_hasWidgetProgressAnimation = false; }

    // By itself it shows when a bank has come, when it can be bought, and when it is full.
    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<> TryShowPiggyBankPopupAsync(std::string placement) override;
    PiggyBankAnalyticsContext GetAnalyticsContext() const override;

    // Below a lost level.
    bool IsAvailableOnRevive(int32_t reviveCoins) const override;
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const override {
        return m_rewards.GetCurrentOfferContentRewards();
    }
    std::string GetLocalizedPrice() const override { return Parts().purchases.GetLocalizedPrice(); }
    std::string GetIsoPrice() const override { return Parts().purchases.GetIsoPrice(); }
    GameplayOfferNotifier& Notifier() override { return Parts().notifier; }
    int32_t EarnedCoins() const override { return m_rewards.EarnedCoins(); }
    std::optional<int32_t> MinTargetCoins() const override;
    bool IsRoyal() const override { return IsCurrentOfferRoyal(); }
    std::string IconTemplate() const override { return m_visuals.PackIcon(GetArt()); }

    // In the shop.
    std::string_view ShopPackId() const override { return "piggybank"; }
    Task<std::optional<Shop::OfferPack>> GetPackAsync(std::string placement) override;
    void OnPackShown(bool isFirstTime) override;

private:
    void AddCoins(int32_t coins, bool isShownByWidget);
    // Whether coins can come in.
    bool PrepareForCoins();
    void FinishPurchased() override;
    void OnPurchaseCompleted(const std::string&) override { FinishPurchased(); }
    std::string FullProductId() const;

    PiggyBankRewardProvider& m_rewards = Get();
    PiggyBankLifecycleController& m_lifecycle = Get();
    PiggyBankTimer& m_timer = Get();
    PiggyBankPopupController& m_popup = Get();
    const PiggyBankVisualStorageProvider& m_visuals = Get<PiggyBankVisualStorageProvider>();

    bool m_hasWidgetProgressAnimation = false;
    float m_previousCoinsProgress = 0;
};

}
