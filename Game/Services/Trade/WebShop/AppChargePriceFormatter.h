#pragma once

#include <string>
#include <string_view>

#include "Game/Services/Interface/Windows/Contracts/PriceLabel.h"

// Formats prices of the web shop like those of the platform's store, so that the player can compare them. If the store
// shows "1 234,99 €", 12.5 becomes "12,50 €".
namespace Game::Services::WebShop::AppChargePriceFormatter {

// With the currency code at the end: "12,50 EUR".
std::string ToIsoPriceStyle(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice);

// Whether `storeIsoPrice`, such as "12.50 EUR", is in the currency `currencyCode`. True if either currency is unknown.
bool SameCurrency(std::string_view currencyCode, std::string_view storeIsoPrice);

// Empty if the store's price contains no number.
std::string ToStorePriceStyle(float amount, std::string_view storeLocalizedPrice);

// Returns the price in two formats. `localized` looks like the store's price. `iso` ends with the currency code, and is
// shown if the font lacks the currency sign. If the store uses another currency or its price is unknown, `localized` is
// the same as `iso`.
Windows::PriceLabel Build(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice,
                          std::string_view storeIsoPrice);

}
