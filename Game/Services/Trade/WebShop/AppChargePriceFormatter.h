#pragma once

#include <string>
#include <string_view>

#include "Game/Services/Interface/Windows/Contracts/PriceLabel.h"

// Writes prices of the web shop as the store writes its own, so that both can be compared at a glance: where that has
// "1 234,99 €", 12.5 becomes "12,50 €".
namespace Game::Services::WebShop::AppChargePriceFormatter {

// With the code of the currency behind it: "12,50 EUR".
std::string ToIsoPriceStyle(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice);

// Whether a price of the store, "EUR" at its end, is in that currency. What is not known is no difference.
bool SameCurrency(std::string_view currencyCode, std::string_view storeIsoPrice);

// Empty if the store's price shows no way to write one.
std::string ToStorePriceStyle(float amount, std::string_view storeLocalizedPrice);

// What the player reads, and what stands there if a letter is missing in the font.
Windows::PriceLabel Build(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice,
                          std::string_view storeIsoPrice);

}
