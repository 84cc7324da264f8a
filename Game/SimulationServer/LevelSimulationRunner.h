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

// Why a request cannot be worked on, or nothing.
std::optional<std::string> ValidateSimulationRequest(const SimulationRequest& request);

// Which locker pattern each level gets, by the level's id. The last entry for a level holds.
std::map<int32_t, int32_t> BuildLockerPresetMap(const std::vector<LevelLockerPresetEntry>& preset);

namespace LevelLockerPresetLoader {

// The same from a JSON list of entries. A text that cannot be read has none.
std::map<int32_t, int32_t> Load(std::string_view json);

}

// Deals a level until it plays out as the request wants it, at most 100 times.
class LevelSimulationRunner {
public:
    // What is being simulated ends soon after `ending` asks for it.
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
