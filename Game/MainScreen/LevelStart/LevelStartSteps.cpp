#include "Game/MainScreen/LevelStart/LevelStartSteps.h"

#include "Game/MainScreen/FlowSteps.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Game::MainScreen {

using Velmora::Windows::StateWindows;

bool StarterBoosterSelectionLauncher::TryShow(StarterBoosterSelectionPopupSource source) {
    auto& save = Get<Services::Saves::UserDataService>();
    const int32_t level = save.Data<Services::Saves::UserProgressData>().currentLevel;
    if (!Get<Services::Boosters::StarterBoosterService>().IsAnyBoosterAvailable(level + 1)) return false;
    if (!Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(GameWindowsNames::StarterBoosterSelectionPopup)) {
        return false;
    }
    save.Data<Services::Saves::PendingStarterBoosterSelectionData>() = {};
    save.SavePlayerData();
    Get<StateWindows>().ShowInBackground(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::StarterBoosterSelectionPopup),
        StarterBoosterSelectionPopupPayload{
            .source = source, .difficulty = Get<Services::Levels::ILevelProvider>().GetLevelDifficulty(level)});
    return true;
}

void MainInterstitialLauncher::Show() {
    m_showing.Run(Get<Services::Ads::IAdsFlowService>().RequestInterstitialShowAsync("main"));
}

namespace {

class Step : public ILevelStartStep, protected Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
};

class LevelAvailabilityStep : public Step {
    using Step::Step;
    Task<LaunchDecision> RunAsync(LevelStartContext& context) override {
        context.check = co_await Get<Session::LevelStartService>().CanStartLevelOrGetLifeAsync("main");
        co_return context.check.IsSuccess() ? LaunchDecision::Continue : LaunchDecision::Abort;
    }
};

class WinStreakLeaveStep : public Step {
    using Step::Step;
    Task<LaunchDecision> RunAsync(LevelStartContext& context) override {
        if (!context.check.isContinueGame) {
            (void)Get<FlowSteps>().RunToEndAsync(
                "Win streak", [&event = Get<Services::LiveOps::IWinStreakService>()] { return event.TryLeaveEvent(); });
        }
        co_return LaunchDecision::Continue;
    }
};

class StarterBoosterStep : public Step {
    using Step::Step;
    Task<LaunchDecision> RunAsync(LevelStartContext& context) override {
        const bool isShown = !context.check.isContinueGame &&
                             Get<StarterBoosterSelectionLauncher>().TryShow(StarterBoosterSelectionPopupSource::MainMenu);
        co_return isShown ? LaunchDecision::Abort : LaunchDecision::Continue;
    }
};

class InterstitialStep : public Step {
    using Step::Step;
    Task<LaunchDecision> RunAsync(LevelStartContext&) override {
        Get<MainInterstitialLauncher>().Show();
        co_return LaunchDecision::Continue;
    }
};

}

void InstallLevelStart(Engine::Container& container) {
    Register<StarterBoosterSelectionLauncher>(container);
    Register<MainInterstitialLauncher>(container);
    Register<LevelAvailabilityStep, ILevelStartStep>(container);
    Register<WinStreakLeaveStep, ILevelStartStep>(container);
    Register<StarterBoosterStep, ILevelStartStep>(container);
    Register<InterstitialStep, ILevelStartStep>(container);
}

}
