#pragma once

#include <span>

#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/Rules/MetaState.h"

// How the town meets the rest of what the player has.
namespace Game::Town {

class IMetaSaveRepository {
public:
    virtual ~IMetaSaveRepository() = default;
    // Nothing for a player who has not built yet.
    virtual std::optional<MetaState> TryLoad() = 0;
    virtual void Save(const MetaState& state) = 0;
};

class MetaSaveRepository : public IMetaSaveRepository {
public:
    static constexpr int32_t CurrentVersion = 1;

    MetaSaveRepository(Services::Saves::UserDataService& userData, IMetaBalanceProvider& balance,
                       Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_balance(balance), m_logger(logger) {}
    std::optional<MetaState> TryLoad() override;
    void Save(const MetaState& state) override;

private:
    Services::Saves::UserDataService& m_userData;
    IMetaBalanceProvider& m_balance;
    Velmora::Logging::ILogger& m_logger;
};

class IMetaRewardsService {
public:
    virtual ~IMetaRewardsService() = default;
    // They are pending until the player sees them arrive.
    virtual void Grant(std::span<const RewardGrant> grants) = 0;
    // In one step, so that nothing is paid twice or lost.
    virtual Engine::Task<> SaveWithPlayer() = 0;
};

class MetaRewardsService : public IMetaRewardsService {
public:
    MetaRewardsService(Services::RewardsBuffer::RewardsBufferService& buffer, Services::Saves::UserDataService& userData,
                       Velmora::Logging::ILogger& logger)
        : m_buffer(buffer), m_userData(userData), m_logger(logger) {}
    void Grant(std::span<const RewardGrant> grants) override;
    Engine::Task<> SaveWithPlayer() override;

private:
    Services::RewardsBuffer::RewardsBufferService& m_buffer;
    Services::Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
};

}
