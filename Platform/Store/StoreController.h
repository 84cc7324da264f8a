#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"

namespace Platform {

enum class StoreProductType : int32_t { Consumable, NonConsumable, Subscription };

struct StoreProductDefinition {
    std::string id;
    StoreProductType type = StoreProductType::Consumable;
};

// A product as the store offers it to this player.
struct StoreProductDetails {
    StoreProductDefinition definition;
    std::string localizedPriceString;  // "1,99 €"; empty until the store knows it
    std::string localizedPrice;        // "1.99"
    std::string isoCurrencyCode;
    bool availableToPurchase = true;
};

enum class StoreOrderState : int32_t { Pending, Confirmed, Failed };
ENUM_NAMES(StoreOrderState, Pending, Confirmed, Failed)

// A purchase of the player. It is pending until the game confirms that the products were delivered. Until then, the
// store lists the order again after each start of the game.
struct StoreOrder {
    std::string transactionId;
    std::string receipt;
    std::vector<std::string> products;
    StoreOrderState state = StoreOrderState::Pending;
    // The reason, such as "UserCancelled", and its details are only set for a failed order.
    std::string failureReason;
    std::string details;
    RECORD(StoreOrder);
};

// The store of the platform. Most functions only start a request. The result is reported by a signal on the main
// thread.
class StoreController {
public:
    virtual ~StoreController() = default;

    Engine::Signal<> ProductsFetched;
    Engine::Signal<const std::string&, const std::vector<StoreProductDefinition>&> ProductsFetchFailed;
    Engine::Signal<const std::string&> Disconnected;
    Engine::Signal<const StoreOrder&> PurchasePending;
    // Also fired if the confirmation has failed; see the order's state.
    Engine::Signal<const StoreOrder&> PurchaseConfirmed;
    Engine::Signal<const StoreOrder&> PurchaseFailed;
    Engine::Signal<> PurchasesFetched;
    Engine::Signal<const std::string&> PurchasesFetchFailed;

    // Returns whether the connection has succeeded.
    virtual Engine::Task<bool> Connect() = 0;
    virtual void FetchProducts(std::vector<StoreProductDefinition> products) = 0;
    virtual void FetchPurchases() = 0;
    virtual void Purchase(const std::string& productId) = 0;
    virtual void ConfirmPurchase(const StoreOrder& order) = 0;
    virtual void RestoreTransactions(std::function<void(bool isSuccess, const std::string& message)> callback) = 0;

    // The results of FetchProducts and FetchPurchases.
    virtual const std::vector<StoreProductDetails>& GetProducts() const = 0;
    virtual const std::vector<StoreOrder>& GetPurchases() const = 0;
    // True while the store's own window is open. This time does not count towards the time-out of a purchase. Always
    // false on phones, because they pause the game behind that window.
    virtual bool IsAskingPlayer() const { return false; }
};

}
