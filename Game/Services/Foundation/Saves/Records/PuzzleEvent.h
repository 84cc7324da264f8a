#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

struct PuzzleEventArtworkPartData {
    int32_t currencyPrice = 0;
    bool isBought = false;

    RECORD(PuzzleEventArtworkPartData);
};

struct PuzzleEventArtworkData {
    std::optional<std::string> puzzleId;  // name of its image
    std::optional<std::vector<PuzzleEventArtworkPartData>> parts;
    bool isUnlocked = false;
    bool isCompleted = false;
    bool isRewardClaimed = false;
    bool shouldShowTransition = false;  // the player has not yet seen that the artwork was unlocked or completed
    bool markForClaimReward = false;    // completed, but the reward has not been given yet

    RECORD(PuzzleEventArtworkData);
};

// These tutorials are shown again in every event.
struct PuzzleEventTutorialData {
    bool isForceTutorialShown = false;  // the tutorial that opens by itself
    bool isBuyPuzzleTutorialShown = false;

    RECORD(PuzzleEventTutorialData);
};

// The spelling mistakes in some names must stay, because the save contains these names.
struct PuzzleEventData {
    std::string eventId;                    // derived from the start time; empty if no event is running
    Engine::StoredTime eventStarTimeTicks;  // this and the next member are in the player's local time
    Engine::StoredTime eventEndTimeTicks;
    double utcOffsetHours = 0;  // offset of the player's clock at the start of the event, used until its end
    int32_t currencyAmount = 0;
    std::optional<std::vector<PuzzleEventArtworkData>> puzzleArtworkDatas;  // empty before the first event
    bool isUnderLevelPopupShown = false;  // the popup for players whose level is too low for the event
    bool isForcedSheduled = false;        // only used by older versions
    bool isStarted = false;
    bool isFinished = false;
    bool isGrandRewardClaimed = false;       // only used by older versions
    int32_t currentStage = 0;                // number of bought parts of the current artwork
    int32_t currentPhase = 0;                // number of the current artwork, counted from 1
    Engine::StoredTime phaseStartTimeTicks;  // start of the current artwork (UTC), for analytics
    bool isGiftPopupShown = false;           // the player has received the welcome gift
    PuzzleEventTutorialData tutorialData;
    bool isWidgetUnlockShown = false;
    std::string lastDynamicAssetVariant;  // assets of the latest event, so that the next one can use others

    RECORD(PuzzleEventData);
};

}
