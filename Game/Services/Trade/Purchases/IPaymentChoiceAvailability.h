#pragma once

#include <string_view>

namespace Game::Services::Purchases {

// Tells whether the player will be asked to choose between the platform's store and the web shop. Without a web shop,
// this base class is used, and the player is never asked.
class IPaymentChoiceAvailability {
public:
    virtual ~IPaymentChoiceAvailability() = default;
    virtual bool WillShowPaymentChoice(std::string_view) const { return false; }
};

}
