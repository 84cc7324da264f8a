#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/Backend/Routes.h"

// The page on which the player pays for an order of the web shop or cancels it. No money is charged, because this shop
// runs on the player's own machine.
namespace Platform::Backend {

// The HTML page of an order, in the first supported language of the browser's Accept-Language header.
std::string CheckoutPage(const World& world, std::string_view purchaseId, std::string_view acceptLanguage);

// Ends an open order. `choice` is "pay" or "cancel". Later choices are ignored.
void EndCheckout(World& world, std::string_view purchaseId, std::string_view choice);

// The state of an order as JSON, for the game that has opened the page. Returns nothing if the order is unknown.
std::optional<std::string> DescribeCheckout(const World& world, std::string_view purchaseId);

}
