#include "Game/SimulationServer/SimulationRecords.h"

namespace Game::SimulationServer {

RECORD_MEMBERS(LevelLockerPresetEntry, "LevelLockerPresetEntry", id, lockerPattern)
RECORD_MEMBERS(LevelLockerPresetList, "LevelLockerPresetList", items)
RECORD_MEMBERS(SimulationRequest, "SimulationRequest", levelJson, accuracy, penalty, isStableMoves, movesLimitFrom,
               movesLimitTo, paywallStrategy, patterns, enableLockers, lockerPatternFrom, lockerPatternTo, useLockerPreset,
               lockerPreset)
RECORD_MEMBERS(CategoryJson, "CategoryJson", id, order, categoryId, icon, wordsRequired, wordsData)
RECORD_MEMBERS(LevelJson, "LevelJson", levelId, slotsDefault, slotsRewarded, movesLimit, isRandom, isStableMoves, accuracy,
               penalty, tutorialType, puzzleCards, categories, stock, cardColumns)
RECORD_MEMBERS(SimulationResponse, "SimulationResponse", success, levelJson, error, attempts, steps, strategyType, seed,
               lockerPatternID, movesLimit)
RECORD_MEMBERS(ErrorResponse, "ErrorResponse", error)
RECORD_MEMBERS(HealthResponse, "HealthResponse", status, uptime)

}
