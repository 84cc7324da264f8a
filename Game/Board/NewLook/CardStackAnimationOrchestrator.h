#pragma once

#include <optional>
#include <span>

#include "Game/Board/BoardContext.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board::NewLook {

// Makes the new board soft under the player's hand: a ripple runs through the cards on which others are laid, and an empty
// place lights up when a card waits over it.
class CardStackAnimationOrchestrator : public Core::CoreSystem {
public:
    CardStackAnimationOrchestrator(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, Tabletop& table,
                                   const BoardContext& context)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_context(context) {}

    void Initialize() override {}
    void ProcessQueue() override;
    void ProcessFrame() override;

private:
    // The container over which the player holds a card.
    std::optional<Core::ContainerHandle> FindHovered() const;
    void HoverOver(std::optional<Core::ContainerHandle> containerID);
    // None for stock and waste; the second one also none where cards lie.
    Slot* FindSlot(Core::ContainerHandle containerID) const;
    Slot* FindEmptySlot(Core::ContainerHandle containerID) const;

    void ShowPlacement(const Core::CardEventData& placement);
    // From the last of them to the first.
    void Ripple(std::span<const Core::CardHandle> cards);

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Tabletop& m_table;
    const BoardContext& m_context;

    std::optional<Core::CardHandle> m_placedCard;  // alone, and on its way to a stack
    std::optional<Core::ContainerHandle> m_hovered;
    double m_hoveredSince = 0;
};

}
