#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Game/Services/Content/Levels/LevelFile.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::SimulationServer {

struct LevelLockerPresetEntry {
    std::string id;             // of the level
    int32_t lockerPattern = 0;  // index into the request's patterns

    RECORD(LevelLockerPresetEntry);
};

struct LevelLockerPresetList {
    std::vector<LevelLockerPresetEntry> items;

    RECORD(LevelLockerPresetList);
};

struct SimulationRequest {
    std::optional<Core::Levels::Level> levelJson;
    // The next three members replace those of the level if `paywallStrategy` is None. Otherwise, they are ignored.
    int32_t accuracy = 0;
    int32_t penalty = 0;
    bool isStableMoves = false;
    // If `paywallStrategy` is None, the simulated player must win with a number of moves in this range. Otherwise, the
    // range is not used, but requests with an invalid range are still rejected.
    int32_t movesLimitFrom = 0;
    int32_t movesLimitTo = 0;
    Core::PaywallStrategyType paywallStrategy = Core::PaywallStrategyType::None;
    std::vector<Core::Levels::LockerPattern> patterns;
    bool enableLockers = false;
    int32_t lockerPatternFrom = 0;  // range of indices into `patterns`, inclusive
    int32_t lockerPatternTo = 0;
    bool useLockerPreset = false;
    std::optional<std::vector<LevelLockerPresetEntry>> lockerPreset;

    RECORD(SimulationRequest);
};

struct CategoryJson {
    int32_t id = 0;
    int32_t order = 0;
    std::string categoryId;
    bool icon = false;
    int32_t wordsRequired = 0;
    std::vector<Core::Levels::WordData> wordsData;

    RECORD(CategoryJson);
};

// A dealt level, ready to be stored as a level file.
struct LevelJson {
    int32_t levelId = 0;
    int32_t slotsDefault = 0;
    int32_t slotsRewarded = 0;
    int32_t movesLimit = 0;
    bool isRandom = false;
    bool isStableMoves = false;
    int32_t accuracy = 0;
    int32_t penalty = 0;
    Core::Levels::TutorialType tutorialType = Core::Levels::TutorialType::None;
    std::vector<Core::Levels::WordData> puzzleCards;
    std::vector<CategoryJson> categories;
    std::vector<std::string> stock;
    std::vector<Core::Levels::CardColumn> cardColumns;

    RECORD(LevelJson);
};

struct SimulationResponse {
    bool success = false;
    std::optional<LevelJson> levelJson;
    std::string error;
    int32_t attempts = 0;
    int32_t steps = 0;
    std::string strategyType;
    int32_t seed = 0;
    int32_t lockerPatternID = 0;  // -1: no lockers
    int32_t movesLimit = 0;       // always 0; the limit is in `levelJson`

    RECORD(SimulationResponse);
};

struct ErrorResponse {
    std::string error;

    RECORD(ErrorResponse);
};

struct HealthResponse {
    std::string status;
    float uptime = 0;  // seconds

    RECORD(HealthResponse);
};

}
