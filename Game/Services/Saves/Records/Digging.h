#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Amounts that stay as they were when the event began.
struct DiggingFrozenConfig {
    // Spades granted at the event start when the digging tutorial has not been shown yet
    int32_t tokenAmountTutorial = 0;
    int32_t tokenAmountStart = 0;  // Spades granted at the event start otherwise
    int32_t tokenAmountWin = 0;  // Spades granted for a level win
    int32_t tokenOfferAmount = 0;  // Spades in the spade offer (the first configured token offer)
    std::optional<std::string> offerId;  // Id of that offer

    RECORD(DiggingFrozenConfig);
};

enum class DiggingShapeType : int32_t { None, OneByOne, TwoByOne, OneByTwo, ThreeByOne, OneByThree, TwoByTwo };

// From the text of a configured stage, such as "2x1": columns, then rows. Anything else is none.
DiggingShapeType ParseDiggingShape(std::string_view text);

// Something to find: a rectangle of cells.
struct DiggingPlacedHiddenObject {
    DiggingShapeType shapeType = DiggingShapeType::None;  // The object's shape
    int32_t originX = 0;  // Column of the covered cell with the smallest column and row
    int32_t originY = 0;  // Row of that cell
    int32_t shapeWidth = 0;  // Columns covered
    int32_t shapeHeight = 0;  // Rows covered
    // The covered cells' indices, row by row from the origin and left to right within a row
    std::vector<int32_t> cellIndices;
    bool isFound = false;  // Every covered cell has been opened

    RECORD(DiggingPlacedHiddenObject);
};

// A bonus under a cell.
struct DiggingPlacedBonus {
    // "Coins", "Hint", "Undo", "Joker", "DiggingToken", "Hammer", "Magnet" or "InfiniteLives"
    std::optional<std::string> subType;
    int32_t amount = 0;  // How many are granted
    int32_t cellIndex = 0;  // The cell that hides the bonus
    bool isCollected = false;  // The bonus has been granted (its cell was opened)
    int32_t durationSeconds = 0;  // For "InfiniteLives" the length of the infinite lives in seconds

    RECORD(DiggingPlacedBonus);
};

// A mole under a cell.
struct DiggingPlacedMole {
    int32_t cellIndex = 0;  // The cell that hides the mole
    uint8_t orientation = 0;  // A DiggingMoleOrientation value
    uint8_t direction = 0;  // A DiggingMoleDirection value
    bool isTriggered = false;  // The mole has been set off

    RECORD(DiggingPlacedMole);
};

// The ground of one stage. Cells are numbered row by row, and the lists of cells have one entry for each.
struct DiggingStageState {
    int32_t stageIndex = 0;  // 0-based index of the stage
    int32_t width = 0;  // Number of columns
    int32_t height = 0;  // Number of rows
    std::vector<uint8_t> cellKinds;  // Kind of each cell, a DiggingCellKind value
    std::vector<uint8_t> cellDurability;  // Taps still needed to open each cell
    std::vector<bool> cellOpened;  // Whether each cell has been opened
    std::vector<DiggingPlacedHiddenObject> hiddenObjects;  // The objects to find
    std::vector<DiggingPlacedBonus> bonuses;  // The bonuses under cells
    bool isCompleted = false;  // Every hidden object has been found
    bool isRewardPending = false;  // The stage has a reward to claim
    bool isRewardClaimed = false;  // The stage reward has been granted
    std::vector<DiggingPlacedMole> moles;  // The moles under cells

    size_t CellCount() const { return static_cast<size_t>(width) * static_cast<size_t>(height); }
    size_t Index(int32_t x, int32_t y) const { return static_cast<size_t>(x + y * width); }

    RECORD(DiggingStageState);
};

// The digging event.
struct DiggingEventData {
    int64_t startDateTicks = 0;  // Start of the event's window on the local schedule clock
    int64_t endDateTicks = 0;  // End of the event's window on the local schedule clock
    int32_t utcDelta = 0;  // Whole hours of local time minus UTC, taken when the event started
    bool isStarted = false;  // The event is running
    bool isFinished = false;  // The event has been finished
    bool isCompleted = false;  // Every stage has been completed and its reward claimed
    int32_t tokens = 0;  // The spade balance, which is the inventory element DiggingToken
    int32_t currentStage = 1;  // 1-based number of the current stage
    std::optional<DiggingFrozenConfig> frozenConfig;  // Configuration values taken when the event started
    std::optional<DiggingStageState> currentStageState;  // The grid of the current stage
    bool isFirstShowDone = false;  // The main menu has opened the digging screen by itself once for this event
    int32_t eventLaunchCount = 0;  // How many times the event has started for this player

    RECORD(DiggingEventData);
};

// What outlasts the event: its tutorial, and the seed that mixes the stages for this player.
struct DiggingTutorialData {
    bool isTutorialShown = false;  // The digging tutorial has been shown
    int32_t playerSeed = 0;  // The player's seed for shuffling stage layouts

    RECORD(DiggingTutorialData);
};

}
