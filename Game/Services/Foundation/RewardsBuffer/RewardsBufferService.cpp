#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"

#include <algorithm>
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::RewardsBuffer {

Rewards::RewardContext ContextOf(RewardOrigin origin) {
    switch (origin) {
        case RewardOrigin::InGameStreak:
            return {.source = "ingame_streak", .placement = "in_game"};
        case RewardOrigin::LevelRewardMultiplier:
            return {.source = "level_reward_multiplier", .placement = "win"};
        default:
            return {.source = "level_win", .placement = "win"};
    }
}

RewardsBufferService::RewardsBufferService(RewardsDataStorage& storage, Saves::UserDataService& userData,
                                           Rewards::IRewardService& rewards, Appliers appliers,
                                           Velmora::Lifecycle::ApplicationEventsInvoker& events,
                                           Velmora::Logging::IGlobalLogger& logger)
    : m_storage(storage), m_userData(userData), m_rewards(rewards), m_findAppliers(std::move(appliers)), m_events(events),
      m_logger(logger) {}

Engine::Task<> RewardsBufferService::InitializeAsync() {
    m_logger.Debug("{0} InitializeAsync", Tag);
    auto loading = m_storage.InitializeAsync();
    co_await loading.Settled();
    for (RewardsApplier* applier : m_findAppliers()) {
        if (m_appliers.emplace(applier->Type(), applier).second) continue;
        throw std::logic_error("two appliers for rewards of type " + std::string(Engine::NameOf(applier->Type())));
    }
    loading.Take();  // An error comes last, because new rewards must also be given if the old ones cannot be read.
    co_await ClaimAllAsync();
    m_listening = m_events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> RewardsBufferService::OnFocus(bool hasFocus) {
    if (!hasFocus) Save();
    co_return;
}

RewardEntry* RewardsBufferService::Find(RewardType type, RewardOrigin origin) {
    const auto found = std::ranges::find_if(
        Pending(), [&](const RewardEntry& entry) { return entry.type == type && entry.origin == origin; });
    return found == Pending().end() ? nullptr : &*found;
}

void RewardsBufferService::Add(const RewardEntry& reward) {
    if (reward.type == RewardType::None) return m_logger.Error("{0} Add Failed - reward type is None", Tag);
    if (reward.amount < 1) {
        return m_logger.Debug("{0} Add Cancelled - reward amount is less or equal zero '{1}'", Tag, reward.ToString());
    }
    m_logger.Debug("{0} Add - reward '{1}'", Tag, reward.ToString());
    AddTo(Pending(), reward);
    m_hasChanged = true;
}

void RewardsBufferService::Add(std::span<const RewardEntry> rewards) {
    for (const RewardEntry& reward : rewards) Add(reward);
}

void RewardsBufferService::Save() {
    if (m_hasChanged) m_storage.RequestSave();
}

std::vector<RewardEntry> RewardsBufferService::GetAllUnclaimed() const { return m_storage.Data().rewards; }

Engine::Task<> RewardsBufferService::ClaimAsync(std::vector<RewardEntry> rewards) {
    return Claim(std::move(rewards), RewardClaimMode::Normal);
}

Engine::Task<> RewardsBufferService::ClaimAllAsync() { return Claim(GetAllUnclaimed(), RewardClaimMode::SilentRecovery); }

Engine::Task<> RewardsBufferService::Claim(std::vector<RewardEntry> rewards, RewardClaimMode mode) {
    if (Pending().empty()) {
        m_logger.Debug("{0} Claim Cancelled - there are no pending rewards", Tag);
        co_return;
    }
    if (rewards.empty()) {
        m_logger.Debug("{0} Claim Cancelled - input data for claiming has no rewards", Tag);
        co_return;
    }
    m_logger.Debug("{0} Claim Started - pending rewards amount: {1}, rewards: {2}", Tag, Pending().size(),
                   ToLogString(Pending()));
    for (const RewardEntry& reward : rewards) ClaimOne(reward, mode);
    std::erase_if(Pending(), [](const RewardEntry& entry) { return entry.amount < 1; });
    m_logger.Debug("{0} Claim Finished - pending rewards left amount '{1}', rewards: {2}", Tag, Pending().size(),
                   ToLogString(Pending()));
    try {
        co_await Storage::RecordSaver::SaveTogether({&m_userData.Saver(), &m_storage.Saver()});
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Could not save the claimed rewards. The next save writes them.", Tag);
    }
}

void RewardsBufferService::ClaimOne(const RewardEntry& requested, RewardClaimMode mode) {
    const RewardEntry* entry = Find(requested.type, requested.origin);
    if (!entry) {
        return m_logger.Error("{0} Claim Error - reward '{1}' actually is not pending", Tag, requested.ToString());
    }
    if (requested.amount > entry->amount) {
        m_logger.Error(
            "{0} Claim Error - claimed reward '{1}' has amount more than existing '{2}' so will be used existing "
            "amount",
            Tag, requested.ToString(), entry->ToString());
    }
    const RewardEntry claimed{requested.type, requested.origin, std::min(requested.amount, entry->amount)};
    if (claimed.amount < 1) {
        return m_logger.Error(
            "{0} Claim Error - claimed amount for rewards {1} is less or equals zero so it will be skipped", Tag,
            entry->ToString());
    }
    // If the applier fails half way, these copies undo its changes. The reward stays pending, so the player would
    // otherwise get a part of it twice.
    const Saves::UserData player = m_userData.Data();
    const std::vector<RewardEntry> pending = Pending();
    // The reward is removed before the applier runs. The applier may call ClaimAllAsync, which would otherwise give the
    // reward a second time.
    Find(claimed.type, claimed.origin)->amount -= claimed.amount;
    if (TryApply(claimed, mode)) return;
    m_userData.Data() = player;
    Pending() = pending;
}

bool RewardsBufferService::TryApply(const RewardEntry& reward, RewardClaimMode mode) {
    const std::string text = reward.ToString();
    try {
        const auto applier = m_appliers.find(reward.type);
        if (applier != m_appliers.end()) {
            m_logger.Debug("{0} Claim - reward '{1}' has put to applier", Tag, text);
            applier->second->Apply(reward, mode);
        } else if (m_rewards.CanGive(reward.type)) {
            m_rewards.Give({reward.type, reward.amount}, ContextOf(reward.origin));
        } else {
            m_logger.Error("{0} Claim Error - there is no applier for reward '{1}' so it will silently reduce it's amount",
                           Tag, text);
        }
        return true;
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Claim Error - reward '{1}' could not be given and stays pending", Tag, text);
        return false;
    }
}

}
