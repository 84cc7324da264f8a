#pragma once

#include <optional>
#include <span>

#include "Game/Board/BoardContext.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board::NewLook {

// Animates the new board while cards are placed: a ripple runs through the cards under the placed card, and a home slot
// or an empty place of a stack lights up when a card hovers over it.
class CardStackAnimationOrchestrator : public Core::CoreSystem {
public:
    CardStackAnimationOrchestrator(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, Tabletop& table,
                                   const BoardContext& context)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_context(context) {}

    void Initialize() override {}
    void ProcessQueue() override;
    void ProcessFrame() override;

private:
    std::optional<Core::ContainerHandle> FindHovered() const;
    void HoverOver(std::optional<Core::ContainerHandle> containerID);
    // Null for the stock and the waste, which have no slots.
    Slot* FindSlot(Core::ContainerHandle containerID) const;
    // Null for a stack of cards as well, which never lights up.
    Slot* FindLitSlot(Core::ContainerHandle containerID) const;

    void ShowPlacement(const Core::CardEventData& placement);
    void Ripple(std::span<const Core::CardHandle> cards);

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Tabletop& m_table;
    const BoardContext& m_context;

    std::optional<Core::CardHandle> m_placedCard;  // the placed card, while it moves to the top of a stack
    std::optional<Core::ContainerHandle> m_hovered;
    double m_hoveredSince = 0;
};

}
