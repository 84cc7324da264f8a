#pragma once

#include "Engine/Objects/Templates.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board {

class CascadeEventsViewSystem : public Core::CoreSystem {
public:
    CascadeEventsViewSystem(const Core::LogicWorld& logicWorld, Tabletop& table, AnimationScope animations,
                            Engine::Templates& templates, const ICascadeEventStatus& event, GameplaySignals& signals)
        : m_world(logicWorld), m_table(table), m_animations(animations), m_templates(templates), m_event(event),
          m_signals(signals) {}

    void Initialize() override {}
    void ProcessQueue() override;

private:
    void ShowCrownForCategory(Core::ContainerHandle homeID, int tokens);
    void ShowCrownForGoldenCard(Core::CardHandle cardID, int tokens);
    void ShowCrown(Engine::Vector2 place, int tokens);

    const Core::LogicWorld& m_world;
    Tabletop& m_table;
    AnimationScope m_animations;
    Engine::Templates& m_templates;
    const ICascadeEventStatus& m_event;
    GameplaySignals& m_signals;
};

}
