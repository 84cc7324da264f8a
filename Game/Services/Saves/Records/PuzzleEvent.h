#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One part of an artwork.
struct PuzzleEventArtworkPartData {
    int32_t currencyPrice = 0;  // Price of the part in puzzle tokens, from the configuration
    bool isBought = false;  // The part has been bought

    RECORD(PuzzleEventArtworkPartData);
};

// One artwork.
struct PuzzleEventArtworkData {
    std::optional<std::string> puzzleId;  // The artwork's image name from its configuration
    std::optional<std::vector<PuzzleEventArtworkPartData>> parts;  // The artwork's parts in configured order
    bool isUnlocked = false;  // Parts of this artwork can be bought
    // Every part has been bought (an artwork whose reward is claimed is marked completed as well)
    bool isCompleted = false;
    bool isRewardClaimed = false;  // The artwork's completion reward has been granted
    bool shouldShowTransition = false;  // An unlock or completion transition of this artwork is waiting to be shown
    bool markForClaimReward = false;  // The completion reward is due

    RECORD(PuzzleEventArtworkData);
};

// Its tutorials, shown anew in every event.
struct PuzzleEventTutorialData {
    bool isForceTutorialShown = false;  // The tutorial popup that opens by itself has been shown
    bool isBuyPuzzleTutorialShown = false;  // The tutorial on buying a puzzle part has been shown

    RECORD(PuzzleEventTutorialData);
};

// The puzzle event: its window, the tokens, and the artworks. Some names are misspelt, and have to stay.
struct PuzzleEventData {
    std::string eventId;  // Id of the running event
    Engine::StoredTime eventStarTimeTicks;  // Start of the event's window on the local schedule clock
    Engine::StoredTime eventEndTimeTicks;  // End of the event's window on the local schedule clock
    // Hours of local time minus UTC, taken when the event started (0 when server time was not synced)
    double utcOffsetHours = 0;
    int32_t currencyAmount = 0;  // The puzzle token balance, which is the inventory element Puzzles
    // The event's artworks in gallery order, one per configured artwork
    std::optional<std::vector<PuzzleEventArtworkData>> puzzleArtworkDatas;
    // The popup that announces the event to players still below its minimum level has been shown during this event
    bool isUnderLevelPopupShown = false;
    bool isForcedSheduled = false;  // No game operation reads or sets it
    bool isStarted = false;  // The event is running
    bool isFinished = false;  // The event has been finished
    bool isGrandRewardClaimed = false;  // No game operation reads or sets it
    int32_t currentStage = 0;  // Parts bought of the current artwork, from 0 to its part count
    // 1-based position of the current artwork in puzzleArtworkDatas, never above the artwork count
    int32_t currentPhase = 0;
    Engine::StoredTime phaseStartTimeTicks;  // When the current phase began
    bool isGiftPopupShown = false;  // The welcome gift has been claimed
    PuzzleEventTutorialData tutorialData;  // The event's tutorial flags
    bool isWidgetUnlockShown = false;  // The main-screen widget's unlock presentation has been shown
    std::string lastDynamicAssetVariant;  // The art variant of the last started event

    RECORD(PuzzleEventData);
};

}
