#pragma once

#include <string_view>

// How often an offer was shown at a place. Whoever registers a show saves the player's data as well.
namespace Game::Services::Saves {

struct OfferShowIterationData;
struct OfferShowIterationEntry;

// Null if it has never been shown there.
OfferShowIterationEntry* FindEntry(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);
int32_t GetShowTimes(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);

// Counts one more, and gives the new number.
int32_t RegisterShow(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);

}
