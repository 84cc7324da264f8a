#include "Game/Gallery/Scenes/DiggingScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Gallery/LocalBundle.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Windows;
using namespace LiveOps::Digging;
using Velmora::Windows::AnyPayload;
using Velmora::Windows::WindowRegistrationId;

namespace {

struct Dig {
    explicit Dig(Engine::Application& application)
        : bundle(application, "digging_beach", Velmora::FeatureAssets::AssetAddress("DiggingDynamicAsset", "Beach")),
          stage(application), opening(application.frame.Errors()) {
        Engine::OverwriteFromJson(Engine::DescribeRecord<DiggingDynamicAsset>(), &asset,
                                  Engine::WithoutComments(bundle.catalog));
    }
    const LocalBundle bundle;
    DiggingDynamicAsset asset;
    WindowStage stage;
    Engine::TaskScope opening;
};

struct DigState {
    const char* name;
    int32_t stage;
    std::vector<int32_t> dug;
    std::vector<int32_t> taps = {};  // cells that are tapped one after another after the screen has opened
    Velmora::Windows::WindowId window = GameWindowsNames::DiggingScreen;
    AnyPayload payload = {};
};

Engine::Task<> PlayAsync(Engine::Application& application, const DigState& state) {
    constexpr double Arrival = 1, ToSeeIt = 1, ToSeeThePrize = 3;
    auto& root = application.world.Root();
    co_await application.frame.Seconds(Arrival);
    for (const int32_t cell : state.taps) {
        root.Find("**/Covers")->Children()[static_cast<size_t>(cell)]->Get<Engine::Button>()->clicked.Fire();
        co_await application.frame.Seconds(ToSeeIt);
    }
    co_await application.frame.Seconds(ToSeeThePrize);
    for (const char* further : {"**/Continue", "**/TapCatcher"}) {
        if (auto* button = root.Find(further); button && button->IsActive()) button->Get<Engine::Button>()->clicked.Fire();
    }
}

std::shared_ptr<Dig> ShowDig(Engine::Application& application, const DigState& state, const std::string& look) {
    application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", look}});
    auto dig = std::make_shared<Dig>(application);
    auto& services = dig->stage.Services();
    services.Get<DiggingStageJsonLoader>().Use(dig->asset);
    auto& digging = services.Get<DiggingService>();
    services.Get<Services::LiveOps::LiveOpsService>()
        .BootAsync(services.Get<Services::Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&digging})
        .Take();
    digging.StartNow();
    auto& save = services.Get<Services::Saves::UserDataService>().Data();
    save.diggingTutorialData.isTutorialShown = state.stage > 1;
    auto& event = save.diggingEventData;
    auto& ground = services.Get<DiggingStageController>();
    event.currentStage = std::min(state.stage, ground.TotalStages());
    event.isCompleted = state.stage > ground.TotalStages();
    ground.EnsureStageGenerated();
    for (const int32_t cell : state.dug) DigCell(*event.currentStageState, cell);
    event.tokens = 7;

    const auto inLook = [look](const Velmora::Windows::WindowId& window) {
        return look == "new" ? WindowRegistrationId(window, "NewUi") : WindowRegistrationId(window);
    };
    dig->stage.Open(GameWindowsNames::Hood);
    dig->stage.Open(inLook(GameWindowsNames::DiggingScreen));
    if (!state.taps.empty()) dig->opening.Run(PlayAsync(application, state));
    if (state.window.id != GameWindowsNames::DiggingScreen.id) {
        dig->opening.Run(
            [&dig = *dig, &frame = application.frame, &state, window = inLook(state.window)]() -> Engine::Task<> {
                constexpr double Arrival = 1;
                co_await frame.Seconds(Arrival);
                dig.stage.Open(window, state.payload);
            });
    }
    return dig;
}

}

std::vector<Scene> DiggingScenes() {
    using enum Services::Rewards::RewardType;
    static const DigState States[] = {
        {"the first time", 1, {}},
        {"the first strokes", 1, {}, {4, 5}},
        {"third level", 3, {0, 5, 9, 14, 12, 21, 1}},
        {"last level", 8, {27, 28, 33}},
        {"all is found", 9, {}},
        {"a find and a mole", 4, {6}, {11, 12}},
        {"the end of a level", 6, {11, 12, 16, 17, 4, 9, 14, 0}, {1}},
        {"the end of the event", 8, {21, 22, 27, 28, 12, 18, 24, 1, 2, 3}, {5}},
        {"rules", 3, {0, 5}, {}, GameWindowsNames::DiggingInfoPopup},
        {"no shovels", 3, {0, 5}, {}, GameWindowsNames::DiggingTokenOfferPopup, DiggingTokenOfferPayload{}},
        {"prize",
         3,
         {0, 5},
         {},
         GameWindowsNames::DiggingStageRewardPopup,
         PurchaseSuccessRewardsPayload{.rewards = {{Hint, 1}, {Stars, 2}}, .waitForTapBeforeFly = true}},
    };
    std::vector<Scene> scenes;
    for (const std::string look : {"classic", "new"}) {
        for (const DigState& state : States) {
            scenes.push_back(
                {std::string("Digging/") + state.name + (look == "new" ? ", new look" : ""),
                 [&state, look](Engine::Application& application) { return ShowDig(application, state, look); }});
        }
    }
    return scenes;
}

}
