#pragma once

#include <string>

namespace Game::Services::Windows {

// A price as the store writes it for the player, and with the code of its currency.
struct PriceLabel {
    std::string localized;
    std::string iso;
};

}
