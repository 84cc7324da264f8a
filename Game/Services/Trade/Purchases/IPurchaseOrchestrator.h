#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Purchases {

// Buys products from the platform's store or from an alternative provider. Features use PurchaseFlow, which also shows
// a spinner.
class IPurchaseOrchestrator {
public:
    virtual ~IPurchaseOrchestrator() = default;

    // Fired with the short product id and whether the product was bought. Also fired for orders that arrive late.
    Engine::Signal<const std::string&, bool> OnPurchaseCompleted;

    virtual void Initialize() = 0;
    // Removes the ads if the store reports that the player owns a product that removes them. The task ends at once, and
    // the check continues in the background.
    virtual Engine::Task<> SyncNoAdsState() = 0;
    // `forcedProviderId` selects the seller: "native" is the platform's store. If it is empty, the player may be asked
    // to choose.
    virtual Engine::Task<bool> PurchaseItem(std::string productId, std::string placement,
                                            std::string forcedProviderId = {}) = 0;
    virtual Engine::Task<> Restore() = 0;
};

inline constexpr const char* NativeProviderId = "native";

// For tests and the gallery.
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
