#pragma once

#include <map>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Simulation/SimulationController.h"
#include "Game/SimulationServer/SimulationRecords.h"
#include "Modules/Logging/ILogger.h"

namespace Game::SimulationServer {

// Returns why a request is invalid, or nullopt if it is valid.
std::optional<std::string> ValidateSimulationRequest(const SimulationRequest& request);

// Maps the ids of levels to the indices of their locker patterns.
std::map<int32_t, int32_t> BuildLockerPresetMap(const std::vector<LevelLockerPresetEntry>& preset);

namespace LevelLockerPresetLoader {

// Like BuildLockerPresetMap, but for a JSON list of entries. Returns an empty map if the text cannot be parsed.
std::map<int32_t, int32_t> Load(std::string_view json);

}

// Deals a level at random until a simulated game meets the request, at most 100 times.
class LevelSimulationRunner {
public:
    explicit LevelSimulationRunner(Velmora::Logging::ILogger& logger, std::stop_token ending = {})
        : m_logger(logger), m_ending(std::move(ending)) {}

    SimulationResponse ProcessLevel(const SimulationRequest& request);

private:
    struct Deal {
        int32_t seed = 0;
        int32_t lockerPatternID = -1;
        std::string fault;
    };
    Deal DealLevel(Core::Levels::LevelDto& level, const SimulationRequest& request);
    SimulationResponse Accept(Core::Levels::LevelDto& level, const SimulationRequest& request, const Deal& deal,
                              const Core::SimulationResult& result, int attempts);
    const Core::Levels::LockerPattern* GetLockerPattern(const SimulationRequest& request, int32_t levelId);
    const Core::Levels::LockerPattern* GetPresetPattern(const SimulationRequest& request, int32_t levelId);

    Velmora::Logging::ILogger& m_logger;
    std::stop_token m_ending;
    Core::Levels::EmbeddedRandom m_random;
};

}
