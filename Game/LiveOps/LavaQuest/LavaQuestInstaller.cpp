#include "Game/LiveOps/LavaQuest/LavaQuestInstaller.h"

#include "Game/LiveOps/LavaQuest/LavaQuestAnnouncement.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/LiveOps/LavaQuest/LavaQuestWidget.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestPopups.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestRewardScreen.h"
#include "Game/LiveOps/LavaQuest/Windows/LavaQuestWindow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::LiveOps::LavaQuest {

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
    const auto add = [&]<class TPresenter, class TView>(const Velmora::Windows::WindowId& id, const char* address) {
        windows.RegisterPresenter<TPresenter, TView>().As(id).WithReference(address, Velmora::Windows::Looks::Both);
    };
    add.operator()<LavaQuestWindowPresenter, LavaQuestWindowView>(GameWindowsNames::LavaQuestWindow,
                                                                  "LiveOps/LavaQuest/Window");
    add.operator()<LavaQuestStartPopupPresenter, LavaQuestStartPopupView>(GameWindowsNames::LavaQuestStartPopup,
                                                                          "LiveOps/LavaQuest/Start");
    add.operator()<LavaQuestCooldownPopupPresenter, LavaQuestCooldownPopupView>(GameWindowsNames::LavaQuestCooldownPopup,
                                                                                "LiveOps/LavaQuest/Cooldown");
    add.operator()<LavaQuestTutorialPopupPresenter, LavaQuestTutorialPopupView>(GameWindowsNames::LavaQuestTutorialPopup,
                                                                                "LiveOps/LavaQuest/Rules");
    add.operator()<LavaQuestRewardScreenPresenter, LavaQuestRewardScreenView>(GameWindowsNames::LavaQuestRewardScreen,
                                                                              "LiveOps/LavaQuest/Reward");
}

}
