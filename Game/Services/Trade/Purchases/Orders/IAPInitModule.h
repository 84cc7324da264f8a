#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/EventBinder.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Store/StoreController.h"

namespace Game::Services::Purchases::inline Orders {

// Keeps the connection to the platform's store.
class IAPInitModule : Engine::ServiceUser {
public:
    static constexpr const char* LogKey = "IapPurchaseService";

    explicit IAPInitModule(Engine::Container& services);

    // Ends after the first attempt to connect.
    Engine::Task<> Initialize(std::vector<Platform::StoreProductDefinition> products);
    void RefetchPurchases() { m_store.FetchPurchases(); }

    // Fired when the store has loaded the products.
    Engine::Signal<> Initialized;
    Engine::Signal<> InitializeFailed;

private:
    static constexpr int MaxConfirmRetryAttempts = 5;
    static constexpr double ConfirmRetryDelaySeconds = 3;

    void OnProductsFetched();
    void OnDisconnected(const std::string& description);
    void OnConfirmed(const Platform::StoreOrder& order);
    Engine::Task<> ConnectAsync();
    void FetchProducts(std::vector<Platform::StoreProductDefinition> products);
    Engine::Task<> RetryConfirmPurchase(Platform::StoreOrder failed);

    template <class Work>
    void Retry(Work work);
    auto WaitForInternet() {
        return m_frame.Until([this] { return m_internet.IsReachable(); });
    }

    Platform::StoreController& m_store = Get();
    const InternetReachability::IInternetReachabilityProvider& m_internet = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();
    std::vector<Platform::StoreProductDefinition> m_products;
    std::map<std::string, int> m_confirmRetries;  // by transaction id
    int m_failuresInRow = 0;
    Engine::EventBinder m_events;
    Engine::TaskScope m_work{m_frame.Errors()};
};

}
