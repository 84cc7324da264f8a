#pragma once

namespace Game::MainScreen {

// Wants to know when the player has come home. Register whatever it concerns under this.
class IMainScreenEntryListener {
public:
    virtual ~IMainScreenEntryListener() = default;
    // The next level is known; rewards and popups follow.
    virtual void OnMainScreenEntered() = 0;
};

}
