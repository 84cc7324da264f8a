#pragma once

#include <cstdint>
#include <string>

// How the screens and the level speak of its course, through LayerCommunicatorService.
namespace Game::Services::Levels {

enum class GameplayState : int32_t { Win, Lose, Pause, Resume, NextLevel, TryAgain, Continue, Home };

// Where the player was when he asked for it.
enum class TriggerSource : int32_t {
    WinStreak,
    PausePopup,
    LosePopup,
    WinPopup,
    Gameplay,
    CoinsWidget,
    WinStreakAreYouSure,
    Cheats,
    LevelFailedPopup,
    NeedMoreLivesPopup,
    LevelRestartConfirmationPopup,
    PaidRestoreStock,
};

// A screen wants something of the level.
struct GameplayUIStateEvent {
    GameplayState state = GameplayState::Pause;
    TriggerSource source = TriggerSource::Gameplay;
};

// The level is won.
struct GameplayControllerStateEvent {
    GameplayState state = GameplayState::Win;
};

// A feature wants to show its mini-game.
struct MiniGameStateEvent {
    std::string miniGameId;
};

}
