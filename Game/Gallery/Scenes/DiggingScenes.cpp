#include "Game/Gallery/Scenes/DiggingScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Gallery/LentBundle.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Saves/Records/UserData.h"
#include "Game/Services/Windows/Payloads.h"
#include "Game/Services/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Windows;
using namespace LiveOps::Digging;
using Velmora::Windows::AnyPayload;

namespace {

struct Dig {
    explicit Dig(Engine::Application& application)
        : bundle(application, "digging_beach", Velmora::FeatureAssets::AssetAddress("DiggingDynamicAsset", "Beach")),
          stage(application), opening(application.frame.Errors()) {
        Engine::OverwriteFromJson(Engine::DescribeRecord<DiggingDynamicAsset>(), &asset,
                                  Engine::WithoutComments(bundle.catalog));
    }
    const LentBundle bundle;
    DiggingDynamicAsset asset;
    WindowStage stage;
    Engine::TaskScope opening;
};

// Somebody who has come to this stage and has dug in these cells.
std::shared_ptr<Dig> ShowDig(Engine::Application& application, int32_t stageNumber, std::initializer_list<int32_t> cells,
                             const Velmora::Windows::WindowRegistrationId& window, const AnyPayload& payload) {
    application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
    auto dig = std::make_shared<Dig>(application);
    auto& services = dig->stage.Services();
    services.Get<DiggingStageJsonLoader>().Use(dig->asset);
    auto& digging = services.Get<DiggingService>();
    services.Get<Services::LiveOps::LiveOpsService>()
        .BootAsync(services.Get<Services::Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&digging})
        .Take();
    digging.StartNow();
    auto& save = services.Get<Services::Saves::UserDataService>().Data();
    save.diggingTutorialData.isTutorialShown = stageNumber > 1;
    auto& event = save.diggingEventData;
    auto& ground = services.Get<DiggingStageController>();
    event.currentStage = std::min(stageNumber, ground.TotalStages());
    event.isCompleted = stageNumber > ground.TotalStages();
    ground.EnsureStageGenerated();
    for (const int32_t cell : cells) DigCell(*event.currentStageState, cell);
    event.tokens = 7;
    dig->stage.Open(GameWindowsNames::Hood);
    dig->stage.Open(GameWindowsNames::DiggingScreen);
    if (window.Id() != GameWindowsNames::DiggingScreen.id) {
        dig->opening.Run([&dig = *dig, &frame = application.frame, window, payload]() -> Engine::Task<> {
            constexpr double Arrival = 1;
            co_await frame.Seconds(Arrival);
            dig.stage.Open(window, payload);
        });
    }
    return dig;
}

}

std::vector<Scene> DiggingScenes() {
    using enum Services::Rewards::RewardType;
    struct State {
        const char* name;
        int32_t stage;
        std::initializer_list<int32_t> cells;
        Velmora::Windows::WindowRegistrationId window;
        AnyPayload payload;
    };
    static const State States[] = {
        {"the first time", 1, {}, GameWindowsNames::DiggingScreen, {}},
        {"third level", 3, {0, 5, 9, 14, 12, 21, 1}, GameWindowsNames::DiggingScreen, {}},
        {"last level", 8, {27, 28, 33}, GameWindowsNames::DiggingScreen, {}},
        {"all is found", 9, {}, GameWindowsNames::DiggingScreen, {}},
        {"rules", 3, {0, 5}, GameWindowsNames::DiggingInfoPopup, {}},
        {"no shovels", 3, {0, 5}, GameWindowsNames::DiggingTokenOfferPopup, DiggingTokenOfferPayload{}},
        {"prize",
         3,
         {0, 5},
         GameWindowsNames::DiggingStageRewardPopup,
         PurchaseSuccessRewardsPayload{.rewards = {{Hint, 1}, {Stars, 2}}, .waitForTapBeforeFly = true}},
    };
    std::vector<Scene> scenes;
    for (const State& state : States) {
        scenes.push_back({std::string("Digging/") + state.name, [&state](Engine::Application& application) {
                              return ShowDig(application, state.stage, state.cells, state.window, state.payload);
                          }});
    }
    return scenes;
}

}
