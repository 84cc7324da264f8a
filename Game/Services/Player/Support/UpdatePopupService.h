#pragma once

#include <set>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Support/IUpdatePopupService.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Device/Device.h"
#include "Platform/Store/AppUpdateManager.h"

namespace Game::Services::Support {

class IUpdateChecker {
public:
    virtual ~IUpdateChecker() = default;
    virtual Engine::Task<bool> IsUpdateAvailable() = 0;
};

// Asks the platform's store for an update that can be installed while the player goes on playing. Returns false if
// there is none, or if the request fails.
class NativeUpdateChecker : public IUpdateChecker {
public:
    NativeUpdateChecker(Platform::AppUpdateManager& store, Velmora::Logging::ILogger& logger)
        : m_store(store), m_logger(logger) {}
    Engine::Task<bool> IsUpdateAvailable() override;

private:
    Platform::AppUpdateManager& m_store;
    Velmora::Logging::ILogger& m_logger;
};

// For platforms whose store cannot be asked for updates. It always returns true, so that only the version numbers
// decide.
class DummyUpdateChecker : public IUpdateChecker {
public:
    Engine::Task<bool> IsUpdateAvailable() override { co_return true; }
};

class UpdatePopupService : public IUpdatePopupService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<bool> CanShowHardUpdate(bool noContent) override;
    bool CanShowSoftUpdate() override;

private:
    // Whether the running game is older than `version`. False if one of the versions cannot be parsed.
    bool IsOlderThan(const std::string& version);

    const Configuration::UpdatePopupConfig& m_config = Get<Configuration::UpdatePopupConfig>();
    const Platform::Device& m_device = Get<Platform::Device>();
    const Saves::UserDataService& m_userData = Get<Saves::UserDataService>();
    const Engine::Clock& m_clock = Get<Engine::Frame>().Clock();
    std::set<std::string> m_unreadable;
};

// Tells the player about a newer version before the menu opens. If the update is required, the game does not continue
// to the menu.
class UpdateAppStep : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> RunAsync();

private:
    Engine::Task<> ShowUpdatePopup(bool isForced);
};

}
