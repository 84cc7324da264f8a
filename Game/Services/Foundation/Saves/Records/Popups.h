#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The tutorials of the joker.
struct JokerTutorialData {
    bool tutorialShown = false;  // of an earlier tutorial, left over from older versions
    bool tutorialShownNew = false;

    RECORD(JokerTutorialData);
};

// The tutorial of padlocks and keys.
struct LockersTutorialData {
    bool isTutorialShown = false;

    RECORD(LockersTutorialData);
};

// The tutorial of categories with an order.
struct OrderedCategoryTutorialData {
    bool isTutorialShown = false;

    RECORD(OrderedCategoryTutorialData);
};

// The tutorial of puzzle cards.
struct PuzzleCardTutorialData {
    bool isTutorialShown = false;

    RECORD(PuzzleCardTutorialData);
};

// Whether the player may still be asked for a rating.
struct RateUsData {
    bool pendingToShowRateUs = false;  // one is owed: it was time, but there was no network
    bool canShowRateUs = true;

    RECORD(RateUsData);
};

// When the player was last told of a newer version.
struct UpdatePopupData {
    Engine::StoredTime lastTimePopupShown{638712864000000000};  // the beginning of 2025

    RECORD(UpdatePopupData);
};

// How long the player has been without a connection.
struct NoInternetData {
    int32_t levelsWithoutInternet = 0;  // won since the network could last be reached

    RECORD(NoInternetData);
};

// The gift for one version.
struct Compensation {
    std::optional<std::string> version;  // letter by letter as in configuration
    bool popupWasShown = false;
    bool received = false;  // also when this player had none coming

    RECORD(Compensation);
};

// Gifts for what went wrong in some version.
struct CompensationData {
    std::vector<Compensation> compensations;

    RECORD(CompensationData);
};

// The user id that attribution knows.
struct AppsflyerData {
    std::optional<std::string> lastKnownUserId;

    RECORD(AppsflyerData);
};

}
