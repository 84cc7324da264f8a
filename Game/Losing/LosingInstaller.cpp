#include "Game/Losing/LosingInstaller.h"

#include "Game/Losing/AreYouSurePopup.h"
#include "Game/Losing/LevelFailedPopup.h"
#include "Game/Losing/LevelRestartConfirmationPopup.h"
#include "Game/Losing/NeedMoreLivesPopup.h"
#include "Game/Losing/NoMovesPopup.h"
#include "Game/Losing/OutOfMovesPopup.h"
#include "Game/Losing/ReviveProgressLossBuilder.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Losing {

using namespace Services::LiveOps;
using Velmora::Windows::Looks;

void InstallLosing(Engine::Container& container) {
    // Default for a game without the win streak event. The event registers its own service later, which replaces this
    // one.
    Register<WinStreakServiceDisabled, IWinStreakService>(container);
    Register<ReviveProgressLossBuilder, Services::Revive::IReviveProgressLossBuilder>(container);
    Register<ReviveRewardedStateSetup>(container);
    Register<InterstitialShowHelper>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<OutOfMovesPresenter, OutOfMovesPopupView>()
        .As(GameWindowsNames::LoseWindow)
        .WithReference("Losing/OutOfMoves", Looks::Both);
    windows.RegisterPresenter<NoMovesPopupPresenter, NoMovesPopupView>()
        .As(GameWindowsNames::NoMovesPopupV2)
        .WithReference("Losing/NoMoves", Looks::Both);
    windows.RegisterPresenter<AreYouSurePopupGeneralPresenter, AreYouSureGeneralPopupView>()
        .As(GameWindowsNames::AreYouSureGeneralPopup)
        .WithReference("Losing/AreYouSure", Looks::Both);
    windows.RegisterPresenter<LevelFailedPopupPresenter, LevelFailedPopupView>()
        .As(GameWindowsNames::LevelFailedPopup)
        .WithReference("Losing/LevelFailed", Looks::Both);
    windows.RegisterPresenter<NeedMoreLivesPopupPresenter, NeedMoreLivesPopupView>()
        .As(GameWindowsNames::NeedMoreLivesPopup)
        .WithReference("Losing/NeedMoreLives", Looks::Both);
    windows.RegisterPresenter<LevelRestartConfirmationPopupPresenter, LevelRestartConfirmationPopupView>()
        .As(GameWindowsNames::LevelRestartConfirmationPopup)
        .WithReference("Losing/LevelRestartConfirmation", Looks::Both);
}

}
