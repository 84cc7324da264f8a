#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/Backend/Routes.h"

// Where the player pays for an order of the web shop, or decides not to. Nothing is charged: this shop is on the player's own
// machine.
namespace Platform::Backend {

// The page of an order in the first language of a browser's list that it has.
std::string CheckoutPage(const World& world, std::string_view purchaseId, std::string_view acceptLanguage);

// The player's choice, "pay" or "cancel". The first one counts.
void EndCheckout(World& world, std::string_view purchaseId, std::string_view choice);

// How an order stands, for the game that has opened the page. None if it is unknown.
std::optional<std::string> DescribeCheckout(const World& world, std::string_view purchaseId);

}
