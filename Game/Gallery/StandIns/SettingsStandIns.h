#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Player/Login/ISocialSignIn.h"

namespace Game::Gallery::inline StandIns {

struct ChangeLocaleStandIn : Services::Localization::IChangeLocaleService, Engine::ServiceUser {
    using ServiceUser::ServiceUser;

    Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken) override {
        using namespace Services::Localization;
        Get<LocalizationManager>().ChangeLocale(localeCode, SaveToPrefs::Yes);
        co_return true;
    }
    Engine::Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken) override { co_return true; }
};

struct SocialSignInStandIn : Services::Login::ISocialSignIn {
    std::vector<Services::Login::AuthAdapterId> GetSignInMethods() const override {
        return {Velmora::Login::GoogleAdapterId};
    }
    std::optional<Services::Login::AuthAdapterId> SignedInWith() const override { return m_signedInWith; }
    Engine::Task<> SignInWithSocialAsync(Services::Login::AuthAdapterId way, Engine::CancellationToken) override {
        m_signedInWith = way;
        co_return;
    }

private:
    std::optional<Services::Login::AuthAdapterId> m_signedInWith;
};

inline void InstallSettingsStandIns(Engine::Container& container) {
    Register<SocialSignInStandIn, Services::Login::ISocialSignIn>(container);
    Register<ChangeLocaleStandIn, Services::Localization::IChangeLocaleService>(container);
}

}
