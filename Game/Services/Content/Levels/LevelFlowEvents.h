#pragma once

#include <cstdint>
#include <string>

#include "Game/Services/Content/Levels/TriggerSource.h"

// Events between the screens and the level, sent through LayerCommunicatorService.
namespace Game::Services::Levels {

enum class GameplayState : int32_t { Win, Lose, Pause, Resume, NextLevel, TryAgain, Continue, Home };

// A screen asks the level to pause, restart and so on.
struct GameplayUIStateEvent {
    GameplayState state = GameplayState::Pause;
    TriggerSource source = TriggerSource::Gameplay;
};

// A level has been laid out. It may be new, restarted or resumed.
struct LevelEnteredEvent {};

// Sent when the player has won the level. `state` is always Win.
struct GameplayControllerStateEvent {
    GameplayState state = GameplayState::Win;
};

// A feature asks the game to open its mini-game.
struct MiniGameStateEvent {
    std::string miniGameId;
};

}
