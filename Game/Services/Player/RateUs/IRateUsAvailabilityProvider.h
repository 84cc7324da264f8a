#pragma once

namespace Game::Services::RateUs {

// Whether it is time to ask how the player likes the game.
class IRateUsAvailabilityProvider {
public:
    virtual ~IRateUsAvailabilityProvider() = default;
    virtual bool IsCustomPopupAvailable() = 0;
};

}
