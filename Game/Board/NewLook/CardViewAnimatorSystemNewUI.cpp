#include "Game/Board/NewLook/CardViewAnimatorSystemNewUI.h"

#include <algorithm>

namespace Game::Board::NewLook {

using Engine::Vector2;

namespace {

// Seconds between two cards.
constexpr float StackStep = 2 / 60.0f;
constexpr float StockStep = 3 / 60.0f;

// Delay in seconds for the cards in the waste and the home slots. Only a resumed level has such cards.
constexpr float LateDelay = 0.5f;

// Number of cards whose flight is shown.
constexpr size_t SeenStockCards = 10;
constexpr size_t SeenWasteCards = 4;

// The cards of the stacks start this far below the screen, and those of the stock this far to the right of the stock.
constexpr float Outside = 3;

}

void CardViewAnimatorSystemNewUI::Initialize() {
    if (m_context.levelData->meta.tutorialType != Core::Levels::TutorialType::None) return;
    DealStacks();
    DealStock();
    DealWaste();
    DealHomeSlots();
}

void CardViewAnimatorSystemNewUI::DealStacks() {
    const Engine::Camera& camera = *m_table.View().camera;
    const float below = camera.Owner().WorldPosition().y - camera.size - Outside;
    float delay = 0;
    bool isCardLeft = true;
    for (size_t row = 0; std::exchange(isCardLeft, false); ++row) {
        for (const auto playStack : m_world.playStackContainerEntities) {
            const auto& cards = m_world.containerEntities[playStack].cardList;
            if (row >= cards.size()) continue;
            const float column = m_table.CardOf(cards[row]).Owner().WorldPosition().x;
            m_table.Deal(cards[row], {column / 2, below},
                         {.seconds = 0.42f, .delay = delay, .isHiddenBefore = true, .height = 1});
            delay += StackStep;
            isCardLeft = true;
        }
    }
}

void CardViewAnimatorSystemNewUI::DealStock() {
    const auto& cards = m_world.containerEntities[Core::LogicWorld::StockID].cardList;
    const Vector2 beside = m_table.View().stock->stockCards->WorldPosition() + Vector2{Card::Size.x + Outside, 0};
    float delay = 0;
    for (size_t i = cards.size() - std::min(cards.size(), SeenStockCards); i < cards.size(); ++i) {
        m_table.Deal(cards[i], beside, {.seconds = 0.25f, .delay = delay, .isHiddenBefore = true});
        delay += StockStep;
    }
}

void CardViewAnimatorSystemNewUI::DealWaste() {
    const auto& cards = m_world.containerEntities[Core::LogicWorld::WasteID].cardList;
    float delay = LateDelay;
    for (size_t i = cards.size() - std::min(cards.size(), SeenWasteCards); i < cards.size(); ++i) {
        m_table.Deal(cards[i], m_table.View().stock->stockCards->WorldPosition(), {.delay = delay, .isHiddenBefore = true});
        delay += StockStep;
    }
}

void CardViewAnimatorSystemNewUI::DealHomeSlots() {
    float delay = LateDelay;
    for (const auto home : m_world.homeContainerEntities) {
        const auto& cards = m_world.containerEntities[home].cardList;
        if (cards.empty()) continue;
        const Vector2 place = m_table.CardOf(cards.front()).Owner().WorldPosition();
        m_table.Deal(cards.front(), place - Vector2{0, Card::Size.y}, {.delay = delay, .isHiddenBefore = true});
        delay += StackStep;
    }
}

}
