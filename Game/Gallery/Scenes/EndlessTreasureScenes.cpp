#include "Game/Gallery/Scenes/EndlessTreasureScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using LiveOps::EndlessTreasure::EndlessTreasureRewardProvider;
using LiveOps::EndlessTreasure::EndlessTreasureScreenType;
using Services::Windows::GameWindowsNames::EndlessTreasureGiftPopup;
using Services::Windows::GameWindowsNames::EndlessTreasurePopup;

namespace {

struct TreasureMoment {
    const char* name;
    int32_t step;
    int32_t bar;
    int32_t gems;
    EndlessTreasureScreenType size = EndlessTreasureScreenType::Compact;
};
constexpr TreasureMoment TreasureMoments[] = {
    {"first gift", 0, 0, 0}, {"before a full bar", 4, 0, 4}, {"for a video", 8, 1, 5},
    {"for sale", 5, 1, 0},   {"last gift", 11, 2, 0},        {"long chain", 4, 0, 4, EndlessTreasureScreenType::Extended},
    {"all taken", 12, 2, 0}};

std::shared_ptr<WindowStage> Show(Engine::Application& to, const TreasureMoment& moment) {
    auto stage = MakeStage(to);
    auto& services = stage->Services();
    const Engine::UtcTime now = to.frame.Clock().UtcNow();
    services.Get<Services::Saves::UserDataService>().Data<Services::Saves::EndlessTreasureData>() = {
        .activePeriodStartUtc = now - std::chrono::hours(15),
        .activePeriodEndUtc = now + std::chrono::hours(33),
        .activeEventIndex = 0,
        .currentStepIndex = moment.step,
        .currentResourceRewardIndex = moment.bar,
        .resourceProgress = moment.gems,
        .utcOffsetFrozen = true};
    services.Get<EndlessTreasureRewardProvider>().SetScreenTypeOverride(moment.size);
    services.Get<Services::LiveOps::LiveOpsService>()
        .BootAsync({{{.id = "treasure_event", .enable = true, .autoEnableOnBoot = true}}},
                   {&services.Get<LiveOps::EndlessTreasure::EndlessTreasureService>()})
        .Take();
    stage->Open(EndlessTreasurePopup);
    return stage;
}

// Takes a gift that fills the bar. Some seconds later, takes the reward for the full bar.
struct Taking {
    Taking(Engine::Application& to, const TreasureMoment& moment) : stage(Show(to, moment)), tapping(to.frame.Errors()) {
        tapping.Run([&to]() -> Engine::Task<> {
            for (const auto& [name, delay] : {std::pair("Layers/**/Claim", 1.2), std::pair("Layers/**/Screen", 8.0)}) {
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

std::vector<Scene> EndlessTreasureScenes() {
    std::vector<Scene> scenes{{"Events/Treasure, taking a gift",
                               [](Engine::Application& to) { return std::make_shared<Taking>(to, TreasureMoments[1]); }},
                              {"Events/Treasure, taking one of the long chain",
                               [](Engine::Application& to) { return std::make_shared<Taking>(to, TreasureMoments[5]); }},
                              {"Events/Treasure, gift", [](Engine::Application& to) -> std::shared_ptr<void> {
                                   using enum Services::Rewards::RewardType;
                                   auto stage = MakeStage(to);
                                   stage->Open(EndlessTreasureGiftPopup, Services::Windows::EndlessTreasureGiftPopupPayload{
                                                                             .rewards = {{Joker, 1}, {Stars, 5}}});
                                   return stage;
                               }}};
    for (const TreasureMoment& moment : TreasureMoments) {
        scenes.push_back({"Events/Treasure, " + std::string(moment.name),
                          [&moment](Engine::Application& to) -> std::shared_ptr<void> { return Show(to, moment); }});
    }
    return scenes;
}

}
