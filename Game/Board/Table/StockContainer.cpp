#include "Game/Board/Table/StockContainer.h"

#include "Engine/Movement/Properties.h"

namespace Game::Board {

RECORD_MEMBERS(StockContainer, "StockContainer", stockCards, wasteCards, pile, pileCards, restoreStockView, count,
               starterBooster)

void StockContainer::Show(int cardsLeft, Restore restore) {
    const bool wasShowingRestore = std::exchange(m_isShowingRestore, restore == Restore::Possible);
    const bool isOver = restore != Restore::NotNeeded && cardsLeft == 0;
    pile->Owner().SetActive(!isOver);
    const auto cards = pileCards->Children();
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->SetActive(static_cast<int>(i) < cardsLeft);

    restoreStockView->Owner().SetActive(isOver);
    if (restore == Restore::Impossible) restoreStockView->ShowInactive();
    if (m_isShowingRestore) restoreStockView->UnlockClick();
    if (m_isShowingRestore && !wasShowingRestore) {
        restoreStockView->UpdateButtonDisplay(false, false, 0);
        onRestoreStockShown.Fire();
    }
    count->Owner().Parent()->SetActive(cardsLeft > 0 || m_isShowingRestore);
    if (std::exchange(m_cardsLeft, cardsLeft) != cardsLeft || count->text.empty()) ShowCount(cardsLeft);
}

void StockContainer::ShowCount(int cardsLeft) {
    constexpr float seconds = 0.15f;
    constexpr Engine::Vector3 swollen{1.2f, 1.2f, 1};
    count->SetText(std::to_string(cardsLeft));
    Engine::Object& badge = *count->Owner().Parent();
    m_countBounce.Kill();
    badge.SetScale(1);
    m_countBounce = m_tweens.To(Engine::ScaleOf(badge), swollen, seconds)
                        .Eased(Engine::Ease::OutQuad)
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
