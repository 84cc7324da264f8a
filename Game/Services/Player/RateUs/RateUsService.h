#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/RateUs/IRateUsAvailabilityProvider.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Store/ReviewManager.h"

namespace Game::Services::RateUs {

class RateUsAvailabilityProvider : public IRateUsAvailabilityProvider {
public:
    RateUsAvailabilityProvider(const Configuration::RateUsConfig& config, Saves::UserDataService& userData,
                               const InternetReachability::IInternetReachabilityProvider& internet)
        : m_config(config), m_userData(userData), m_internet(internet) {}

    bool FeatureEnabled() const { return m_config.enable; }
    // Call after a level has been won. Returns whether to ask for a rating now. Without internet, the player is asked
    // after a later level.
    bool IsCustomPopupAvailable() override;

private:
    const Configuration::RateUsConfig& m_config;
    Saves::UserDataService& m_userData;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
};

// The store's own window for rating the game.
class INativeRateUs {
public:
    virtual ~INativeRateUs() = default;
    virtual void RequestReview() = 0;
};

class AndroidRateUs : public INativeRateUs {
public:
    AndroidRateUs(Platform::ReviewManager& store, Velmora::Logging::ILogger& logger, const Engine::ErrorReporter& errors)
        : m_store(store), m_logger(logger), m_work(errors) {}
    void RequestReview() override { m_work.Run(RequestReviewAsync()); }

private:
    Engine::Task<> RequestReviewAsync();

    Platform::ReviewManager& m_store;
    Velmora::Logging::ILogger& m_logger;
    Engine::TaskScope m_work;
};

class DummyRateUs : public INativeRateUs {
public:
    explicit DummyRateUs(Velmora::Logging::ILogger& logger) : m_logger(logger) {}
    void RequestReview() override { m_logger.Debug("RequestReview"); }

private:
    Velmora::Logging::ILogger& m_logger;
};

class RateUsService {
public:
    RateUsService(Saves::UserDataService& userData, INativeRateUs& native) : m_userData(userData), m_native(native) {}

    void SetRateUsAvailabilty(bool canShow) {
        m_userData.Data<Saves::RateUsData>().canShowRateUs = canShow;
        m_userData.SavePlayerData();
    }
    // Call with true when the rating popup opens, and with false after the answer. If the game ends before the answer,
    // the player is asked again.
    void SetPending(bool isPending) {
        m_userData.Data<Saves::RateUsData>().pendingToShowRateUs = isPending;
        m_userData.SavePlayerData();
    }
    void ShowNativePopup() { m_native.RequestReview(); }

private:
    Saves::UserDataService& m_userData;
    INativeRateUs& m_native;
};

}
