#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

struct JokerTutorialData {
    bool tutorialShown = false;  // an earlier tutorial; only used by older versions
    bool tutorialShownNew = false;

    RECORD(JokerTutorialData);
};

struct LockersTutorialData {
    bool isTutorialShown = false;

    RECORD(LockersTutorialData);
};

struct OrderedCategoryTutorialData {
    bool isTutorialShown = false;

    RECORD(OrderedCategoryTutorialData);
};

struct PuzzleCardTutorialData {
    bool isTutorialShown = false;

    RECORD(PuzzleCardTutorialData);
};

struct RateUsData {
    bool pendingToShowRateUs = false;  // the player must be asked later: there was no network, or no answer
    bool canShowRateUs = true;

    RECORD(RateUsData);
};

struct UpdatePopupData {
    Engine::StoredTime lastTimePopupShown{638712864000000000};  // the start of 2025

    RECORD(UpdatePopupData);
};

struct NoInternetData {
    int32_t levelsWithoutInternet = 0;  // levels won since the last time with a network

    RECORD(NoInternetData);
};

// Whether the player has received one of the gifts that make up for faulty updates.
struct Compensation {
    std::optional<std::string> version;  // same text as Configuration::Compensation::version
    bool popupWasShown = false;
    bool received = false;  // also true if the player was not entitled to the gift

    RECORD(Compensation);
};

struct CompensationData {
    std::vector<Compensation> compensations;

    RECORD(CompensationData);
};

// The user id that was last sent to the attribution service.
struct AppsflyerData {
    std::optional<std::string> lastKnownUserId;

    RECORD(AppsflyerData);
};

}
