#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The tutorials of the joker.
struct JokerTutorialData {
    bool tutorialShown = false;  // Carried over from older saves
    bool tutorialShownNew = false;  // The joker tutorial has been shown

    RECORD(JokerTutorialData);
};

// The tutorial of padlocks and keys.
struct LockersTutorialData {
    bool isTutorialShown = false;  // The tutorial has been shown

    RECORD(LockersTutorialData);
};

// The tutorial of categories with an order.
struct OrderedCategoryTutorialData {
    bool isTutorialShown = false;  // The tutorial has been shown

    RECORD(OrderedCategoryTutorialData);
};

// The tutorial of puzzle cards.
struct PuzzleCardTutorialData {
    bool isTutorialShown = false;  // The tutorial has been shown

    RECORD(PuzzleCardTutorialData);
};

// Whether the player may still be asked for a rating.
struct RateUsData {
    bool pendingToShowRateUs = false;  // A rate-us prompt is owed
    bool canShowRateUs = true;  // The prompt may still be offered at all

    RECORD(RateUsData);
};

// When the player was last told of a newer version.
struct UpdatePopupData {
    Engine::StoredTime lastTimePopupShown{638712864000000000};  // When the optional-update popup was last shown

    RECORD(UpdatePopupData);
};

// How long the player has been without a connection.
struct NoInternetData {
    int32_t levelsWithoutInternet = 0;  // Levels won offline since the network was last reachable

    RECORD(NoInternetData);
};

// The gift for one version.
struct Compensation {
    // The version text of the configured gift, exactly as in the remote configuration
    std::optional<std::string> version;
    bool popupWasShown = false;  // The gift popup has been opened for this version
    bool received = false;  // The gift has been credited, or waived

    RECORD(Compensation);
};

// Gifts for what went wrong in some version.
struct CompensationData {
    // One entry per configured version that has been dealt with, in the order of creation
    std::vector<Compensation> compensations;

    RECORD(CompensationData);
};

// The user id that attribution knows.
struct AppsflyerData {
    std::optional<std::string> lastKnownUserId;  // The backend account's user id, as decimal text

    RECORD(AppsflyerData);
};

}
