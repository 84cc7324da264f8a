#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Amounts of spades that stay as they were when the event began.
struct DiggingFrozenConfig {
    int32_t tokenAmountTutorial = 0;  // at the start, for those who have not seen the tutorial
    int32_t tokenAmountStart = 0;     // and for the others
    int32_t tokenAmountWin = 0;
    int32_t tokenOfferAmount = 0;
    std::optional<std::string> offerId;

    RECORD(DiggingFrozenConfig);
};

enum class DiggingShapeType : int32_t { None, OneByOne, TwoByOne, OneByTwo, ThreeByOne, OneByThree, TwoByTwo };

// From the text of a configured stage, such as "2x1": columns, then rows. Anything else is none.
DiggingShapeType ParseDiggingShape(std::string_view text);

// Something to find: a rectangle of cells.
struct DiggingPlacedHiddenObject {
    DiggingShapeType shapeType = DiggingShapeType::None;
    int32_t originX = 0;  // its column and row with the smallest numbers
    int32_t originY = 0;
    int32_t shapeWidth = 0;
    int32_t shapeHeight = 0;
    std::vector<int32_t> cellIndices;  // row by row
    bool isFound = false;

    RECORD(DiggingPlacedHiddenObject);
};

// A bonus under a cell.
struct DiggingPlacedBonus {
    // "Coins", "Hint", "Undo", "Joker", "DiggingToken", "Hammer", "Magnet" or "InfiniteLives"
    std::optional<std::string> subType;
    int32_t amount = 0;
    int32_t cellIndex = 0;
    bool isCollected = false;
    int32_t durationSeconds = 0;  // of infinite lives

    RECORD(DiggingPlacedBonus);
};

// A mole under a cell.
struct DiggingPlacedMole {
    int32_t cellIndex = 0;
    uint8_t orientation = 0;  // 0 along the row, 1 along the column
    uint8_t direction = 0;    // 0 forward, 1 backward
    bool isTriggered = false;

    RECORD(DiggingPlacedMole);
};

// The ground of one stage. Cells are numbered row by row, and the lists of cells have one entry for each.
struct DiggingStageState {
    int32_t stageIndex = 0;  // counted from 0
    int32_t width = 0;
    int32_t height = 0;
    std::vector<uint8_t> cellKinds;       // 0 normal, 1 heavy, 2 unbreakable
    std::vector<uint8_t> cellDurability;  // taps that it still takes to open each; 0 for an unbreakable one
    std::vector<bool> cellOpened;
    std::vector<DiggingPlacedHiddenObject> hiddenObjects;
    std::vector<DiggingPlacedBonus> bonuses;
    bool isCompleted = false;
    bool isRewardPending = false;
    bool isRewardClaimed = false;
    std::vector<DiggingPlacedMole> moles;

    size_t CellCount() const { return static_cast<size_t>(width) * static_cast<size_t>(height); }
    size_t Index(int32_t x, int32_t y) const { return static_cast<size_t>(x + y * width); }

    RECORD(DiggingStageState);
};

// The digging event.
struct DiggingEventData {
    int64_t startDateTicks = 0;  // see StartDate
    int64_t endDateTicks = 0;
    int32_t utcDelta = 0;  // that clock's whole hours from UTC when the event began, which hold until it ends
    bool isStarted = false;
    bool isFinished = false;
    bool isCompleted = false;  // every stage is done
    int32_t tokens = 0;        // spades
    int32_t currentStage = 1;  // counted from 1
    std::optional<DiggingFrozenConfig> frozenConfig;
    std::optional<DiggingStageState> currentStageState;  // none until the player comes to the stage
    bool isFirstShowDone = false;                        // the screen opens by itself once in each event
    int32_t eventLaunchCount = 0;                        // from the second event on, the stages are mixed
    int32_t owedTokens = 0;  // spades that were paid for while there was no event. The next one begins with them

    RECORD(DiggingEventData);

    // On the player's own clock.
    Engine::LocalTime StartDate() const { return DateOf(startDateTicks); }
    Engine::LocalTime EndDate() const { return DateOf(endDateTicks); }
    void SetStartDate(Engine::LocalTime date) { startDateTicks = TicksOf(date); }
    void SetEndDate(Engine::LocalTime date) { endDateTicks = TicksOf(date); }

private:
    static Engine::LocalTime DateOf(int64_t ticks) {
        return Engine::LocalTime(Engine::Ticks(ticks) - Engine::YearOneTo1970);
    }
    static int64_t TicksOf(Engine::LocalTime date) { return (date.time_since_epoch() + Engine::YearOneTo1970).count(); }
};

// What outlasts the event: its tutorial, and the seed that mixes the stages for this player.
struct DiggingTutorialData {
    bool isTutorialShown = false;
    int32_t playerSeed = 0;  // 0 until it is drawn

    RECORD(DiggingTutorialData);
};

}
