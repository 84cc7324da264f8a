#include "Game/Gallery/Scenes/WinStreakScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

using namespace Services::Windows;
using Velmora::Windows::AnyPayload;
using Velmora::Windows::WindowRegistrationId;

struct StreakState {
    const char* name;
    int32_t chest;
    int32_t keys;
    WindowRegistrationId window;
    AnyPayload payload = {};
    const char* tapped = nullptr;  // the last child of this object is pressed after the window has opened
    std::chrono::minutes timeLeft = std::chrono::minutes(1950);
    int32_t streaksOfGoodMoves = 0;
};

static std::shared_ptr<void> ShowStreak(Engine::Application& application, const StreakState& state) {
    using namespace std::chrono;
    using Services::LiveOps::LiveOpsService;
    auto stage = MakeStage(application);
    auto& services = stage->Services();
    const auto& configuration = services.Get<Services::Configuration::GameplayRemoteConfigs>();
    const auto now = application.frame.Clock().UtcNow();
    auto& save = services.Get<Services::Saves::UserDataService>().Data().winStreakData;
    save.hasPlayerStartedEvent = save.eventEndTimeStoredAsUtc = true;
    save.shouldShowWinStreakInfoPopup = false;  // that popup would cover the window of this scene
    save.eventStartTime = now - hours(40);
    save.eventEndTime = now + state.timeLeft;
    save.winStreakMilestones = LiveOps::WinStreak::MakeStages(configuration.winStreakConfig);
    save.currentStreakMilestoneInfo = {state.chest, state.keys, 0};
    save.lastClaimedMilestoneIndex = std::min(state.chest, 3) - 1;
    save.lastShownStageProgress = 2;
    services.Get<Services::Levels::Progress::LevelSaveProgressService>().Count(
        &Services::Levels::Progress::LevelProgressData::streakStageCompleted, state.streaksOfGoodMoves);
    services.Get<LiveOpsService>()
        .BootAsync(configuration.liveOpsConfig, {&services.Get<LiveOps::WinStreak::WinStreakService>()})
        .Take();
    stage->Open(GameWindowsNames::Hood);
    stage->Open(state.window, state.payload);
    return stage;
}

std::vector<Scene> WinStreakScenes() {
    const std::vector<StreakState> states{
        {"one key is missing", 3, 3, GameWindowsNames::WinStreakMainScreen},
        {"what is in the last chest", 3, 3, GameWindowsNames::WinStreakMainScreen, {}, "Layers/**/Row"},
        {"a chest can be opened", 4, 0, GameWindowsNames::WinStreakMainScreen},
        {"time is up", 3, 3, GameWindowsNames::WinStreakMainScreen, {}, nullptr, {}},
        {"after a won level", 3, 2, GameWindowsNames::WinStreakWinPopup},
        {"after a won level with good moves",
         3,
         2,
         GameWindowsNames::WinStreakWinPopup,
         {},
         nullptr,
         std::chrono::hours(5),
         2},
        {"after a won level, time is up", 3, 1, GameWindowsNames::WinStreakWinPopup, {}, nullptr, {}},
        {"would be lost", 3, 3, GameWindowsNames::WinStreakAreYouSurePopup,
         WinStreakAreYouSurePayload{WinStreakAreYouSureCallingSource::OutOfMoves}},
        {"would be lost by a new start", 3, 3, GameWindowsNames::LevelRestartConfirmationPopup, {}}};
    std::vector<Scene> scenes;
    for (const StreakState& state : states) {
        scenes.push_back({std::string("Win streak/") + state.name, [state](Engine::Application& application) {
                              auto stage = ShowStreak(application, state);
                              if (state.tapped) {
                                  const auto& row = *application.world.Root().Find(state.tapped);
                                  row.Children().back()->Get<Engine::Button>()->clicked.Fire();
                              }
                              return stage;
                          }});
    }
    return scenes;
}

}
