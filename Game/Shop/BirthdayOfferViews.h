#pragma once

#include "Engine/Interface/Label.h"
#include "Game/Shop/PackContent.h"

// What all that show the birthday offer have in common: its window, its pack in the shop, and its box below a lost level.
namespace Game::Shop {

struct BirthdayOfferGridRowCountsResult {
    int32_t topCount = 0;
    int32_t bottomCount = 0;
    bool operator==(const BirthdayOfferGridRowCountsResult&) const = default;
};

struct BirthdayOfferRewardGridResult {
    bool hasCoins = false;
    int32_t coinsAmount = 0;
};

// All but the coins, which have a place of their own.
std::vector<GameRewardEntry> GetSecondaryRewards(std::span<const GameRewardEntry> rewards);
// A single one has more room.
bool ShouldUseBigRewardItem(std::span<const GameRewardEntry> rewards);

// Lays the rewards out in two rows, the lower of which has more. One or two of them have a single row.
class BirthdayOfferRewardGridBuilder {
public:
    // Makes one more picture in that row.
    using NextItem = std::function<IShopItemView&(Engine::Object& row)>;

    explicit BirthdayOfferRewardGridBuilder(const SpecialPackViewContentBuilder& items) : m_items(items) {}

    static BirthdayOfferGridRowCountsResult SplitGridRowCounts(int32_t total);
    // Says which coins there are, for whoever shows them.
    BirthdayOfferRewardGridResult Populate(std::span<const GameRewardEntry> content, const NextItem& nextItem,
                                           Engine::Object& topRow, Engine::Object& bottomRow,
                                           std::string_view featureId) const;

private:
    const SpecialPackViewContentBuilder& m_items;
};

// Writes how long the offer lasts. In the last second that is over already.
void ShowBirthdayOfferTime(Engine::Label& label, Engine::Ticks timeLeft,
                           const Services::Localization::ITimerFormatter& formatter);

}
