#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The offer for new players.
struct StarterOfferData {
    Engine::StoredTime lastTimeOfferShown;  // Synchronized server time (UTC) at which the current offer show was saved
    // Index of the current offer type in the starter offer configuration's chain of offer types
    int32_t offerType = 0;
    int32_t showTimesCount = 0;  // Number of shows saved so far
    int32_t finishReasonType = 0;  // How the last show ended
    std::optional<std::string> contentId;  // Content id of the pack shown in the current show

    RECORD(StarterOfferData);
};

// The offer of three packs of which one looks best.
struct DecoyOfferData {
    Engine::StoredTime startTimeOfferShown;  // Start of the schedule window of the current show
    int32_t showTimesCount = 0;  // Shows started so far
    int32_t finishReasonType = 0;  // How the current show ended

    RECORD(DecoyOfferData);
};

// One edition of the birthday offer.
struct BirthdayOfferEditionState {
    std::optional<std::string> editionId;  // Id of the edition in the remote birthday offer configuration
    Engine::StoredTime startTimeOfferShown;  // Start of the schedule window of the edition's current show
    int32_t showTimesCount = 0;  // Shows of this edition started so far
    int32_t finishReasonType = 0;  // How the edition's current show ended
    bool popupShown = false;  // The offer's popup has been shown in the current show

    RECORD(BirthdayOfferEditionState);
};

// The birthday offers, one entry for each edition.
struct BirthdayOfferData {
    // One state per birthday offer edition that has been looked at, in order of first use
    std::vector<BirthdayOfferEditionState> editions;

    RECORD(BirthdayOfferData);
};

// The piggy bank and what it has collected.
struct PiggyBankData {
    // Start (UTC) of the schedule period in which the current offer was activated
    Engine::StoredTime lastTimeOfferShown;
    int32_t offerType = 0;  // Index of the current piggy bank type in the configuration
    int32_t showTimesCount = 0;  // Offers activated in the current schedule period
    int32_t finishReasonType = 0;  // How the current offer ended
    int32_t earnedCoins = 0;  // Coins collected in the bank
    std::optional<std::string> contentId;  // Content id of the current offer's pack
    double utcOffsetHours = 0;  // The device's offset from UTC, in hours, stored when the offer was activated

    RECORD(PiggyBankData);
};

// The offer of more moves at the end of a lost level.
struct MovesOfferSaveData {
    bool hasEverPurchased = false;  // A revive moves offer has been bought at least once
    int32_t dayShowCount = 0;  // Revive moves offers shown on the day of lastShowDate
    Engine::StoredTime lastShowDate;  // The UTC calendar date (midnight, UTC kind) that dayShowCount counts for
    // The store has delivered a revive moves product whose moves have not been applied yet
    bool hasPendingPurchase = false;
    int32_t pendingMovesPurchased = 0;  // The moves that the in-app purchase under way or pending adds

    RECORD(MovesOfferSaveData);
};

// One offer at one place.
struct OfferShowIterationEntry {
    std::optional<std::string> productId;  // Key of the shown product
    std::optional<std::string> screenName;  // Key of the place of the show
    int32_t showTimes = 0;  // How often the offer was shown with this pair of keys

    RECORD(OfferShowIterationEntry);
};

// How often each offer was shown at each place.
struct OfferShowIterationData {
    std::vector<OfferShowIterationEntry> entries;  // One counter per pair of product key and place key

    RECORD(OfferShowIterationData);
};

}
