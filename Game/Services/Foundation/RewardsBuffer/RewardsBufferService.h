#pragma once

#include <functional>
#include <map>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsApplier.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsDataStorage.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::RewardsBuffer {

// Holds rewards from the moment in which they are won until the player sees them arrive. If the game ends in between, they are
// given at the next start.
//
//     m_rewards.Add(RewardType::Coins, 20, RewardOrigin::Common);
//     ...
//     co_await m_rewards.ClaimAsync(m_rewards.GetAllUnclaimed());
class RewardsBufferService : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    // Appliers are asked for at the start. What stands behind them may well add rewards itself.
    using Appliers = std::function<std::vector<RewardsApplier*>()>;

    RewardsBufferService(RewardsDataStorage& storage, Saves::UserDataService& userData, Rewards::IRewardService& rewards,
                         Appliers appliers, Velmora::Lifecycle::ApplicationEventsInvoker& events,
                         Velmora::Logging::IGlobalLogger& logger);

    // Loads what is pending and gives all of it to the player, whose save must be there.
    Engine::Task<> InitializeAsync();

    // Does not save yet, so that a level can add everything it has brought.
    void Add(RewardType type, int32_t amount, RewardOrigin origin) { Add({type, origin, amount}); }
    void Add(const RewardEntry& reward);
    void Add(std::span<const RewardEntry> rewards);

    // A little later, if anything was ever added.
    void Save();

    std::vector<RewardEntry> GetAllUnclaimed() const;

    // Gives rewards to the player. They are the player's when the call returns, and safe when the task ends: both records are
    // written in one step. What cannot be written yet goes with the next save.
    Engine::Task<> ClaimAsync(std::vector<RewardEntry> rewards);
    Engine::Task<> ClaimAllAsync();

    Engine::Task<> OnFocus(bool hasFocus) override;

    // For whoever saves them together with the player's save.
    Storage::RecordSaver& Saver() { return m_storage.Saver(); }

private:
    Engine::Task<> Claim(std::vector<RewardEntry> rewards, RewardClaimMode mode);
    void ClaimOne(const RewardEntry& requested, RewardClaimMode mode);
    bool TryApply(const RewardEntry& reward, RewardClaimMode mode);
    RewardEntry* Find(RewardType type, RewardOrigin origin);
    std::vector<RewardEntry>& Pending() { return m_storage.Data().rewards; }

    RewardsDataStorage& m_storage;
    Saves::UserDataService& m_userData;
    Rewards::IRewardService& m_rewards;
    Appliers m_findAppliers;
    Velmora::Lifecycle::ApplicationEventsInvoker& m_events;
    Velmora::Logging::IGlobalLogger& m_logger;

    std::map<RewardType, RewardsApplier*> m_appliers;
    bool m_hasChanged = false;
    Engine::Subscription m_listening;
};

// What analytics is told of a reward of that origin.
Rewards::RewardContext ContextOf(RewardOrigin origin);

}
