#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases {

// A seller other than the platform's store, such as the web shop.
class IAlternativePaymentProvider {
public:
    virtual ~IAlternativePaymentProvider() = default;

    virtual std::string ProviderId() const = 0;
    virtual Engine::Task<bool> CanHandleAsync(std::string productId) = 0;
    // Lets the player choose where to buy. Returns false if the platform's store must sell the product instead.
    virtual Engine::Task<bool> TryHandleAsync(std::string productId, std::string placement) = 0;
    // Starts the purchase without asking the player. Returns whether it has started.
    virtual Engine::Task<bool> PurchaseDirectlyAsync(std::string productId, std::string placement) = 0;
};

// Replaces the default window in which the player chooses where to buy.
class IAlternativePaymentUiOverride {
public:
    virtual ~IAlternativePaymentUiOverride() = default;
    virtual bool Handles(const std::string& productId) const = 0;
    // Returns false if the window could not be shown. The platform's store then sells the product.
    virtual Engine::Task<bool> ShowAsync(std::string productId, std::string placement) = 0;
};

// Alternative payment providers report the results of purchases here.
class IAlternativePurchaseCompletionSignal {
public:
    using RewardScreenHandler = std::function<Engine::Task<>(std::string productId, std::vector<Rewards::GameRewardEntry>)>;

    virtual ~IAlternativePurchaseCompletionSignal() = default;

    // Fired with the short product id and whether the product was bought.
    Engine::Signal<const std::string&, bool> Completed;

    // The handler shows the rewards of a purchase. Null removes it. While a handler is set, another one is ignored.
    virtual void SetRewardScreenHandler(RewardScreenHandler handler) = 0;
    // Fires `Completed`. If the product was bought, then calls the handler that shows the rewards, and waits for it.
    // Errors are only logged.
    virtual Engine::Task<> RaiseAsync(std::string productId, bool isSuccess,
                                      std::vector<Rewards::GameRewardEntry> rewards) = 0;
};

}
