#pragma once

#include <span>

#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/Rules/MetaState.h"

// How the town meets the rest of what the player has.
namespace Game::Town {

// The town's part of the player's save.
class MetaSaveRepository {
public:
    static constexpr int32_t CurrentVersion = 1;

    MetaSaveRepository(Services::Saves::UserDataService& userData, MetaConfigStore& regions,
                       Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_regions(regions), m_logger(logger) {}
    // Nothing for a player who has not built yet.
    std::optional<MetaState> TryLoad();
    void Save(const MetaState& state);

private:
    Services::Saves::UserDataService& m_userData;
    MetaConfigStore& m_regions;
    Velmora::Logging::ILogger& m_logger;
};

// The rewards that the town gives.
class MetaRewardsService {
public:
    MetaRewardsService(Services::RewardsBuffer::RewardsBufferService& buffer, Services::Saves::UserDataService& userData,
                       Velmora::Logging::ILogger& logger)
        : m_buffer(buffer), m_userData(userData), m_logger(logger) {}
    // They are pending until the player sees them arrive.
    void Grant(std::span<const RewardGrant> grants);
    // Saves them and the town in one step, so that nothing is paid twice or lost.
    Engine::Task<> SaveWithPlayer();

private:
    Services::RewardsBuffer::RewardsBufferService& m_buffer;
    Services::Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
};

}
