#include "Game/LiveOps/PuzzleEvent/PuzzleEventInstaller.h"

#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkPopup.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventGalleryScreen.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventLocalNotifications.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventMiniGame.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventWelcomePopups.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventWidget.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::PuzzleEvent {

using Velmora::Windows::Looks;

void InstallPuzzleEvent(Engine::Container& container) {
    RegisterEvent<PuzzleEventSystem, Services::LiveOps::IPuzzleEventFeatureService>(container);
    RegisterWidget<PuzzleEventWidget>(container);
    Register<PuzzleEventLocalNotifications, Services::Notifications::INotificationsDataProvider>(container);
    Register<PuzzleEventLauncher, Session::IMiniGameLauncher>(container);
    Register<Services::Economy::PuzzlesRewardsApplier, Services::RewardsBuffer::RewardsApplier>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<PuzzleEventWelcomePopupUnderLevelPresenter, PuzzleEventWelcomePopupView>()
        .As(GameWindowsNames::PuzzleEventWelcomeUnderLevelPopupView)
        .WithReference("LiveOps/PuzzleEvent/UnderLevel", Looks::Both);
    windows.RegisterPresenter<PuzzleEventWelcomePopupGiftPresenter, PuzzleEventWelcomePopupView>()
        .As(GameWindowsNames::PuzzleEventWelcomePopupRewardView)
        .WithReference("LiveOps/PuzzleEvent/Gift", Looks::Both);
    windows.RegisterPresenter<PuzzleEventBackgroundPresenter, PuzzleEventBackgroundView>()
        .As(GameWindowsNames::PuzzleEventBackground)
        .WithReference("LiveOps/PuzzleEvent/Background", Looks::Both);
    windows.RegisterPresenter<PuzzleEventGalleryScreenPresenter, PuzzleEventGalleryScreenView>()
        .As(GameWindowsNames::PuzzleEventGalleryScreenView)
        .WithReference("LiveOps/PuzzleEvent/Gallery", Looks::Both);
    windows.RegisterPresenter<PuzzleEventArtworkPopupPresenter, PuzzleEventArtworkPopupView>()
        .As(GameWindowsNames::PuzzleEventArtworkPopupView)
        .WithReference("LiveOps/PuzzleEvent/Artwork", Looks::Both);
    windows.RegisterPresenter<PuzzleEventTutorialPopupPresenter, PuzzleEventTutorialPopupView>()
        .As(GameWindowsNames::PuzzleEventTutorialPopupView)
        .WithReference("LiveOps/PuzzleEvent/Tutorial", Looks::Both);
    windows
        .RegisterPresenter<PuzzleEventPurchaseSuccessRewardsPresenter,
                           RewardFlights::Bought::PurchaseSuccessRewardsWindowView>()
        .As(GameWindowsNames::PuzzleEventRewardScreen)
        .WithReference("LiveOps/PuzzleEvent/Reward", Looks::Both);
}

}
