#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One part of an artwork.
struct PuzzleEventArtworkPartData {
    int32_t currencyPrice = 0;
    bool isBought = false;

    RECORD(PuzzleEventArtworkPartData);
};

// One artwork.
struct PuzzleEventArtworkData {
    std::optional<std::string> puzzleId;  // the name of its picture
    std::optional<std::vector<PuzzleEventArtworkPartData>> parts;
    bool isUnlocked = false;
    bool isCompleted = false;
    bool isRewardClaimed = false;
    bool shouldShowTransition = false;  // it was unlocked or completed, and the player has not seen that yet
    bool markForClaimReward = false;    // the reward is due

    RECORD(PuzzleEventArtworkData);
};

// Its tutorials, shown anew in every event.
struct PuzzleEventTutorialData {
    bool isForceTutorialShown = false;  // the one that opens by itself
    bool isBuyPuzzleTutorialShown = false;

    RECORD(PuzzleEventTutorialData);
};

// The puzzle event: its window, the tokens, and the artworks. Some names are misspelt, and have to stay.
struct PuzzleEventData {
    std::string eventId;                    // made of its start; empty when no event runs
    Engine::StoredTime eventStarTimeTicks;  // this and the next are on the player's own clock
    Engine::StoredTime eventEndTimeTicks;
    double utcOffsetHours = 0;  // of that clock when the event began, which holds until it ends
    int32_t currencyAmount = 0;
    std::optional<std::vector<PuzzleEventArtworkData>> puzzleArtworkDatas;  // none before the first event
    bool isUnderLevelPopupShown = false;  // to those who have not come far enough for the event
    bool isForcedSheduled = false;        // left over from older versions
    bool isStarted = false;
    bool isFinished = false;
    bool isGrandRewardClaimed = false;       // left over from older versions
    int32_t currentStage = 0;                // parts bought of the current artwork
    int32_t currentPhase = 0;                // the place of the current artwork, counted from 1
    Engine::StoredTime phaseStartTimeTicks;  // since when it can be worked on, UTC
    bool isGiftPopupShown = false;           // the welcome gift was taken
    PuzzleEventTutorialData tutorialData;
    bool isWidgetUnlockShown = false;
    std::string lastDynamicAssetVariant;  // the look of the last event, so that the next one gets another

    RECORD(PuzzleEventData);
};

}
