#include "Game/Board/Classic/CardViewAnimatorSystem.h"

namespace Game::Board::Classic {

namespace {

constexpr float DelayBetweenCardsWaves = 0.06f;
constexpr float DealCardMoveSpeed = 40;
constexpr float ShortestFlight = 0.22f;

}

void CardViewAnimatorSystem::Initialize() {
    if (m_context.levelData->meta.tutorialType != Core::Levels::TutorialType::None) return;
    int wave = 0;
    for (const auto home : m_world.homeContainerEntities) {
        const auto& cards = m_world.containerEntities[home].cardList;
        if (!cards.empty()) Deal(cards.front(), wave++);
    }
    int stack = 0;
    for (const auto playStack : m_world.playStackContainerEntities) {
        wave = stack++;
        for (const auto cardID : m_world.containerEntities[playStack].cardList) Deal(cardID, wave++);
    }
}

void CardViewAnimatorSystem::Deal(Core::CardHandle cardID, int wave) {
    const StockContainer& stock = *m_table.View().stock;
    const Engine::Vector2 start = stock.stockCards->WorldPosition() + stock.Top();
    const float distance = Engine::Math::Distance(start, m_table.CardOf(cardID).Owner().WorldPosition());
    m_table.Deal(cardID, start,
                 {.seconds = std::max(ShortestFlight, distance / DealCardMoveSpeed),
                  .delay = DelayBetweenCardsWaves * static_cast<float>(wave),
                  .isHiddenBefore = true,
                  .height = 1});
}

}
