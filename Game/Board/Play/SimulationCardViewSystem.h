#pragma once

#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Makes every card touchable when a simulated level begins. Currently not used.
class SimulationCardViewSystem : public Core::CoreSystem {
public:
    SimulationCardViewSystem(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld)
        : m_logicWorld(logicWorld), m_viewWorld(viewWorld) {}

    void Initialize() override {}
    void ProcessQueue() override;

private:
    const Core::LogicWorld& m_logicWorld;
    const ViewWorld& m_viewWorld;
};

}
