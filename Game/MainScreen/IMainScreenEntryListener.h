#pragma once

namespace Game::MainScreen {

// Called when the player has come to the main screen. Register listeners under this interface.
class IMainScreenEntryListener {
public:
    virtual ~IMainScreenEntryListener() = default;
    // Called when the next level is known, before rewards and popups are shown.
    virtual void OnMainScreenEntered() = 0;
};

}
