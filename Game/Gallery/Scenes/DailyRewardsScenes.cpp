#include "Game/Gallery/Scenes/DailyRewardsScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using Services::Windows::GameWindowsNames::DailyRewardsGiftPopup;
using Services::Windows::GameWindowsNames::DailyRewardsPopup;

namespace {

// A day on which the next reward is available, because the last one was received long ago.
struct Day {
    const char* name;
    int32_t weekIndex;
    int32_t rewardsThisWeek;
    int32_t rewardsThisMonth;
    int32_t giftsThisMonth;
};
constexpr Day Days[] = {{"first day", 0, 0, 0, 0},
                        {"day 10", 1, 3, 10, 1},
                        {"last of the week", 1, 6, 13, 1},
                        {"last of the month", 1, 6, 27, 3}};

std::shared_ptr<WindowStage> ShowDay(Engine::Application& to, const Day& day) {
    auto stage = MakeStage(to);
    stage->Services().Get<Services::Saves::UserDataService>().Data<Services::Saves::DailyRewardsData>() = {
        .lastReceivedRewardDayOfYear = 1,
        .lastReceivedRewardIndex = day.rewardsThisWeek - 1,
        .receivedRewardsCount = day.rewardsThisMonth,
        .lastReceivedGiftIndex = day.giftsThisMonth - 1,
        .actualRewardWeekIndex = day.weekIndex,
        .lastReceivedRewardYear = 2020};
    stage->Open(DailyRewardsPopup);
    return stage;
}

// Takes the 14th reward of the month, for which the player also gets a gift. Then taps the popup that shows the gift.
struct Collecting {
    explicit Collecting(Engine::Application& to) : stage(ShowDay(to, Days[2])), tapping(to.frame.Errors()) {
        auto& services = stage->Services();
        tapping.Run(services.Get<Services::LiveOps::LiveOpsService>().BootAsync(
            {{{.id = "daily_rewards", .enable = true, .autoEnableOnBoot = true}}},
            {&services.Get<LiveOps::DailyRewards::DailyRewardsService>()}));
        tapping.Run([&to]() -> Engine::Task<> {
            for (const auto& [name, delay] : {std::pair("Layers/**/LastDay", 1.2), std::pair("Layers/**/Screen", 7.0)}) {
                co_await to.frame.Seconds(delay);
                auto* object = to.world.Root().Find(name);
                if (auto* button = object ? object->GetInChildren<Engine::Button>() : nullptr) button->clicked.Fire();
            }
        });
    }
    std::shared_ptr<WindowStage> stage;
    Engine::TaskScope tapping;
};

}

std::vector<Scene> DailyRewardsScenes() {
    std::vector<Scene> scenes{
        {"Events/Daily rewards, collecting", [](Engine::Application& to) { return std::make_shared<Collecting>(to); }},
        {"Events/Daily rewards, gift", [](Engine::Application& to) -> std::shared_ptr<void> {
             using enum Services::Rewards::RewardType;
             auto stage = MakeStage(to);
             stage->Open(DailyRewardsGiftPopup,
                         Services::Windows::DailyRewardsGiftPopupPayload{.rewards = {{Joker, 2}, {Stars, 10}}});
             return stage;
         }}};
    for (const Day& day : Days) {
        scenes.push_back({"Events/Daily rewards, " + std::string(day.name),
                          [&day](Engine::Application& to) -> std::shared_ptr<void> { return ShowDay(to, day); }});
    }
    return scenes;
}

}
