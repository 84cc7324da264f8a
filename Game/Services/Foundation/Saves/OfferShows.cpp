/*
 * Counts how often an offer was shown, separately for each pair of product and screen. Reading a
 * count never creates an entry; only RegisterShow adds one, at the first show.
 */
#include "Game/Services/Foundation/Saves/OfferShows.h"

#include <algorithm>

#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Services::Saves {

OfferShowIterationEntry* FindEntry(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName) {
    const auto found = std::ranges::find_if(shows.entries, [&](const OfferShowIterationEntry& entry) {
        return entry.productId == productId && entry.screenName == screenName;
    });
    return found == shows.entries.end() ? nullptr : &*found;
}

int32_t GetShowTimes(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName) {
    const auto* entry = FindEntry(shows, productId, screenName);
    return entry ? entry->showTimes : 0;
}

int32_t RegisterShow(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName) {
    auto* entry = FindEntry(shows, productId, screenName);
    if (!entry) {
        // Adding can move the existing entries, so a pointer from an earlier FindEntry call must
        // not be used after this.
        entry = &shows.entries.emplace_back(
            OfferShowIterationEntry{.productId = std::string(productId), .screenName = std::string(screenName)});
    }
    return ++entry->showTimes;
}

}
