#include "Game/Board/Play/SimulationCardViewSystem.h"

#include "Game/Board/Cards/Card.h"

namespace Game::Board {

void SimulationCardViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_logicWorld.gameplayStateSwapEventQueue) {
        if (event != Core::GameplayState::Initialized) continue;
        for (const CardViewEntity& card : m_viewWorld.cardViewEntities) {
            if (card.cardView) card.cardView->SetTouchable(true);
        }
    }
}

}
