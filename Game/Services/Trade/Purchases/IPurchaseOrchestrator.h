#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Purchases {

// The one way to buy something, whoever sells it. Features go through the PurchaseFlow, which covers the wait.
class IPurchaseOrchestrator {
public:
    virtual ~IPurchaseOrchestrator() = default;

    // The product as configuration calls it, and whether it was bought. Products that arrive late are announced, too.
    Engine::Signal<const std::string&, bool> OnPurchaseCompleted;

    virtual void Initialize() = 0;
    // Asks the store whether the player owns the game without advertisements.
    virtual Engine::Task<> SyncNoAdsState() = 0;
    // With `forcedProviderId` ("native" is the store) the player is not asked who shall sell it.
    virtual Engine::Task<bool> PurchaseItem(std::string productId, std::string placement,
                                            std::string forcedProviderId = {}) = 0;
    virtual Engine::Task<> Restore() = 0;
};

inline constexpr const char* NativeProviderId = "native";

// A store in which nothing is sold, unless it is told otherwise. Screens that are opened by themselves have this one.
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
