#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Saves {

// Offers come in shows: from when an offer appears until it is bought or expires. `finishReasonType` says which: 0 while it
// can still be bought, 1 when it was, 2 when it expired. A time that is never means that there was no show yet.

// The offer for new players.
struct StarterOfferData {
    Engine::StoredTime lastTimeOfferShown;
    int32_t offerType = 0;  // a place in the configured chain of offers
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;  // the next show leaves it as it is
    std::optional<std::string> contentId;

    RECORD(StarterOfferData);
};

// The offer of three packs of which one looks best.
struct DecoyOfferData {
    Engine::StoredTime startTimeOfferShown;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;

    RECORD(DecoyOfferData);
};

// One edition of the birthday offer. Once bought, it does not come back.
struct BirthdayOfferEditionState {
    std::optional<std::string> editionId;
    Engine::StoredTime startTimeOfferShown;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;
    bool popupShown = false;  // in this show

    RECORD(BirthdayOfferEditionState);
};

// The birthday offers, one entry for each edition.
struct BirthdayOfferData {
    std::vector<BirthdayOfferEditionState> editions;

    RECORD(BirthdayOfferData);
};

// The piggy bank and what it has collected.
struct PiggyBankData {
    Engine::StoredTime lastTimeOfferShown;  // when the period began in which it came
    int32_t offerType = 0;                  // a place in the configured list of banks
    int32_t showTimesCount = 0;             // in this period: a second bank may follow the first when that was bought
    int32_t finishReasonType = 0;
    int32_t earnedCoins = 0;
    std::optional<std::string> contentId;
    double utcOffsetHours = 0;  // of the player's clock when the bank came, which holds until it goes

    RECORD(PiggyBankData);
};

// What the player was about to pay for when the store opened, as they saw it. The order may come weeks later.
struct StartedPurchase {
    std::string productId;  // its short name
    std::string show;       // of the offer: the offer says which one that is
    std::vector<Rewards::GameRewardEntry> rewards;

    RECORD(StartedPurchase);
};

// The offer of more moves at the end of a lost level.
struct MovesOfferSaveData {
    bool hasEverPurchased = false;
    int32_t dayShowCount = 0;  // on the day of `lastShowDate`, UTC
    Engine::StoredTime lastShowDate;
    bool hasPendingPurchase = false;  // paid for, but the moves are still to be given
    int32_t pendingMovesPurchased = 0;

    RECORD(MovesOfferSaveData);
};

// One offer at one place.
struct OfferShowIterationEntry {
    std::optional<std::string> productId;
    std::optional<std::string> screenName;
    int32_t showTimes = 0;

    RECORD(OfferShowIterationEntry);
};

// How often each offer was shown at each place, for analytics.
struct OfferShowIterationData {
    std::vector<OfferShowIterationEntry> entries;

    RECORD(OfferShowIterationData);
};

}
