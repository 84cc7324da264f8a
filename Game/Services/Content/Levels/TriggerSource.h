#pragma once

#include <cstdint>

namespace Game::Services::Levels {

// Where the player was when they asked something of a running level.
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
