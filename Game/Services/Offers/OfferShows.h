#pragma once

#include <algorithm>

#include "Game/Services/Saves/Records/Offers.h"

namespace Game::Services::Offers {

// Counts how often an offer was shown at a place. Analytics is told this number.
inline int32_t CountShow(Saves::OfferShowIterationData& shows, const std::string& productId, const std::string& screenName) {
    const auto found = std::ranges::find_if(shows.entries, [&](const auto& entry) {
        return entry.productId.value_or("") == productId && entry.screenName.value_or("") == screenName;
    });
    auto& entry = found != shows.entries.end() ? *found : shows.entries.emplace_back(productId, screenName, 0);
    return ++entry.showTimes;
}

}
