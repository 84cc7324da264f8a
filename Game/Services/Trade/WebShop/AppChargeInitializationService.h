#pragma once

#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseFlow.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/User/UserService.h"

namespace Game::Services::WebShop {

class AppChargeInitializationService : public IAppChargeInitializationService, Engine::ServiceUser {
public:
    explicit AppChargeInitializationService(Engine::Container& services)
        : ServiceUser(services), m_running(Get<Engine::Frame>().Errors()) {}

    bool IsInitialized() const override { return m_featureSwitch.IsEnabled() && IsShopOpen(); }
    void StartInitialization() override;

private:
    static constexpr const char* LogKey = "AC | AppChargeInitialization";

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

class AppChargeStartup : Engine::ServiceUser {
public:
    explicit AppChargeStartup(Engine::Container& services)
        : ServiceUser(services), m_running(Get<Engine::Frame>().Errors()) {}

    void Start();

private:
    void OnInitialized();
    void OnLoggedIn();

    // The tasks in `m_running` use these services. The services are members, so that the container creates them before
    // this object and destroys them after it.
    IAppChargeInitializationService& m_initialization = Get();
    AppChargeAvailabilityService& m_availability = Get();
    IAppChargeCatalog& m_catalog = Get();
    Engine::Subscription m_initialized;
    Engine::Subscription m_loggedIn;
    Engine::TaskScope m_running;
};

}
