#pragma once

#include <string_view>

namespace Game::Services::Saves {

struct OfferShowIterationData;
struct OfferShowIterationEntry;

OfferShowIterationEntry* FindEntry(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);
int32_t GetShowTimes(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);

// Increases the count and returns it. The caller must save the player's data.
int32_t RegisterShow(OfferShowIterationData& shows, std::string_view productId, std::string_view screenName);

}
