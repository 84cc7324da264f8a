#pragma once

#include "Game/LiveOps/Offers/OfferTypes.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::PiggyBank {

using Configuration::PiggyBankConfig;
using Configuration::PiggyTypeConfig;
using Services::Rewards::RewardType;

struct PiggyBankContentInfo {
    int32_t earnedCoins = 0;
    std::vector<GameRewardEntry> rewards;
    int32_t coinsPerLevel = 0;
    int32_t coinsMinTarget = 0;
    int32_t coinsMaxTarget = 0;
    bool isRoyal = false;
};

// The configured banks. All of them are sold as the same product.
class PiggyBankRewardProvider : public OfferTypes<PiggyTypeConfig> {
public:
    explicit PiggyBankRewardProvider(Engine::Container& services) : OfferTypes(services) {}

    const PiggyBankConfig& Config() const { return Get<Configuration::PiggyBankConfig>(); }
    int32_t EarnedCoins() const { return Data<Saves::PiggyBankData>().earnedCoins; }

    // Null if the configuration has no valid bank at the saved index.
    const PiggyTypeConfig* GetCurrentOfferTypeConfig() const;
    std::optional<PiggyBankContentInfo> GetCurrentOfferContent() const;
    // Without the coins.
    std::vector<GameRewardEntry> GetCurrentOfferContentRewards() const;
    // With the coins, which the player keeps even if the configuration no longer has the bank.
    std::vector<GameRewardEntry> GetAllCurrentRewards() const { return GetAllRewards(EarnedCoins()); }
    int32_t GetNextAvailableOfferTypeIndexCycled(int32_t current) const;

    bool IsValidFor(std::string_view packId) const override { return !packId.empty() && packId == Config().id; }
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    std::vector<GameRewardEntry> GetAllRewards(int32_t coins) const;
    const std::vector<PiggyTypeConfig>& Types() const override { return Config().piggyTypes; }
    bool IsValid(const PiggyTypeConfig& type) const override;
};

}
