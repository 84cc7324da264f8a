#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Testers {

// Changes the level that is being played. Does nothing between two levels.
class LevelCheatService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Win();
    void SetMovesLeft(int32_t amount);
    void UseUndo();
    // Updates the booster buttons. Call this after changing the player's boosters in the save.
    void ShowBoosters();

private:
    void Change(const std::function<void(Core::LogicWorld&, Services::Windows::IGameWindowView&)>& change);

    const Session::CurrentLevel& m_table = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
};

}
