#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

// What helps into a level and on with a lost one.
namespace Game::Services::Configuration {

struct MagnetCardSearchPriorityConfig {
    std::string type;      // a place of Core::MagnetSearchSequence
    int32_t priority = 0;  // the lowest comes first
    RECORD(MagnetCardSearchPriorityConfig);
};

// "Magnet" or "Hammer".
struct StarterBoosterItemConfig {
    std::string id;
    bool enabled = false;
    int32_t minLevel = 0;  // the booster comes with the level after this one
    int32_t order = 0;     // its place among the others
    int32_t defaultAmount = 0;
    int32_t coinCost = 0;
    std::vector<MagnetCardSearchPriorityConfig> magnetCardSearchPriority;
    RECORD(StarterBoosterItemConfig);
};

// Boosters that a player chooses before a level begins.
struct StarterBoosterConfig {
    bool enable = false;
    int32_t minLevel = 0;      // they come with the level after this one
    bool wastesMoves = false;  // using one costs a move
    bool rewardStartBoosterLimitEnable = false;
    int32_t rewardStartBoosterLimitAmount = 0;  // so many a day for watching advertisements
    std::vector<StarterBoosterItemConfig> boosters;
    int32_t maxSelectableBoosters = 0;  // for one level
    RECORD(StarterBoosterConfig);

    // Null if there is no such booster.
    const StarterBoosterItemConfig* GetBoosterItemConfig(std::string_view id) const;

    // Where the magnet looks for its cards, one place after another. Once there is an order, it holds until the game ends,
    // whatever the configuration says by then.
    const std::vector<std::string>& MagnetCardSearchPriority() const;

private:
    mutable std::vector<std::string> m_magnetCardSearchPriority;
};

// Offers more moves, or coins for them, to somebody who has run out of moves.
struct RevivesMovesOfferConfig {
    bool enable = false;
    int32_t minLevel = 0;
    // Whether players who have never paid, and those who have, get the moves for watching an advertisement.
    bool notPaidReviveOfferTypeRv = false;
    bool paidReviveOfferTypeRv = false;
    // Otherwise the moves cost coins, or money if the first is set; with the second, coins are sold for money.
    bool overrideStorePurchase = false;
    bool reviveOfferTypeCoins = false;
    int32_t reviveOfferAmountCoins = 0;     // sold for money
    int32_t reviveOfferCoinsCost = 0;       // of the moves
    float reviveOfferMovesCoefficient = 0;  // moves for each card that is left, rounded up to fives
    int32_t reviveOfferMinMoves = 0;        // there is no offer when only so many cards are left
    int32_t reviveOfferLimitMoves = 0;      // no more moves than this
    int32_t reviveOfferCooldown = 0;        // seconds from a purchase to the next offer
    int32_t reviveOfferDayLimitShow = 0;
    std::string inApStoreKey;  // what is bought in the store
    RECORD(RevivesMovesOfferConfig);
};

struct BoxContentConfig {
    std::string id;        // "starter_offer", "piggy_bank", "moves_offer" or "bd_offer"
    int32_t priority = 0;  // the highest comes first
    RECORD(BoxContentConfig);
};

// The offers that may stand below the window of a lost level.
struct ReviveBottomBoxConfig {
    std::vector<BoxContentConfig> boxContent;
    RECORD(ReviveBottomBoxConfig);
};

}
