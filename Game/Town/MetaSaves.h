#pragma once

#include <span>

#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/Rules/MetaState.h"

namespace Game::Town {

class MetaSaveRepository {
public:
    static constexpr int32_t CurrentVersion = 1;

    MetaSaveRepository(Services::Saves::UserDataService& userData, MetaConfigStore& regions,
                       Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_regions(regions), m_logger(logger) {}
    // Returns nullopt if the town was never saved, or if the saved region no longer exists.
    std::optional<MetaState> TryLoad();
    void Save(const MetaState& state);

private:
    Services::Saves::UserDataService& m_userData;
    MetaConfigStore& m_regions;
    Velmora::Logging::ILogger& m_logger;
};

class MetaRewardsService {
public:
    MetaRewardsService(Services::RewardsBuffer::RewardsBufferService& buffer, Services::Saves::UserDataService& userData,
                       Velmora::Logging::ILogger& logger)
        : m_buffer(buffer), m_userData(userData), m_logger(logger) {}
    // Adds the rewards to the rewards buffer. They stay there until the player sees them arrive.
    void Grant(std::span<const RewardGrant> grants);
    // Saves the rewards and the town in one step, so that no reward is lost or given twice.
    Engine::Task<> SaveWithPlayer();

private:
    Services::RewardsBuffer::RewardsBufferService& m_buffer;
    Services::Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
};

}
