#include "Game/Gallery/Scenes/RewardScenes.h"

#include "Engine/Application/Application.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"

namespace Game::Gallery::inline Scenes {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

static const std::vector<GameRewardEntry> Packs[] = {
    {{RewardType::Coins, 3000},
     {RewardType::Hint, 5},
     {RewardType::Undo, 5},
     {RewardType::Joker, 3},
     {RewardType::InfiniteLives, 7200}},
    {{RewardType::Coins, 40000}},
    {{RewardType::NoAds, 1}},
    {{RewardType::NoAds, 1}, {RewardType::Coins, 5000}, {RewardType::Joker, 3}, {RewardType::Hint, 5}},
    {{RewardType::Magnet, 3}, {RewardType::Hammer, 3}, {RewardType::Joker, 1}},
};

Velmora::Windows::AnyPayload SampleRewardsPayload() {
    return Services::Windows::PurchaseSuccessRewardsPayload{.rewards = Packs[0], .flyStaggerSec = 0.1f};
}

namespace {

struct RewardsFly {
    explicit RewardsFly(Engine::Application& to) : stage(to), telling(to.frame.Errors()) {
        stage.Open(Services::Windows::GameWindowsNames::Hood);
        stage.Open(Services::Windows::GameWindowsNames::ShopView);
        telling.Run([this, &to]() -> Engine::Task<> {
            while (true) {
                for (const auto& pack : Packs) {
                    stage.Services().Get<Services::Rewards::IRewardService>().Give(pack, {.deferCoins = true});
                    co_await stage.Services().Get<Services::Purchases::IRewardsCompleteFlow>().ShowAsync("pack", pack);
                    co_await to.frame.Seconds(1);
                }
            }
        });
    }

    WindowStage stage;
    Engine::TaskScope telling;
};

}

Scene RewardsFlyScene() {
    return {"Shop/Rewards fly",
            [](Engine::Application& to) -> std::shared_ptr<void> {
                to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", "classic"}});
                return std::make_shared<RewardsFly>(to);
            },
            "Bought rewards fly to their counters"};
}

}
