#include "Game/Level/LevelInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/Level/AdBreakPopup.h"
#include "Game/Level/GameplayWindowPresenter.h"
#include "Game/Level/PausePopup.h"
#include "Game/Level/Screen/GameWindowView.h"
#include "Game/Level/TutorialPopups.h"
#include "Game/Level/WildJokerSelectionPopup.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Level {

using Velmora::Windows::Looks;

void InstallLevel(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<GameplayWindowPresenter, GameWindowView>()
        .As(WindowsNames::GameplayWindow)
        .WithReference("Level/GameWindow", Looks::Both);
    windows.RegisterPresenter<PausePopupPresenter, PausePopupView>()
        .As(WindowsNames::PauseWindow)
        .WithReference("Level/Pause", Looks::Both);
    windows.RegisterPresenter<WildJokerSelectionPopupPresenter, WildJokerSelectionPopupView>()
        .As(GameWindowsNames::WildJokerSelectionPopup)
        .WithReference("Level/WildJokerSelection", Looks::Both);
    windows.RegisterPresenter<AdsBreakPresenter, AdBreakView>().As(GameWindowsNames::AdBreak).WithReference("Level/AdBreak");
    RegisterTutorials(windows);
}

void AddLevelTypes(Engine::Application& application) {
    auto& types = application.types;
    auto& tweens = application.tweens;
    const auto add = [&]<class T>(std::string name) {
        types.Add<T>(std::move(name), [&tweens] { return std::make_unique<T>(tweens); });
    };
    types.Add<GameWindowView>("GameWindowView");
    types.Add<GameplayAreaLayoutView>("GameplayAreaLayoutView");
    types.Add<BoosterButtonView>("BoosterButtonView");
    add.operator()<GameplayHeaderView>("GameplayHeaderView");
    add.operator()<GameplayDescriptionPanelView>("GameplayDescriptionPanelView");
    add.operator()<BoosterControlsView>("BoosterControlsView");
    add.operator()<InGameStreakView>("InGameStreakView");
    add.operator()<InGameStreakStepView>("InGameStreakStepView");
    add.operator()<TextColorAnimator>("TextColorAnimator");
    add.operator()<SafeAnimation>("SafeAnimation");
    add.operator()<CompleteStageAnimation>("CompleteStageAnimation");
}

}
