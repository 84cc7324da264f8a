#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Configuration {

struct MagnetCardSearchPriorityConfig {
    std::string type;      // a place to search; see Core::MagnetSearchSequence
    int32_t priority = 0;  // the lowest is searched first
    RECORD(MagnetCardSearchPriorityConfig);
};

struct StarterBoosterItemConfig {
    std::string id;  // "Magnet" or "Hammer"
    bool enabled = false;
    int32_t minLevel = 0;  // the booster is available from level `minLevel + 1` on
    int32_t order = 0;
    int32_t defaultAmount = 0;
    int32_t coinCost = 0;
    std::vector<MagnetCardSearchPriorityConfig> magnetCardSearchPriority;
    RECORD(StarterBoosterItemConfig);
};

// Boosters that a player chooses before a level begins.
struct StarterBoosterConfig {
    bool enable = false;
    int32_t minLevel = 0;      // boosters are available from level `minLevel + 1` on
    bool wastesMoves = false;  // using one costs a move
    // Daily limit of ads that give a booster. If the limit is disabled, no ad gives one.
    bool rewardStartBoosterLimitEnable = false;
    int32_t rewardStartBoosterLimitAmount = 0;
    std::vector<StarterBoosterItemConfig> boosters;
    int32_t maxSelectableBoosters = 0;  // for one level
    RECORD(StarterBoosterConfig);

    // Null if there is no booster with this id.
    const StarterBoosterItemConfig* GetBoosterItemConfig(std::string_view id) const;

    // After the first call, the order stays the same until the application restarts, even if the configuration changes.
    const std::vector<std::string>& MagnetCardSearchPriority() const;

private:
    mutable std::vector<std::string> m_magnetCardSearchPriority;
};

// Offers more moves, or the coins to buy them, to a player who has run out of moves.
struct RevivesMovesOfferConfig {
    bool enable = false;
    int32_t minLevel = 0;
    // Whether the moves are given for watching an ad. The first value is for players who have never bought anything,
    // the second for all others.
    bool notPaidReviveOfferTypeRv = false;
    bool paidReviveOfferTypeRv = false;
    // Without an ad, the offer sells moves for coins. With `overrideStorePurchase`, it sells moves for money. With
    // `reviveOfferTypeCoins`, it sells coins for money, even if `overrideStorePurchase` is set too.
    bool overrideStorePurchase = false;
    bool reviveOfferTypeCoins = false;
    int32_t reviveOfferAmountCoins = 0;  // coins in the offer that sells coins
    int32_t reviveOfferCoinsCost = 0;
    float reviveOfferMovesCoefficient = 0;  // moves per remaining card; the result is rounded up to a multiple of 5
    int32_t reviveOfferMinMoves = 0;        // the offer is only shown if more cards than this remain
    int32_t reviveOfferLimitMoves = 0;      // maximum number of moves in the offer
    int32_t reviveOfferCooldown = 0;        // seconds between a purchase and the next offer
    int32_t reviveOfferDayLimitShow = 0;
    std::string inApStoreKey;
    RECORD(RevivesMovesOfferConfig);
};

struct BoxContentConfig {
    std::string id;        // "starter_offer", "piggy_bank", "moves_offer" or "bd_offer"
    int32_t priority = 0;  // the highest comes first
    RECORD(BoxContentConfig);
};

// The offers that can be shown at the bottom of a window when the player loses or gives up a level, or needs lives.
struct ReviveBottomBoxConfig {
    std::vector<BoxContentConfig> boxContent;
    RECORD(ReviveBottomBoxConfig);
};

}
