#pragma once

#include <optional>
#include <string>

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Simulation/SimulationController.h"
#include "Game/SimulationServer/SimulationRecords.h"
#include "Modules/Logging/ILogger.h"

namespace Game::SimulationServer {

// Why a request cannot be worked on, or nothing.
std::optional<std::string> ValidateSimulationRequest(const SimulationRequest& request);

// Deals a level until it plays out as the request wants it, at most 100 times.
class LevelSimulationRunner {
public:
    explicit LevelSimulationRunner(Velmora::Logging::ILogger& logger) : m_logger(logger) {}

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
    Core::Levels::EmbeddedRandom m_random;
};

}
