#include "Game/Board/Table/StockContainer.h"

#include "Engine/Movement/Properties.h"
#include "Engine/Scene/SpriteGroup.h"

namespace Game::Board {

RECORD_MEMBERS(StockContainer, "StockContainer", stockCards, wasteCards, pile, pileCards, restoreStockView, count,
               starterBooster)

void StockContainer::Show(int cardsLeft, Restore restore, bool isCounted) {
    m_cardsLeft = cardsLeft;
    const bool wasShowingRestore = std::exchange(m_isShowingRestore, restore == Restore::Possible);
    const bool isOver = restore != Restore::NotNeeded && cardsLeft == 0;
    pile->Owner().SetActive(!isOver);
    const auto cards = pileCards->Children();
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->SetActive(static_cast<int>(i) < cardsLeft);

    restoreStockView->Owner().SetActive(isOver || restore == Restore::Returning);
    if (restore == Restore::Impossible) restoreStockView->ShowInactive();
    // Another tap would cost the player the price again.
    if (restore == Restore::Returning) restoreStockView->restoreCardHandler->SetInteractable(false);
    if (m_isShowingRestore) restoreStockView->UnlockClick();
    if (m_isShowingRestore && !wasShowingRestore) {
        restoreStockView->UpdateButtonDisplay(false, false, 0);
        onRestoreStockShown.Fire();
    }
    ShowCount(isCounted && (cardsLeft > 0 || m_isShowingRestore));
}

void StockContainer::ShowCount(bool isVisible) {
    constexpr float seconds = 0.15f;
    constexpr Engine::Vector3 swollen{1.2f, 1.2f, 1};
    Engine::Object& badge = *count->Owner().Parent();
    const bool appears = isVisible && !badge.IsActiveSelf();
    badge.SetActive(isVisible);
    if (appears) {
        auto& group = *badge.Get<Engine::SpriteGroup>();
        group.SetAlphaImmediate(0);
        group.FadeTo(1, 0, seconds, Engine::Ease::Linear);
    }
    const std::string text = std::to_string(m_cardsLeft);
    if (!isVisible || (!appears && text == count->text)) return;
    count->SetText(text);
    m_countBounce.Kill();
    badge.SetScale(1);
    m_countBounce = m_tweens.To(Engine::ScaleOf(badge), swollen, seconds)
                        .Eased(Engine::Ease::OutQuad)
                        .Delayed(appears ? seconds : 0)
                        .Looped(2, Engine::Loop::Yoyo)
                        .WhileActive();
}

Engine::Vector2 StockContainer::Top() const {
    const auto cards = pileCards->Children();
    const int top = std::clamp(m_cardsLeft, 1, static_cast<int>(cards.size()));
    return cards[static_cast<size_t>(top - 1)]->Position().Flat();
}

void StockContainer::ShowStarterBoosterVFX() {
    if (m_cardsLeft == 0) return;
    starterBooster->SetPosition(Top());
    starterBooster->SetActive(false);
    starterBooster->SetActive(true);
}

}
