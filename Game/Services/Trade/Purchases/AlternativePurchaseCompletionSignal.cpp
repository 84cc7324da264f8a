#include "Game/Services/Trade/Purchases/AlternativePurchaseCompletionSignal.h"

#include "Modules/Logging/ILogger.h"

namespace Game::Services::Purchases {

using Velmora::Logging::IGlobalLogger;

void AlternativePurchaseCompletionSignal::SetRewardScreenHandler(RewardScreenHandler handler) {
    if (m_showRewards && handler) {
        Get<IGlobalLogger>().Error(
            "IAP | {0} | Reward screen handler is already registered, the second registration is ignored", LogKey);
        return;
    }
    m_showRewards = std::move(handler);
}

Engine::Task<> AlternativePurchaseCompletionSignal::RaiseAsync(std::string productId, bool isSuccess,
                                                               std::vector<Rewards::GameRewardEntry> rewards) {
    const auto logError = [&](const std::exception_ptr& error) {
        Get<IGlobalLogger>().Error(error, "IAP | {0} | Completed subscriber failed for productId '{1}'", LogKey, productId);
    };
    Completed.FireToAll(logError, productId, isSuccess);
    if (!isSuccess || rewards.empty() || !m_showRewards) co_return;
    try {
        co_await m_showRewards(productId, std::move(rewards));
    } catch (const std::exception& error) {
        Get<IGlobalLogger>().Error(error, "IAP | {0} | Reward screen handler failed for productId '{1}'", LogKey, productId);
    }
}

}
