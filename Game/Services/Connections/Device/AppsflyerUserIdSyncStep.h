#pragma once

#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/User/UserService.h"
#include "Platform/Analytics/AppsflyerSdk.h"

namespace Game::Services::Device {

// Passes the player's user id to the attribution service. This step must run after the player's save has been loaded.
class AppsflyerUserIdSyncStep : public Velmora::Boot::IBootStep {
public:
    AppsflyerUserIdSyncStep(const Velmora::User::UserService& user, Velmora::Login::LoginStatusDispatcher& login,
                            Storage::DataServiceBase<Saves::UserData>& save, Platform::AppsflyerSdk& sdk,
                            Velmora::Logging::ILogger& logger);

    std::string_view StepName() const override { return "AppsflyerUserIdSyncStep"; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
    Engine::Task<Velmora::Boot::InitializeResult> InitializeAsync(Engine::CancellationToken token) override;

private:
    void SyncUserId();

    const Velmora::User::UserService& m_user;
    Storage::DataServiceBase<Saves::UserData>& m_save;
    Platform::AppsflyerSdk& m_sdk;
    Velmora::Logging::ILogger& m_logger;
    bool m_isUserDataReady = false;
    Engine::Subscription m_loggedIn;
};

}
