#pragma once

#include "Engine/Events/Signal.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"

namespace Game::Services::Purchases {

enum class RestoreResult : int32_t {
    RestoreSuccessAlreadyRestored,
    RestoreSuccess,
    RestoreFailedServerTimeout,
    RestoreFailedUnknown
};

// A paid order from the platform's store. Its product must be given to the player now, unless `alreadyGranted` is set.
struct OpenedStoreItem {
    const StoreProduct& product;
    std::string transactionId;          // order id for analytics
    bool isRestoreProcess = false;      // bought earlier or on another device
    bool showRewardAnimations = false;  // the player has started this purchase on this device
    bool alreadyGranted = false;        // given earlier, but the store has not received the confirmation
    bool isAwaited = false;             // PurchaseItem is waiting for this order
};

struct IIAPPurchasesNotifier {
    // Whether the store can sell. Fired when that is known, and after each change.
    Engine::Signal<bool> FiredStoreInitializationComplete;
    // If a subscriber throws, the product counts as not given, and the store delivers the order again later.
    Engine::Signal<const OpenedStoreItem&> FiredStoreItemOpened;
    // Fired with the product that was not bought and the store's reason, such as "UserCancelled". After
    // "DuplicateTransaction", an earlier order may still complete the purchase. The product is null if it is unknown.
    Engine::Signal<const StoreProduct*, const std::string&> FiredPurchaseFail;
    Engine::Signal<bool, RestoreResult> FiredTransactionRestored;

    // Saves the player's data. Called after the rewards of an order were given. The order is confirmed to the store
    // only when the data is saved.
    std::function<Engine::Task<>()> PostPurchaseFlushAsync;
};

}
