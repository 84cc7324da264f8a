#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Saves {

// An offer is shown for a limited time, until the player buys it or it expires. `finishReasonType` is 0 during this
// time, 1 after the purchase and 2 after the offer has expired. `lastTimeOfferShown` and `startTimeOfferShown` are
// "never" before the offer is shown for the first time.

struct StarterOfferData {
    Engine::StoredTime lastTimeOfferShown;
    int32_t offerType = 0;  // index in the configured sequence of offers
    int32_t showTimesCount = 0;
    // Only becomes 2 when the last offer in the sequence has expired. If a newer configuration then adds an offer, the
    // player sees that offer although this is still 2.
    int32_t finishReasonType = 0;
    std::optional<std::string> contentId;

    RECORD(StarterOfferData);
};

// The offer of several packs, one of which is clearly the best deal.
struct DecoyOfferData {
    Engine::StoredTime startTimeOfferShown;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;

    RECORD(DecoyOfferData);
};

// One edition of the birthday offer; see BirthdayOfferConfig.
struct BirthdayOfferEditionState {
    std::optional<std::string> editionId;
    Engine::StoredTime startTimeOfferShown;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;
    bool popupShown = false;  // the popup has opened by itself since `startTimeOfferShown`

    RECORD(BirthdayOfferEditionState);
};

struct BirthdayOfferData {
    std::vector<BirthdayOfferEditionState> editions;

    RECORD(BirthdayOfferData);
};

struct PiggyBankData {
    Engine::StoredTime lastTimeOfferShown;  // start of the schedule period in which the bank appeared
    int32_t offerType = 0;                  // index in the configured list of banks
    int32_t showTimesCount = 0;             // banks in this period; a second one can follow after a purchase
    int32_t finishReasonType = 0;
    int32_t earnedCoins = 0;
    std::optional<std::string> contentId;
    double utcOffsetHours = 0;  // offset of the player's clock when the first bank appeared; later banks keep it

    RECORD(PiggyBankData);
};

// A purchase that the player has started in the store. The order may arrive weeks later, when the offer has other
// rewards. The player then gets the rewards that were shown at the start.
struct StartedPurchase {
    std::string productId;  // short product id
    std::string show;       // identifies the showing of the offer; the format depends on the offer
    std::vector<Rewards::GameRewardEntry> rewards;

    RECORD(StartedPurchase);
};

// The offer of more moves for a player who has run out of them.
struct MovesOfferSaveData {
    bool hasEverPurchased = false;
    int32_t dayShowCount = 0;  // on the day of `lastShowDate` (UTC)
    Engine::StoredTime lastShowDate;
    bool hasPendingPurchase = false;  // the player has got moves that have not been added to a level yet
    int32_t pendingMovesPurchased = 0;

    RECORD(MovesOfferSaveData);
};

struct OfferShowIterationEntry {
    std::optional<std::string> productId;
    std::optional<std::string> screenName;
    int32_t showTimes = 0;

    RECORD(OfferShowIterationEntry);
};

struct OfferShowIterationData {
    std::vector<OfferShowIterationEntry> entries;

    RECORD(OfferShowIterationData);
};

}
