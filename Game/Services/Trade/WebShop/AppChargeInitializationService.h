#pragma once

#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseFlow.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/User/UserService.h"

namespace Game::Services::WebShop {

// Opens the web shop for the player who is signed in, and tries some times if it does not open at once.
class AppChargeInitializationService : public IAppChargeInitializationService, Engine::ServiceUser {
public:
    explicit AppChargeInitializationService(Engine::Container& services)
        : ServiceUser(services), m_running(Get<Engine::Frame>().Errors()) {}

    bool IsInitialized() const override { return m_featureSwitch.IsEnabled() && IsShopOpen(); }
    // Does nothing while it is at it, or if nobody is signed in.
    void StartInitialization() override;

private:
    bool IsShopOpen() const;
    std::string GetUserId() const;
    Engine::Task<> InitializeWithRetryAsync();
    Engine::Task<> TryInitializeOnceAsync(int32_t attempt);

    AppChargeFeatureSwitch& m_featureSwitch = Get();
    Velmora::AdditionalPayment::IAdditionalPaymentService& m_payments = Get();
    const AppChargePolicyProvider& m_policy = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::TaskScope m_running;
};

// Gets the web shop going: once at the end of the start, and again whenever somebody has signed in.
class AppChargeStartup : Engine::ServiceUser {
public:
    explicit AppChargeStartup(Engine::Container& services)
        : ServiceUser(services), m_running(Get<Engine::Frame>().Errors()) {}

    void Start();

private:
    void OnInitialized();
    void OnLoggedIn();

    // Its work may wait for these when the game ends, so they have to outlast it.
    IAppChargeInitializationService& m_initialization = Get();
    AppChargeAvailabilityService& m_availability = Get();
    IAppChargeCatalog& m_catalog = Get();
    Engine::Subscription m_initialized;
    Engine::Subscription m_loggedIn;
    Engine::TaskScope m_running;
};

}
