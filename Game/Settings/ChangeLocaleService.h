#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Settings {

class ChangeLocaleService : public Services::Localization::IChangeLocaleService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken token = {}) override;
    Engine::Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken token = {}) override;

private:
    Engine::Task<bool> TryLoadAsync(std::string localeCode, Services::Windows::LoaderWithSpinnerPayload payload,
                                    Engine::CancellationToken token);
    Engine::Task<bool> AskForRetryAsync(Engine::CancellationToken token);

    Services::Localization::LocalizationManager& m_localization = Get();
    Services::Levels::LevelProvider& m_levels = Get();
    Services::Levels::Progress::LevelRestoreService& m_levelInPlay = Get();
    Services::Saves::UserDataService& m_user = Get();
    Services::InternetReachability::IInternetReachabilityProvider& m_internet = Get();
    Services::InternetReachability::INoInternetPopupService& m_noInternetPopup = Get();
    Services::Popups::LoaderWithSpinnerPopupService& m_loader = Get();
    Services::Analytics::LoadingScreenAnalytics& m_analytics = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
};

// For example "Getting the letters of your language 45%".
std::string FontDownloadText(const std::string& text, float progress);

}
