#pragma once

#include <functional>
#include <map>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsApplier.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsDataStorage.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::RewardsBuffer {

// Stores rewards from the moment the player wins them until the player sees them arrive. If the game ends in between,
// they are given at the next start.
class RewardsBufferService : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    // Called by InitializeAsync, not by the constructor, because an applier may need a service that needs the
    // RewardsBufferService.
    using Appliers = std::function<std::vector<RewardsApplier*>()>;

    RewardsBufferService(RewardsDataStorage& storage, Saves::UserDataService& userData, Rewards::IRewardService& rewards,
                         Appliers appliers, Velmora::Lifecycle::ApplicationEventsInvoker& events,
                         Velmora::Logging::IGlobalLogger& logger);

    // Loads the pending rewards and gives all of them to the player. The player's save must be loaded before.
    Engine::Task<> InitializeAsync();

    // Does not save, so that a level can add several rewards and save once.
    void Add(RewardType type, int32_t amount, RewardOrigin origin) { Add({type, origin, amount}); }
    void Add(const RewardEntry& reward);
    void Add(std::span<const RewardEntry> rewards);

    // The file is written a little later.
    void Save();

    std::vector<RewardEntry> GetAllUnclaimed() const;

    // Gives pending rewards to the player at once. Then writes the player's save and the remaining pending rewards in
    // one step. If the write fails, the task ends without an exception, and the next save writes them. `ClaimAllAsync`
    // gives all pending rewards, without animations.
    Engine::Task<> ClaimAsync(std::vector<RewardEntry> rewards);
    Engine::Task<> ClaimAllAsync();

    Engine::Task<> OnFocus(bool hasFocus) override;

    // For code that saves the pending rewards together with the player's save.
    Storage::RecordSaver& Saver() { return m_storage.Saver(); }

private:
    static constexpr std::string_view Tag = "[rewards]";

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

Rewards::RewardContext ContextOf(RewardOrigin origin);

}
