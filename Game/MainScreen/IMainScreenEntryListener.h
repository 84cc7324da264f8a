#pragma once

namespace Game::MainScreen {

// Called when the player comes to the main screen from a level or from the start of the game, but not from another tab.
// Register listeners under this interface.
class IMainScreenEntryListener {
public:
    virtual ~IMainScreenEntryListener() = default;
    // Called when the next level is known, before rewards and popups are shown.
    virtual void OnMainScreenEntered() = 0;
};

}
