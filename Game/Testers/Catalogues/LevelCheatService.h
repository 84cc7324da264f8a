#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Testers {

// What testers can do with a level while it is played. Between two levels nothing happens.
class LevelCheatService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // As if the last category had been completed.
    void Win();
    void SetMovesLeft(int32_t amount);
    void UseUndo();
    // Their numbers have changed.
    void ShowBoosters();

private:
    void Change(const std::function<void(Core::LogicWorld&, Services::Windows::IGameWindowView&)>& change);

    const Session::LevelOnTable& m_table = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
};

}
