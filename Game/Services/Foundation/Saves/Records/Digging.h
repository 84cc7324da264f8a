#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Numbers of spades, copied from the configuration when the event starts.
struct DiggingFrozenConfig {
    int32_t tokenAmountTutorial = 0;  // at the start, for players who have not seen the tutorial
    int32_t tokenAmountStart = 0;     // at the start, for all other players
    int32_t tokenAmountWin = 0;
    int32_t tokenOfferAmount = 0;
    std::optional<std::string> offerId;

    RECORD(DiggingFrozenConfig);
};

enum class DiggingShapeType : int32_t { None, OneByOne, TwoByOne, OneByTwo, ThreeByOne, OneByThree, TwoByTwo };

// Reads a shape from the configuration: "2x1" has two columns and one row. Returns None for an unknown text.
DiggingShapeType ParseDiggingShape(std::string_view text);

struct DiggingPlacedHiddenObject {
    DiggingShapeType shapeType = DiggingShapeType::None;
    int32_t originX = 0;  // column and row of its first cell
    int32_t originY = 0;
    int32_t shapeWidth = 0;
    int32_t shapeHeight = 0;
    std::vector<int32_t> cellIndices;
    bool isFound = false;

    RECORD(DiggingPlacedHiddenObject);
};

struct DiggingPlacedBonus {
    // "Coins", "Hint", "Undo", "Joker", "DiggingToken", "Hammer", "Magnet" or "InfiniteLives"
    std::optional<std::string> subType;
    int32_t amount = 0;
    int32_t cellIndex = 0;
    bool isCollected = false;
    int32_t durationSeconds = 0;  // for infinite lives

    RECORD(DiggingPlacedBonus);
};

// A hidden mole. When uncovered, it digs once in each cell of its row or column.
struct DiggingPlacedMole {
    int32_t cellIndex = 0;
    uint8_t orientation = 0;  // 0: along the row, 1: along the column
    uint8_t direction = 0;    // 0: forward, 1: backward; has no effect on the digging
    bool isTriggered = false;

    RECORD(DiggingPlacedMole);
};

// Cells are numbered row by row.
struct DiggingStageState {
    int32_t stageIndex = 0;  // counted from 0
    int32_t width = 0;
    int32_t height = 0;
    std::vector<uint8_t> cellKinds;       // 0: normal, 1: heavy, 2: unbreakable
    std::vector<uint8_t> cellDurability;  // remaining taps until the cell opens; 0 for an unbreakable cell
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

struct DiggingEventData {
    int64_t startDateTicks = 0;  // see StartDate
    int64_t endDateTicks = 0;
    // Offset of the player's clock from UTC at the start of the event, in whole hours. Used until its end.
    int32_t utcDelta = 0;
    bool isStarted = false;
    bool isFinished = false;
    bool isCompleted = false;  // all stages are completed
    int32_t tokens = 0;        // spades
    int32_t currentStage = 1;  // counted from 1
    std::optional<DiggingFrozenConfig> frozenConfig;
    std::optional<DiggingStageState> currentStageState;  // empty until the digging screen opens
    bool isFirstShowDone = false;  // the screen has opened by itself; this happens only once, not in every event
    int32_t eventLaunchCount = 0;  // events so far; from the second one on, all hidden things are placed at random
    int32_t owedTokens = 0;        // spades received while the player could not dig; added in the next event

    RECORD(DiggingEventData);

    // In the player's local time.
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

struct DiggingTutorialData {
    bool isTutorialShown = false;
    int32_t playerSeed = 0;  // seed for placing hidden things at random; 0 until it is generated

    RECORD(DiggingTutorialData);
};

}
