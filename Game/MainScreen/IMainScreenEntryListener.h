#pragma once

namespace Game::MainScreen {

// Notified by the entry flow of the main screen, which runs after a level and after the start of the game. Register
// listeners under this interface.
class IMainScreenEntryListener {
public:
    virtual ~IMainScreenEntryListener() = default;
    // Called when the next level is known, before rewards are shown and before the popups of events and offers open.
    virtual void OnMainScreenEntered() = 0;
};

}
