#pragma once

#include <string>

namespace Game::Services::Windows {

// The same price in two formats: as the store shows it ("$12.50"), and with the ISO code of the currency ("12.50 USD").
struct PriceLabel {
    std::string localized;
    std::string iso;
};

}
