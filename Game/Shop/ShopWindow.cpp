#include "Game/Shop/ShopWindow.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Shop {

using Services::Texts::EqualIgnoringCase;

void ShopWindowView::Initialize(const PackViewTools& tools, bool useNewUi) {
    m_tools.emplace(tools);
    m_useNewUi = useNewUi;
    BlockDuringShow(BuyNoAdsPackPressed);
    On(m_noAdsButton->Pressed, [this] { BuyNoAdsPackPressed.Fire(); });
    m_specialPackParent->SetActive(false);
    On(m_scroll->moved, [this] { FillScreen(); });
    FillScreen();
}

void ShopWindowView::FillScreen() { m_content->least.y = m_scroll->WindowLength(); }

void ShopWindowView::SetCloseAvailable(bool isAvailable) {
    m_close->Owner().SetActive(isAvailable);
    m_barRoom->SetActive(!isAvailable);
}

void ShopWindowView::CreateSpecialPack(const OfferPack& pack) {
    std::visit(
        [this](const auto& payload) {
            using TView = std::remove_pointer_t<decltype(ViewOf(payload))>;
            const auto found = std::ranges::find_if(
                m_specialPacks, [&](const auto* view) { return EqualIgnoringCase(view->SlotId(), payload.specialPack.id); });
            auto* view = found != m_specialPacks.end() ? dynamic_cast<TView*>(*found) : nullptr;
            if (!view) {
                view = &Add<TView>(*m_packRow, TView::Template);
                view->Initialize(*m_tools, m_useNewUi);
                On(view->BuyButtonPressed, [this](const std::string& productId) { BuySpecialPackPressed.Fire(productId); });
                m_specialPacks.push_back(view);
            }
            m_specialPackParent->SetActive(true);
            view->Owner().SetActive(true);
            view->UpdateContent(payload);
        },
        pack);
}

std::vector<SpecialPackView*> ShopWindowView::ShownPacks() const {
    auto shown = m_specialPacks;
    std::erase_if(shown, [](const auto* view) { return !view->Owner().IsActiveSelf(); });
    return shown;
}

void ShopWindowView::SetShowPacksOrder() {
    std::ranges::stable_sort(m_specialPacks, std::greater(), &SpecialPackView::Priority);
    for (size_t i = 0; i < m_specialPacks.size(); ++i) m_specialPacks[i]->Owner().SetSiblingIndex(i);
}

void ShopWindowView::SetPackPaginator(bool isEnabled) {
    m_isPaged = isEnabled;
    m_paginator->SetEnabled(isEnabled);
    CollectPages();
}

// Makes each shown pack a page. Keeps the current page if the packs have not changed.
void ShopWindowView::CollectPages() {
    // Disabling the paginator also disables its scroll view. Without pages, the player must still be able to scroll.
    if (!m_isPaged) return m_paginator->Owner().Get<ScrollView>()->SetEnabled(true);
    auto pages = ShownPacks();
    if (pages == m_pages) return;
    m_pages = std::move(pages);
    m_paginator->InitializeFromContent();
}

void ShopWindowView::HidePack(SpecialPackView& pack) {
    pack.Owner().SetActive(false);
    m_specialPackParent->SetActive(!ShownPacks().empty());
    CollectPages();
}

void ShopWindowView::HidePack(std::string_view slotId) {
    for (auto* view : ShownPacks()) {
        if (EqualIgnoringCase(view->SlotId(), slotId)) HidePack(*view);
    }
}

void ShopWindowView::RefreshSpecialPacks() {
    for (auto* view : ShownPacks()) {
        if (!view->GrantsNoAds()) continue;
        if (view->HasReplacement()) {
            view->RefreshPackContent();
        } else {
            HidePack(*view);
        }
    }
    // The replacement of a pack may already be in the shop as a pack of its own.
    const auto shown = ShownPacks();
    for (size_t i = 1; i < shown.size(); ++i) {
        const auto isSame = [&](const auto* other) { return EqualIgnoringCase(other->PackId(), shown[i]->PackId()); };
        if (std::any_of(shown.begin(), shown.begin() + static_cast<std::ptrdiff_t>(i), isSame)) HidePack(*shown[i]);
    }
}

void ShopWindowView::CreateCoinsPacks(const std::vector<CoinPackPayload>& packs) {
    m_rewardedCoinsPack = nullptr;
    while (m_coinsPacks.size() < packs.size()) {
        auto& view = Add<CoinsPackView>(*m_coinsPacksParent, "Shop/CoinsPack");
        view.Initialize();
        On(view.BuyButtonPressed, [this](const std::string& id) { BuyCoinsPackPressed.Fire(id); });
        m_coinsPacks.push_back(&view);
    }
    for (size_t i = 0; i < m_coinsPacks.size(); ++i) {
        m_coinsPacks[i]->Owner().SetActive(i < packs.size());
        if (i >= packs.size()) continue;
        m_coinsPacks[i]->UpdateContent(packs[i]);
        if (packs[i].isRewarded) m_rewardedCoinsPack = m_coinsPacks[i];
    }
}

void ShopWindowView::ShowRewardedCoinsTimer(const std::string& text) {
    if (m_rewardedCoinsPack) m_rewardedCoinsPack->ShowTimer(text);
}

void ShopWindowView::ShowRewardedCoinsRewardButton() {
    if (m_rewardedCoinsPack) m_rewardedCoinsPack->ShowRewardButton();
}

void ShopWindowView::SetNoAdsPack(const PackPrice& price, bool isAtBottom) {
    constexpr size_t NoAdsPackSiblingIndex = 1;
    m_noAdsButton->SetPrice(price);
    if (isAtBottom) return m_noAds->SetAsLastSibling();
    m_noAds->SetSiblingIndex(NoAdsPackSiblingIndex);
}

}
