#pragma once

#include <cstdint>
#include <string>

#include "Game/Services/Content/Levels/TriggerSource.h"

// How the screens and the level speak of its course, through LayerCommunicatorService.
namespace Game::Services::Levels {

enum class GameplayState : int32_t { Win, Lose, Pause, Resume, NextLevel, TryAgain, Continue, Home };

// A screen wants something of the level.
struct GameplayUIStateEvent {
    GameplayState state = GameplayState::Pause;
    TriggerSource source = TriggerSource::Gameplay;
};

// A level lies on the table: a new one, the same again, or one that goes on.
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
