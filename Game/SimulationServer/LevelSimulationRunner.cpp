#include "Game/SimulationServer/LevelSimulationRunner.h"

#include <algorithm>
#include <charconv>

#include "Engine/Records/RecordJson.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/SimulationHelper.h"

namespace Game::SimulationServer {

using Core::PaywallStrategyType;
using Core::SimulationResult;
using Core::Levels::CardDto;
using Core::Levels::LevelDto;
using Core::Levels::LevelFault;
using Core::Levels::LockerPattern;
using Core::SimulationHelper::IsLostLate;
namespace LevelDataHandler = Core::Levels::LevelDataHandler;

static constexpr int MaxSimulationAttempts = 100;

// ---- The request

static bool HasPreset(const SimulationRequest& request) { return request.useLockerPreset && request.lockerPreset; }

std::optional<std::string> ValidateSimulationRequest(const SimulationRequest& request) {
    const auto range = [](std::string_view text, int32_t from, int32_t to) {
        return std::string(text) + std::to_string(from) + " - " + std::to_string(to);
    };
    if (!request.levelJson) {
        return "Invalid level JSON";
    }
    if (request.movesLimitFrom <= 0 || request.movesLimitTo < request.movesLimitFrom) {
        return range("Invalid moves limit range: ", request.movesLimitFrom, request.movesLimitTo);
    }
    if (request.paywallStrategy != PaywallStrategyType::None &&
        request.paywallStrategy != PaywallStrategyType::NoPossibleMoves) {
        return "Invalid paywall strategy: " + std::to_string(static_cast<int32_t>(request.paywallStrategy));
    }
    const bool drawsPattern = request.enableLockers && !request.patterns.empty() && !HasPreset(request);
    if (drawsPattern && (request.lockerPatternFrom < 0 || request.lockerPatternTo < request.lockerPatternFrom ||
                         request.lockerPatternTo >= static_cast<int32_t>(request.patterns.size()))) {
        return range("Invalid lockers pattern range: ", request.lockerPatternFrom, request.lockerPatternTo);
    }
    return std::nullopt;
}

std::map<int32_t, int32_t> BuildLockerPresetMap(const std::vector<LevelLockerPresetEntry>& preset) {
    std::map<int32_t, int32_t> patterns;
    for (const LevelLockerPresetEntry& entry : preset) {
        int32_t id = 0;
        const char* end = entry.id.data() + entry.id.size();
        const auto parsed = std::from_chars(entry.id.data(), end, id);
        if (parsed.ec == std::errc() && parsed.ptr == end) {
            patterns[id] = entry.lockerPattern;
        }
    }
    return patterns;
}

std::map<int32_t, int32_t> LevelLockerPresetLoader::Load(std::string_view json) {
    const auto list = Engine::FromJson<LevelLockerPresetList>("{\"items\":" + std::string(json) + "}");
    return list ? BuildLockerPresetMap(list->items) : std::map<int32_t, int32_t>();
}

// ---- The response

static LevelJson ConvertLevelDtoToLevelJson(const LevelDto& dto) {
    LevelJson level{.levelId = dto.meta.levelId,
                    .slotsDefault = dto.gameplay.slotsDefault,
                    .slotsRewarded = dto.gameplay.slotsRewarded,
                    .movesLimit = dto.gameplay.movesLimit,
                    .isRandom = dto.meta.isRandom,
                    .isStableMoves = dto.gameplay.isStableMoves,
                    .accuracy = dto.gameplay.accuracy,
                    .penalty = dto.gameplay.penalty,
                    .tutorialType = dto.meta.tutorialType};
    const auto toWord = [](const CardDto& card) {
        return Core::Levels::WordData{
            .id = card.id, .puzzleId = card.puzzleId, .order = card.order, .wordId = card.cardID, .icon = card.icon};
    };
    std::ranges::transform(dto.layout.puzzleCards, std::back_inserter(level.puzzleCards), toWord);
    // In `allCards`, each category card comes before its words.
    for (const CardDto& card : dto.layout.allCards) {
        if (card.cardType == Core::CardType::Category) {
            level.categories.push_back({.id = card.id,
                                        .order = card.order,
                                        .categoryId = card.cardID,
                                        .icon = card.icon,
                                        .wordsRequired = card.wordsRequired});
        } else {
            level.categories.back().wordsData.push_back(toWord(card));
        }
    }
    // The top card has the highest `positionInContainer`. In the response, it comes first in its column or in the
    // stock.
    std::vector<const CardDto*> cards;
    for (const CardDto& card : dto.layout.allCards) {
        cards.push_back(&card);
    }
    std::ranges::sort(cards, std::greater(), &CardDto::positionInContainer);
    level.cardColumns.resize(dto.layout.playStacksSize.size());
    for (const CardDto* card : cards) {
        const bool isInStock = card->containerType == Core::ContainerType::Stock;
        (isInStock ? level.stock : level.cardColumns[card->containerIdx].cards).push_back(card->cardID);
    }
    return level;
}

// ---- Dealing and simulating

// Returns nullopt if the deal does not meet the request.
static std::optional<SimulationResult> TryDeal(Core::SimulationController& controller, const LevelDto& level,
                                               const SimulationRequest& request) {
    SimulationResult result = controller.TryToWinLevel();
    bool isAccepted = false;
    if (request.paywallStrategy == PaywallStrategyType::None) {
        isAccepted =
            result.isWon && result.stepsAmount >= request.movesLimitFrom && result.stepsAmount <= request.movesLimitTo;
    } else if (IsLostLate(result, level)) {
        // The request asks for a level that the player loses, but only late in the game. The solver has two strategies,
        // and both must lose late. The second call uses the other strategy.
        controller.Reset();
        result = controller.TryToWinLevel();
        isAccepted = IsLostLate(result, level);
    }
    return isAccepted ? std::optional(result) : std::nullopt;
}

SimulationResponse LevelSimulationRunner::ProcessLevel(const SimulationRequest& request) {
    auto converted = LevelDataHandler::Convert(*request.levelJson);
    if (const auto* fault = std::get_if<LevelFault>(&converted)) {
        m_logger.Error("Error processing level: {0}", fault->text);
        return {.error = fault->text};
    }
    LevelDto& level = std::get<LevelDto>(converted);
    const Core::LogicDataContext context{.levelData = &level};
    std::optional<Core::SimulationController> controller;

    for (int attempts = 1; attempts <= MaxSimulationAttempts; ++attempts) {
        if (m_ending.stop_requested()) {
            return {.error = "The server is shutting down", .attempts = attempts - 1};
        }
        const Deal deal = DealLevel(level, request);
        if (!deal.fault.empty()) {
            m_logger.Error("Error processing level: {0}", deal.fault);
            return {.error = deal.fault, .lockerPatternID = deal.lockerPatternID};
        }
        if (controller) {
            controller->Reset();
        } else {
            controller.emplace(context);
        }
        if (const auto result = TryDeal(*controller, level, request)) {
            return Accept(level, request, deal, *result, attempts);
        }
    }
    const std::string text =
        "Failed to find suitable configuration after " + std::to_string(MaxSimulationAttempts) + " attempts";
    m_logger.Warning("{0}", text);
    return {.error = text, .attempts = MaxSimulationAttempts};
}

SimulationResponse LevelSimulationRunner::Accept(LevelDto& level, const SimulationRequest& request, const Deal& deal,
                                                 const SimulationResult& result, int attempts) {
    const std::string strategy = result.strategyType == Core::StrategyType::Priority ? "Priority" : "Equality";
    if (request.paywallStrategy == PaywallStrategyType::None) {
        level.gameplay.movesLimit = result.stepsAmount;
        level.gameplay.accuracy = request.accuracy;
        level.gameplay.penalty = request.penalty;
        level.gameplay.isStableMoves = request.isStableMoves;
        m_logger.Information("Success! Attempts: {0}, Steps: {1}, StrategyType: {2}, Seed: {3}, LockerPatternID: {4}",
                             attempts, result.stepsAmount, strategy, deal.seed, deal.lockerPatternID);
    } else {
        m_logger.Information("Success! Attempts: {0}, Steps: {1}, Paywall strategy: {2}, Seed: {3}, LockerPatternID: {4}",
                             attempts, level.gameplay.movesLimit, request.paywallStrategy, deal.seed, deal.lockerPatternID);
    }
    return {.success = true,
            .levelJson = ConvertLevelDtoToLevelJson(level),
            .attempts = attempts,
            .steps = result.stepsAmount,
            .strategyType = strategy,
            .seed = deal.seed,
            .lockerPatternID = deal.lockerPatternID};
}

LevelSimulationRunner::Deal LevelSimulationRunner::DealLevel(LevelDto& level, const SimulationRequest& request) {
    Deal deal{.seed = m_random.Next()};
    const auto pairs = request.paywallStrategy == PaywallStrategyType::NoPossibleMoves
                           ? LevelDataHandler::CategoryPairs::AtTheBottom
                           : LevelDataHandler::CategoryPairs::AnyPlace;
    if (auto fault = LevelDataHandler::Shuffle(level, deal.seed, LevelDataHandler::ShuffleIterations, pairs)) {
        deal.fault = fault->text;
        return deal;
    }
    if (!request.enableLockers || request.patterns.empty()) {
        return deal;
    }
    const LockerPattern* pattern = GetLockerPattern(request, level.meta.levelId);
    if (!pattern) {
        m_logger.Warning("No locker pattern found for level {0}, skipping lockers", level.meta.levelId);
        return deal;
    }
    deal.lockerPatternID = pattern->id;
    if (!LevelDataHandler::ApplyLockers(level, *pattern)) {
        deal.fault = "Invalid lockers pattern";
    }
    return deal;
}

const LockerPattern* LevelSimulationRunner::GetLockerPattern(const SimulationRequest& request, int32_t levelId) {
    return HasPreset(request) ? GetPresetPattern(request, levelId)
                              : &request.patterns[m_random.Next(request.lockerPatternFrom, request.lockerPatternTo + 1)];
}

const LockerPattern* LevelSimulationRunner::GetPresetPattern(const SimulationRequest& request, int32_t levelId) {
    const auto preset = BuildLockerPresetMap(*request.lockerPreset);
    const auto entry = preset.find(levelId);
    if (entry == preset.end()) {
        return nullptr;
    }
    const int32_t index = entry->second;
    if (index < 0 || index >= static_cast<int32_t>(request.patterns.size())) {
        m_logger.Error("Preset index {0} out of range for level {1} (patterns count: {2})", index, levelId,
                       request.patterns.size());
        return nullptr;
    }
    return &request.patterns[index];
}

}
