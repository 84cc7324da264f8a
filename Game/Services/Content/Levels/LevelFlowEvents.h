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

// A level has been laid out: a new one, a restart, or one that is resumed.
struct LevelEnteredEvent {};

// The level is won.
struct GameplayControllerStateEvent {
    GameplayState state = GameplayState::Win;
};

// A feature wants to show its mini-game.
struct MiniGameStateEvent {
    std::string miniGameId;
};

}
