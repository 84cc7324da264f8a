/*
 * Answers whether the rating popup may open; asking may change saved data.
 */
#pragma once

namespace Game::Services::RateUs {

class IRateUsAvailabilityProvider {
public:
    virtual ~IRateUsAvailabilityProvider() = default;
    virtual bool IsCustomPopupAvailable() = 0;
};

}
