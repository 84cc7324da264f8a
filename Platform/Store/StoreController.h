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

// What the player has bought. It is pending, and comes again at every start, until the game confirms that it was delivered.
struct StoreOrder {
    std::string transactionId;
    std::string receipt;
    std::vector<std::string> products;
    StoreOrderState state = StoreOrderState::Pending;
    // Of one that has failed: "UserCancelled".
    std::string failureReason;
    std::string details;
    RECORD(StoreOrder);
};

// The store of the platform. Everything is asked for, and answered by a signal, on the main thread.
class StoreController {
public:
    virtual ~StoreController() = default;

    Engine::Signal<> ProductsFetched;
    Engine::Signal<const std::string&, const std::vector<StoreProductDefinition>&> ProductsFetchFailed;
    Engine::Signal<const std::string&> Disconnected;
    Engine::Signal<const StoreOrder&> PurchasePending;
    // Also if that has failed: see its state.
    Engine::Signal<const StoreOrder&> PurchaseConfirmed;
    Engine::Signal<const StoreOrder&> PurchaseFailed;
    Engine::Signal<> PurchasesFetched;
    Engine::Signal<const std::string&> PurchasesFetchFailed;

    // Whether that worked.
    virtual Engine::Task<bool> Connect() = 0;
    virtual void FetchProducts(std::vector<StoreProductDefinition> products) = 0;
    virtual void FetchPurchases() = 0;
    virtual void Purchase(const std::string& productId) = 0;
    virtual void ConfirmPurchase(const StoreOrder& order) = 0;
    virtual void RestoreTransactions(std::function<void(bool isSuccess, const std::string& message)> callback) = 0;

    // What was fetched.
    virtual const std::vector<StoreProductDetails>& GetProducts() const = 0;
    virtual const std::vector<StoreOrder>& GetPurchases() const = 0;
    // Whether the player looks at the store's own window. On a phone the game stands still behind it.
    virtual bool IsAskingPlayer() const { return false; }
};

}
