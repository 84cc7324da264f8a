/*
 * Watches the cards that the board is moving and turns each drop on another place into a text.
 * UpdateTarget notes the place under the held card early in the frame, and UpdateHeldCards notices
 * late in the frame that cards were picked up or released. Both share `m_held`, which exists from
 * the pickup until the drop is handled.
 */
#include "Game/Testers/EndToEnd/CardMoves.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Moves/DropTarget.h"

namespace Game::Testers::EndToEnd {

// Used for writing and for reading, so that both formats stay equal.
static constexpr const char* Pattern = "card %hu from %hu to %hu";

CardMoves::CardMoves(Engine::Container& services)
    : ServiceUser(services),
      m_aim(Get<Engine::Frame>().OnPhase(Engine::FramePhase::EarlyUpdate, [this] { UpdateTarget(); })),
      m_look(Get<Engine::Frame>().OnPhase(Engine::FramePhase::PostLateUpdate, [this] { UpdateHeldCards(); })) {}

std::optional<Core::MoveData> CardMoves::Read(const std::string& text) {
    Core::MoveData move;
    const int read =
        std::sscanf(text.c_str(), Pattern, &move.cardID.index, &move.sourceContainerID.index, &move.targetContainerID.index);
    // sscanf counts the numbers it read: "card 12 from 3" gives 2 and is rejected.
    return read == 3 ? std::optional(move) : std::nullopt;
}

// Runs in EarlyUpdate, because the board drops released cards in Update.
void CardMoves::UpdateTarget() {
    if (!m_table.level || !m_held) return;
    auto& board = m_table.level->Board();
    if (board.World().cardsToMove.empty()) return;
    const auto target = Board::FindDropTarget(Get<Engine::Application>().colliders, m_table.level->Rules().World(),
                                              board.Table().CardOf(board.World().touchedCard));
    // Away from any place the old target stays in `move`, but this flag keeps it from being
    // reported.
    m_held->isOverPlace = target.has_value();
    if (target) m_held->move.targetContainerID = *target;
}

void CardMoves::UpdateHeldCards() {
    if (!m_table.level) return m_held.reset();
    const auto& cards = m_table.level->Board().World().cardsToMove;
    if (!cards.empty()) {
        if (m_held) return;
        // Read at the pickup, because a completed move changes the container of the card.
        const auto source = m_table.level->Rules().World().cardEntities[cards.front()].containerID;
        m_held = Held{{.cardID = cards.front(), .sourceContainerID = source}, false};
        return;
    }
    // Empties `m_held`, so that one drop is reported once.
    const auto dropped = std::exchange(m_held, std::nullopt);
    if (!dropped || !dropped->isOverPlace || dropped->move.targetContainerID == dropped->move.sourceContainerID) return;
    char text[64];
    std::snprintf(text, sizeof(text), Pattern, dropped->move.cardID.index, dropped->move.sourceContainerID.index,
                  dropped->move.targetContainerID.index);
    moved.Fire(text);
}

}
