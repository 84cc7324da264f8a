#include "Game/Services/Trade/WebShop/AppChargeInitializationService.h"

#include "Game/Services/Trade/WebShop/AppChargeSdkEnvironmentApplier.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeReconcileScheduler.h"

namespace Game::Services::WebShop {

using Engine::Task;
using Velmora::AdditionalPayment::AdditionalPaymentInitializationState;

bool AppChargeInitializationService::IsShopOpen() const {
    return m_payments.PaymentInitializationState() == AdditionalPaymentInitializationState::Initialized;
}

void AppChargeInitializationService::StartInitialization() {
    if (!m_featureSwitch.IsEnabled() || IsShopOpen() || !m_running.IsIdle()) return;
    if (GetUserId().empty()) {
        m_logger.Information("IAP | {0} | Initialization deferred until login", LogKey);
        return;
    }
    m_logger.Information("IAP | {0} | Initialization requested", LogKey);
    m_running.Run(InitializeWithRetryAsync());
}

std::string AppChargeInitializationService::GetUserId() const {
    const auto& user = Get<Velmora::User::UserService>();
    return user.Account() && user.IsAuthorized() ? std::to_string(user.Account()->userId) : std::string();
}

Task<> AppChargeInitializationService::InitializeWithRetryAsync() {
    auto& frame = Get<Engine::Frame>();
    for (int32_t attempt = 1; attempt <= m_policy.Current().initializationAttempts; ++attempt) {
        co_await TryInitializeOnceAsync(attempt);
        if (IsShopOpen()) {
            m_logger.Information("IAP | {0} | Initialized on attempt {1}/{2}", LogKey, attempt,
                                 m_policy.Current().initializationAttempts);
            Initialized.Fire();
            co_return;
        }
        if (attempt == m_policy.Current().initializationAttempts) break;
        co_await frame.Seconds(static_cast<double>(m_policy.Current().initializationRetryDelaySeconds) * attempt);
        co_await frame.Until([this] { return Get<InternetReachability::IInternetReachabilityProvider>().IsReachable(); });
    }
    m_logger.Warning("IAP | {0} | Giving up after {1} attempts, AppCharge stays unavailable until next launch", LogKey,
                     m_policy.Current().initializationAttempts);
}

Task<> AppChargeInitializationService::TryInitializeOnceAsync(int32_t attempt) {
    const std::string userId = GetUserId();
    if (userId.empty()) {
        m_logger.Information("IAP | {0} | Attempt {1}/{2} - user is not authorized yet, will retry", LogKey, attempt,
                             m_policy.Current().initializationAttempts);
        co_return;
    }
    try {
        co_await m_payments.InitializeAsync({userId});
    } catch (const std::exception& error) {
        m_logger.Error(error, "IAP | {0} | InitializeAsync failed on attempt {1}", LogKey, attempt);
    }
    if (!IsShopOpen()) {
        m_logger.Warning("IAP | {0} | Attempt {1}/{2} failed, state: {3}", LogKey, attempt,
                         m_policy.Current().initializationAttempts, Engine::NameOf(m_payments.PaymentInitializationState()));
    }
}

void AppChargeStartup::Start() {
    Get<AppChargeFeatureSwitch>().RequestLatch();
    Get<AppChargeSdkEnvironmentApplier>().Apply();
    Get<AppChargeReconcileScheduler>().StartTracking();
    m_loggedIn = Get<Velmora::Login::LoginStatusDispatcher>().LoggedIn.Subscribe([this](const auto&) { OnLoggedIn(); });
    m_initialized = m_initialization.Initialized.Subscribe([this] { OnInitialized(); });
    m_initialization.StartInitialization();
    if (m_initialization.IsInitialized()) OnInitialized();
    // The web shop is open only in some countries. Finding out the player's country takes time, so it begins here.
    m_running.Run([this]() -> Task<> { co_await m_availability.IsAvailableAsync(); });
}

void AppChargeStartup::OnInitialized() {
    if (!m_initialized.IsActive()) return;
    m_initialized.End();
    Get<AppChargeReconcileScheduler>().ReconcileOnStartup();
    m_running.Run(m_catalog.RefreshOffersAsync());
}

void AppChargeStartup::OnLoggedIn() {
    if (!m_initialization.IsInitialized() && Get<Velmora::User::UserService>().IsAuthorized()) {
        Get<Velmora::Logging::IGlobalLogger>().Information("IAP | {0} | Login landed, requesting initialization",
                                                           "AC | AppChargeStartup");
        m_initialization.StartInitialization();
    }
}

}
