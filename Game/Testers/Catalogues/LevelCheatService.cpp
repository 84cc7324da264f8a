#include "Game/Testers/Catalogues/LevelCheatService.h"

#include "Game/Services/Interface/LayerCommunication/Events.h"

namespace Game::Testers {

using Services::Windows::IGameWindowView;

void LevelCheatService::Win() {
    Change([](Core::LogicWorld& world, IGameWindowView&) {
        world.gameState.currentState = Core::GameplayState::WinRequested;
        world.gameplayStateSwapEventQueue.Add(Core::GameplayState::WinRequested);
    });
}

void LevelCheatService::SetMovesLeft(int32_t amount) {
    Change([amount](Core::LogicWorld& world, IGameWindowView& window) {
        world.gameState.currentSteps = static_cast<int16_t>(amount);
        window.SetSteps(amount);
    });
}

void LevelCheatService::UseUndo() {
    Change([](Core::LogicWorld&, IGameWindowView& window) { window.OnUndoUsed.Fire(); });
}

void LevelCheatService::ShowBoosters() {
    Change([](Core::LogicWorld& world, IGameWindowView& window) {
        window.OnBoosterStatesUpdate.Fire(!world.undo.undoStack.empty());
    });
}

void LevelCheatService::Change(const std::function<void(Core::LogicWorld&, IGameWindowView&)>& change) {
    if (!m_table.level) return;
    m_layers.Send(Services::LayerCommunication::GameWindowView{
        [&](IGameWindowView& window) { change(m_table.level->Rules().World(), window); }});
}

}
