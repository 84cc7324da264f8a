#include "Game/Board/Table/StockContainer.h"

#include "Engine/Movement/Properties.h"

namespace Game::Board {

RECORD_MEMBERS(StockContainer, "StockContainer", stockCards, wasteCards, pile, pileCards, restoreCard, count)

void StockContainer::Show(int cardsLeft, Restore restore) {
    const auto cards = pileCards->Children();
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->SetActive(static_cast<int>(i) < cardsLeft);
    restoreCard->SetActive(cardsLeft == 0 && restore == Restore::Possible);

    Engine::Object& badge = *count->Owner().Parent();
    badge.SetActive(cardsLeft > 0);
    if (std::exchange(m_cardsLeft, cardsLeft) == cardsLeft) return;
    count->SetText(std::to_string(cardsLeft));
    m_countBounce.Kill();
    badge.SetScale(1);
    m_countBounce = m_tweens.Punch(Engine::ScaleOf(badge), {0.2f, 0.2f, 0}, 0.3f, 4, 0.5f).WhileActive();
}

Engine::Vector2 StockContainer::Top() const {
    const auto cards = pileCards->Children();
    const int top = std::clamp(m_cardsLeft, 1, static_cast<int>(cards.size()));
    return cards[static_cast<size_t>(top - 1)]->Position().Flat();
}

}
