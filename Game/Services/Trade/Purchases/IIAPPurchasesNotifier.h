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

// An order that is paid for, and has to be given now.
struct OpenedStoreItem {
    const StoreProduct& product;
    std::string transactionId;          // the one for analytics
    bool isRestoreProcess = false;      // the player has bought it on another device, or before
    bool showRewardAnimations = false;  // the player has just asked for it
    bool alreadyGranted = false;        // was given before, and the store has not noticed
    bool isAwaited = false;             // the purchase under way ends with it
};

// Tells what happens in the platform's store.
struct IIAPPurchasesNotifier {
    // Whether it can sell, once that is known, and whenever it changes.
    Engine::Signal<bool> FiredStoreInitializationComplete;
    // Whoever throws has not given it: the store asks again later.
    Engine::Signal<const OpenedStoreItem&> FiredStoreItemOpened;
    // The product, which may be unknown, and the reason in the store's words: "UserCancelled".
    Engine::Signal<const StoreProduct*, const std::string&> FiredPurchaseFail;
    Engine::Signal<bool, RestoreResult> FiredTransactionRestored;

    // Ends when what was given is on the disk. Only then the store hears that it was.
    std::function<Engine::Task<>()> PostPurchaseFlushAsync;
};

}
