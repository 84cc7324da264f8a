/*
 * Declares the link between hint requests and the HintAnimation. The animation belongs to someone
 * else and can also be used by others, so an action of the player ends whatever hint it is showing
 * at that moment.
 */
#pragma once

#include "Game/Board/BoardContext.h"
#include "Game/Board/Hints/HintAnimation.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board {

// Shows the hint that the player asked for, until the player's next action.
class HintViewSystem : public Core::CoreSystem {
public:
    HintViewSystem(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, const Tabletop& table,
                   HintAnimation& animation, IGameWindowView& window)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_animation(animation), m_window(window) {}

    void Initialize() override {}
    void ProcessQueue() override;
    // The animation can outlive this system and would otherwise keep repeating the hint.
    void Destroy() override { m_animation.Stop(); }

private:
    void ShowHint(const Core::CardEventData& hint);
    // Relies on the card's positionInContainer being a valid index into the list of its container.
    std::vector<Core::CardHandle> FindHintedCards(const Core::CardEntity& card) const;

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    const Tabletop& m_table;
    HintAnimation& m_animation;
    IGameWindowView& m_window;
};

}
