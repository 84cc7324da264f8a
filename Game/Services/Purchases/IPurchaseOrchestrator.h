#pragma once

#include <cstdint>
#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Purchases {

enum class RestoreResult : int32_t {
    RestoreSuccessAlreadyRestored,
    RestoreSuccess,
    RestoreFailedServerTimeout,
    RestoreFailedUnknown
};

// The one way to buy something.
class IPurchaseOrchestrator {
public:
    virtual ~IPurchaseOrchestrator() = default;

    // The product as configuration calls it, and whether it was bought. Products that arrive late are announced, too.
    Engine::Signal<const std::string&, bool> OnPurchaseCompleted;

    virtual void Initialize() = 0;
    // Asks the store whether the player owns the game without advertisements.
    virtual Engine::Task<> SyncNoAdsState() = 0;
    // `productId` is the one of the store. With `forcedProviderId` ("native" is the store) the player is not asked who shall
    // sell it.
    virtual Engine::Task<bool> PurchaseItem(std::string productId, std::string placement,
                                            std::string forcedProviderId = {}) = 0;
    virtual Engine::Task<> Restore() = 0;
};

// A store in which nothing is sold, unless it is told otherwise. The game has this one until it knows a real one; tests keep it.
class ClosedStore : public IPurchaseOrchestrator {
public:
    bool isOpen = false;
    std::string lastProduct;

    void Initialize() override {}
    Engine::Task<> SyncNoAdsState() override { co_return; }
    Engine::Task<bool> PurchaseItem(std::string productId, std::string, std::string) override {
        lastProduct = productId;
        OnPurchaseCompleted.Fire(productId.substr(productId.rfind('.') + 1), isOpen);
        co_return isOpen;
    }
    Engine::Task<> Restore() override { co_return; }
};

}
