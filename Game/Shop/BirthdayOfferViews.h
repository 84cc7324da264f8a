#pragma once

#include "Engine/Interface/Label.h"
#include "Game/Shop/PackContent.h"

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

// All rewards except coins, which are shown separately.
std::vector<GameRewardEntry> GetSecondaryRewards(std::span<const GameRewardEntry> rewards);
// If there is only one reward besides coins, it is shown larger.
bool ShouldUseBigRewardItem(std::span<const GameRewardEntry> rewards);

class BirthdayOfferRewardGridBuilder {
public:
    // Creates the next reward view in `row`.
    using NextItem = std::function<IShopItemView&(Engine::Object& row)>;

    explicit BirthdayOfferRewardGridBuilder(const SpecialPackViewContentBuilder& items) : m_items(items) {}

    static BirthdayOfferGridRowCountsResult SplitGridRowCounts(int32_t total);
    // Shows all rewards except coins. Returns the coins, which the caller has to show.
    BirthdayOfferRewardGridResult Populate(std::span<const GameRewardEntry> content, const NextItem& nextItem,
                                           Engine::Object& topRow, Engine::Object& bottomRow,
                                           std::string_view featureId) const;

private:
    const SpecialPackViewContentBuilder& m_items;
};

// In the last second, the offer is already shown as finished.
void ShowBirthdayOfferTime(Engine::Label& label, Engine::Ticks timeLeft,
                           const Services::Localization::ITimerFormatter& formatter);

}
