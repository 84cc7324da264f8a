#pragma once

#include <cstdint>

namespace Game::Services::Levels {

// The place in the game where the player triggered an action in a running level.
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

}
