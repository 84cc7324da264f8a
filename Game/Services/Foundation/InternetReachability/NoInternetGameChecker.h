#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetGameChecker.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::InternetReachability {

class NoInternetGameChecker : public INoInternetGameChecker {
public:
    NoInternetGameChecker(const Configuration::ApplicationConfig& config, Saves::UserDataService& userData,
                          InternetReachabilityPollingService& internet)
        : m_config(config), m_userData(userData), m_internet(internet) {}

    // Call this after the save has been loaded.
    void Initialize() {
        ResetIf(m_internet.IsReachable());
        m_changes = m_internet.ReachabilityChanged.Subscribe([this](bool isReachable) { ResetIf(isReachable); });
    }
    bool CanPlayWithoutInternet() const override {
        return m_userData.Data<Saves::NoInternetData>().levelsWithoutInternet < m_config.offlineLevels;
    }

private:
    void ResetIf(bool isReachable) {
        if (!isReachable) return;
        m_userData.Data<Saves::NoInternetData>().levelsWithoutInternet = 0;
        m_userData.SavePlayerData();
    }

    const Configuration::ApplicationConfig& m_config;
    Saves::UserDataService& m_userData;
    InternetReachabilityPollingService& m_internet;
    Engine::Subscription m_changes;
};

}
