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
    types.Add<GameWindowView>("GameWindowView");
    types.Add<GameplayAreaLayoutView>("GameplayAreaLayoutView");
    types.Add<BoosterButtonView>("BoosterButtonView");
    types.Add<GameplayHeaderView>("GameplayHeaderView", tweens);
    types.Add<GameplayDescriptionPanelView>("GameplayDescriptionPanelView", tweens);
    types.Add<BoosterControlsView>("BoosterControlsView", tweens);
    types.Add<InGameStreakView>("InGameStreakView", tweens);
    types.Add<InGameStreakStepView>("InGameStreakStepView", tweens);
    types.Add<TextColorAnimator>("TextColorAnimator", tweens);
    types.Add<SafeAnimation>("SafeAnimation", tweens);
    types.Add<CompleteStageAnimation>("CompleteStageAnimation", tweens);
}

}
