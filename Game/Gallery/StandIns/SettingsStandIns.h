#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Localization/IChangeLocaleService.h"
#include "Game/Services/Localization/LocalizationManager.h"

namespace Game::Gallery::inline StandIns {

// Changes the language of what is seen. There are no levels here that would have to follow.
struct ChangeLocaleStandIn : Services::Localization::IChangeLocaleService, Engine::ServiceUser {
    using ServiceUser::ServiceUser;

    Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken) override {
        using namespace Services::Localization;
        Get<LocalizationManager>().ChangeLocale(localeCode, SaveToPrefs::Yes);
        co_return true;
    }
    Engine::Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken) override { co_return true; }
};

inline void InstallSettingsStandIns(Engine::Container& container) {
    Register<ChangeLocaleStandIn, Services::Localization::IChangeLocaleService>(container);
}

}
