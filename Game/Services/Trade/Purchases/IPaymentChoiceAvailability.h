#pragma once

#include <string_view>

namespace Game::Services::Purchases {

// Whether the player may choose between the platform's store and the web shop. This base class is for a game without a
// web shop.
class IPaymentChoiceAvailability {
public:
    virtual ~IPaymentChoiceAvailability() = default;
    virtual bool WillShowPaymentChoice(std::string_view) const { return false; }
};

}
