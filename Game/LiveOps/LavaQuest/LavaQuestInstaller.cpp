#include "Game/LiveOps/LavaQuest/LavaQuestInstaller.h"

#include "Game/LiveOps/LavaQuest/LavaQuestAnnouncement.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/LiveOps/LavaQuest/LavaQuestWidget.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestPopups.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestRewardScreen.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestWindow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::LavaQuest {

using Velmora::Windows::Looks;

void InstallLavaQuest(Engine::Container& container) {
    Register<LavaQuestEventVisualDataProvider>(container);
    RegisterEvent<LavaQuestService, Services::LiveOps::ILavaQuestFacade, ILavaQuestAnalyticsState,
                  Session::IRewardsCollectHandler>(container);
    RegisterWidget<LavaQuestWidget>(container);
    Register<LavaQuestAnnouncementPopupController>(container);
    Register<LavaQuestAnnouncementService, Services::LiveOps::ILavaQuestAnnouncementService>(container);
    Register<LavaQuestLauncher, Session::IMiniGameLauncher, Session::IMiniGameResumeSource>(container);
    Register<LavaQuestTutorialNotifier>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<LavaQuestWindowPresenter, LavaQuestWindowView>()
        .As(GameWindowsNames::LavaQuestWindow)
        .WithReference("LiveOps/LavaQuest/Window", Looks::Both);
    windows.RegisterPresenter<LavaQuestStartPopupPresenter, LavaQuestStartPopupView>()
        .As(GameWindowsNames::LavaQuestStartPopup)
        .WithReference("LiveOps/LavaQuest/Start", Looks::Both);
    windows.RegisterPresenter<LavaQuestCooldownPopupPresenter, LavaQuestCooldownPopupView>()
        .As(GameWindowsNames::LavaQuestCooldownPopup)
        .WithReference("LiveOps/LavaQuest/Cooldown", Looks::Both);
    windows.RegisterPresenter<LavaQuestTutorialPopupPresenter, LavaQuestTutorialPopupView>()
        .As(GameWindowsNames::LavaQuestTutorialPopup)
        .WithReference("LiveOps/LavaQuest/Rules", Looks::Both);
    windows.RegisterPresenter<LavaQuestRewardScreenPresenter, LavaQuestRewardScreenView>()
        .As(GameWindowsNames::LavaQuestRewardScreen)
        .WithReference("LiveOps/LavaQuest/Reward", Looks::Both);
}

}
