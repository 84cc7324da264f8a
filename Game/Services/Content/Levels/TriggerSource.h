#pragma once

#include <cstdint>

namespace Game::Services::Levels {

// The window or feature in which the player triggered an action, such as a restart of the level.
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
