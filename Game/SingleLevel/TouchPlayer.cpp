#include "Game/SingleLevel/TouchPlayer.h"

#include "Engine/Movement/Ease.h"

namespace Game::SingleLevel {

using Engine::Vector2;

void TouchPlayer::Begin(const Core::MoveData& move, Pace pace) {
    m_move = move;
    m_pace = pace;
    m_time = 0;
    m_isDown = m_isDone = false;
    m_isTap = move.moveType == Core::MoveType::StockCard || move.moveType == Core::MoveType::RestoreStock;
}

// Like a person, does not drag a card before it is face up.
bool TouchPlayer::CanBegin() const {
    const Board::Card& card = m_board.Table().CardOf(m_move.cardID);
    return !m_board.Table().IsBlocked() && (m_isTap || (!card.IsTurning() && IsFaceUp(Board::SideOf(card.State()))));
}

// Determines where the touch begins and ends. Called only when the finger touches the screen, because the cards may
// still be moving before that.
void TouchPlayer::Aim() {
    const Board::BoardView& view = m_board.View();
    const Vector2 from = m_isTap ? view.stock->stockCards->WorldPosition() : GripOf(m_move.cardID);
    const Vector2 way =
        m_isTap ? Vector2()
                : PlaceOn(m_move.targetContainerID) - m_board.Table().CardOf(m_move.cardID).Owner().WorldPosition();
    m_from = view.camera->ToScreen(from);
    m_to = view.camera->ToScreen(from + way);
}

// A point near the upper edge of the card. This edge is visible even if other cards cover the rest.
Vector2 TouchPlayer::GripOf(Core::CardHandle cardID) const {
    return m_board.Table().CardOf(cardID).Owner().WorldPosition() + Vector2{0.6f, 1.6f};
}

Vector2 TouchPlayer::PlaceOn(Core::ContainerHandle containerID) const {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    if (container.IsEmpty()) return m_board.Table().SlotOf(container).Owner().WorldPosition();
    return m_board.Table().CardOf(container.cardList.back()).Owner().WorldPosition() - Vector2{0, 0.4f};
}

bool TouchPlayer::Advance(double seconds) {
    if (m_isDone) return true;
    m_time += seconds;
    if (!m_isDown) {
        if (!CanBegin()) m_time = 0;
        if (m_time < m_pace.pause) return false;
        m_isDown = true;
        m_time = 0;
        Aim();
        m_touches.Down(0, m_from);
        return false;
    }
    const double length = m_isTap ? m_pace.drag / 5 : m_pace.drag;
    const float part = length > 0 ? static_cast<float>(std::min(1.0, m_time / length)) : 1;
    if (!m_isTap) m_touches.Move(0, Lerp(m_from, m_to, Engine::Movement::Evaluate(Engine::Ease::InOutSine, part)));
    if (part < 1) return false;
    m_touches.Up(0, m_to);
    return m_isDone = true;
}

}
