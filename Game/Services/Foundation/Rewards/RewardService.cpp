#include "Game/Services/Foundation/Rewards/RewardService.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Rewards {

RewardService::RewardService(const std::vector<IRewardProcessor*>& processors, Velmora::Logging::IGlobalLogger& logger)
    : m_logger(logger) {
    for (IRewardProcessor* processor : processors) {
        for (const RewardType type : processor->RewardTypes()) {
            if (m_processors.emplace(type, processor).second) continue;
            m_logger.Error("[RewardService] duplicate processor for reward type '{0}', keeping the first one", type);
        }
    }
}

IRewardProcessor* RewardService::Find(RewardType type) const {
    auto found = m_processors.find(type);
    if (found == m_processors.end()) found = m_processors.find(RewardType::None);
    return found != m_processors.end() && found->second->CanProcess(type) ? found->second : nullptr;
}

IRewardProcessor* RewardService::Find(RewardType type, std::string_view consequence) const {
    IRewardProcessor* processor = Find(type);
    if (!processor) m_logger.Warning("[RewardService] reward type '{0}' is not supported, {1}", type, consequence);
    return processor;
}

bool RewardService::CanGive(RewardType type) const { return Find(type) != nullptr; }

void RewardService::Give(const GameRewardEntry& reward, const RewardContext& context) {
    if (reward.amount < 1) return;
    if (auto* processor = Find(reward.type, "skipped")) processor->Process(reward, context);
}

void RewardService::Give(std::span<const GameRewardEntry> rewards, const RewardContext& context) {
    std::exception_ptr failure;
    size_t failures = 0;
    for (const GameRewardEntry& reward : rewards) {
        try {
            Give(reward, context);
        } catch (const std::exception& error) {
            m_logger.Error(error, "[RewardService] {0} of type '{1}' could not be given", reward.amount, reward.type);
            failure = std::current_exception();
            ++failures;
        }
    }
    if (failure && failures == rewards.size()) std::rethrow_exception(failure);
}

RewardBalance RewardService::GetBalance(RewardType type) const {
    const auto* processor = Find(type, "balance 0");
    return processor ? processor->GetBalance(type) : RewardBalance();
}

bool RewardService::TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) {
    if (reward.amount < 1) return false;
    auto* processor = Find(reward.type, "spend skipped");
    return processor && processor->TrySpend(reward, context);
}

}
