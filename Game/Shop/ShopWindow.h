#pragma once

#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"
#include "Game/Shop/Packs/SpecialPackViews.h"

namespace Game::Shop {

struct IShopWindowView : IContract {
    Signal<> ClosePressed;
    Signal<const std::string&> BuySpecialPackPressed;  // the product
    Signal<const std::string&> BuyCoinsPackPressed;    // the pack, as configuration calls it
    Signal<> BuyNoAdsPackPressed;

    virtual void Initialize(const PackViewTools& tools, bool useNewUi) = 0;
    // Without it the shop is a page of the menu.
    virtual void SetCloseAvailable(bool isAvailable) = 0;

    // A pack takes the place of the one that had its name.
    virtual void CreateSpecialPack(const OfferPack& pack) = 0;
    virtual void SetShowPacksOrder() = 0;
    // Otherwise they stand in one long row.
    virtual void SetPackPaginator(bool isEnabled) = 0;
    // The advertisements have been removed: nothing that removes them is for sale any more.
    virtual void RefreshSpecialPacks() = 0;
    // By its name in `shopConfig`.
    virtual void HidePack(std::string_view slotId) = 0;

    virtual void CreateCoinsPacks(const std::vector<CoinPackPayload>& packs) = 0;
    virtual void ShowRewardedCoinsTimer(const std::string& text) = 0;
    virtual void ShowRewardedCoinsRewardButton() = 0;

    virtual void SetNoAdsPack(const PackPrice& price, bool isAtBottom) = 0;
    virtual void HideNoAdsPack() = 0;

    virtual void PlayShowAnimation() = 0;
};

// Large packs on pages, coins below them, and the game without advertisements. What is behind it goes when it is covered.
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
    std::vector<SpecialPackView*> m_specialPacks;  // shown or not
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
