#pragma once

namespace Game::Services::RateUs {

// Decides when to ask the player for a rating.
class IRateUsAvailabilityProvider {
public:
    virtual ~IRateUsAvailabilityProvider() = default;
    virtual bool IsCustomPopupAvailable() = 0;
};

}
