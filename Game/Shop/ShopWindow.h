#pragma once

#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"
#include "Game/Shop/Packs/SpecialPackViews.h"

namespace Game::Shop {

struct IShopWindowView : IContract {
    Signal<> ClosePressed;
    Signal<const std::string&> BuySpecialPackPressed;  // with the product id
    Signal<const std::string&> BuyCoinsPackPressed;    // with the pack's id in the configuration
    Signal<> BuyNoAdsPackPressed;

    virtual void Initialize(const PackViewTools& tools, bool useNewUi) = 0;
    virtual void SetCloseAvailable(bool isAvailable) = 0;

    // Replaces an existing pack with the same id.
    virtual void CreateSpecialPack(const OfferPack& pack) = 0;
    virtual void SetShowPacksOrder() = 0;
    virtual void SetPackPaginator(bool isEnabled) = 0;
    // Call it after the ads have been removed. Replaces or hides all packs that remove ads.
    virtual void RefreshSpecialPacks() = 0;
    // `slotId` is the pack's own id in the configuration, even if its replacement is shown.
    virtual void HidePack(std::string_view slotId) = 0;

    virtual void CreateCoinsPacks(const std::vector<CoinPackPayload>& packs) = 0;
    virtual void ShowRewardedCoinsTimer(const std::string& text) = 0;
    virtual void ShowRewardedCoinsRewardButton() = 0;

    virtual void SetNoAdsPack(const PackPrice& price, bool isAtBottom) = 0;
    virtual void HideNoAdsPack() = 0;

    virtual void PlayShowAnimation() = 0;
};

class ShopWindowView : public AnimatedWindowView, public IShopWindowView {
public:
    void Initialize(const PackViewTools& tools, bool useNewUi) override;
    void SetCloseAvailable(bool isAvailable) override;
    void CreateSpecialPack(const OfferPack& pack) override;
    void SetShowPacksOrder() override;
    void SetPackPaginator(bool isEnabled) override;
    void RefreshSpecialPacks() override;
    void HidePack(std::string_view slotId) override;
    void CreateCoinsPacks(const std::vector<CoinPackPayload>& packs) override;
    void ShowRewardedCoinsTimer(const std::string& text) override;
    void ShowRewardedCoinsRewardButton() override;
    void SetNoAdsPack(const PackPrice& price, bool isAtBottom) override;
    void HideNoAdsPack() override { m_noAds->SetActive(false); }
    void PlayShowAnimation() override { m_appearing->Play("show"); }

private:
    using AnimatedWindowView::Initialize;

    void FillScreen();
    std::vector<SpecialPackView*> ShownPacks() const;
    void HidePack(SpecialPackView& pack);
    void CollectPages();

    std::optional<PackViewTools> m_tools;
    bool m_useNewUi = false;
    bool m_isPaged = false;
    std::vector<SpecialPackView*> m_specialPacks;  // including hidden packs
    std::vector<SpecialPackView*> m_pages;
    std::vector<CoinsPackView*> m_coinsPacks;
    CoinsPackView* m_rewardedCoinsPack = nullptr;

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<ScrollView> m_scroll{this, "Scroll"};
    Control<Object> m_barRoom{this, "BarRoom"};
    Control<Animator> m_appearing{this, "Scroll"};
    Control<Engine::LayoutElement> m_content{this, "Content"};
    Control<Object> m_specialPackParent{this, "SpecialPacks"};
    Control<Services::Ui::PaginatorView> m_paginator{this, "Pages"};
    Control<Object> m_packRow{this, "Pages/Row"};
    Control<Object> m_coinsPacksParent{this, "Grid"};
    Control<Object> m_noAds{this, "NoAdsPack"};
    Control<PriceButton> m_noAdsButton{this, "NoAdsPack/Body/Buy"};
};

}
