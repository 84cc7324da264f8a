#include "Game/LiveOps/Events/GiveRewards.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::LiveOps::inline Events {

void GiveRewards(Engine::Container& services, const std::vector<Services::Configuration::NamedReward>& rewards,
                 std::string_view logTag, Services::Rewards::RewardContext context) {
    std::vector<Services::Rewards::GameRewardEntry> known;
    for (const auto& reward : rewards) {
        if (reward.amount < 1) continue;
        if (const auto type = reward.Type()) {
            known.push_back({*type, reward.amount});
        } else {
            services.Get<Velmora::Logging::IGlobalLogger>().Warning("{0} Unknown reward type '{1}', skipped", logTag,
                                                                    reward.type);
        }
    }
    if (known.empty()) return;
    if (context.levelId.empty()) {
        context.levelId = std::to_string(
            services.Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().lastOpenedLevelId);
    }
    services.Get<Services::Rewards::IRewardService>().Give(known, context);
}

}
