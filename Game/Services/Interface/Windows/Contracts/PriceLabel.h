#pragma once

#include <string>

namespace Game::Services::Windows {

// A price as the store formats it for the player, and the price with the ISO code of the currency.
struct PriceLabel {
    std::string localized;
    std::string iso;
};

}
