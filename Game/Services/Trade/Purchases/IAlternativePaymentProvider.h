#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Purchases {

// Somebody beside the platform's store who sells, such as the web shop.
class IAlternativePaymentProvider {
public:
    virtual ~IAlternativePaymentProvider() = default;

    virtual std::string ProviderId() const = 0;
    // Whether it sells this product to this player, now.
    virtual Engine::Task<bool> CanHandleAsync(std::string productId) = 0;
    // Lets the player choose. False: the player wants to buy it in the store.
    virtual Engine::Task<bool> TryHandleAsync(std::string productId, std::string placement) = 0;
    // Sells it without asking. Says whether that has begun.
    virtual Engine::Task<bool> PurchaseDirectlyAsync(std::string productId, std::string placement) = 0;
};

// A feature that lets the player choose in a window of its own.
class IAlternativePaymentUiOverride {
public:
    virtual ~IAlternativePaymentUiOverride() = default;
    virtual bool Handles(const std::string& productId) const = 0;
    // Whether the window was shown.
    virtual Engine::Task<bool> ShowAsync(std::string productId, std::string placement) = 0;
};

// Where alternative providers tell what has come of a purchase.
class IAlternativePurchaseCompletionSignal {
public:
    using RewardScreenHandler = std::function<Engine::Task<>(std::string productId, std::vector<Rewards::GameRewardEntry>)>;

    virtual ~IAlternativePurchaseCompletionSignal() = default;

    // The product as configuration calls it, and whether it was bought.
    Engine::Signal<const std::string&, bool> Completed;

    // The one who shows what was bought. None takes it away; a second one is refused.
    virtual void SetRewardScreenHandler(RewardScreenHandler handler) = 0;
    // Ends when the player has seen it. Whoever hears of it and fails does not keep the others from it.
    virtual Engine::Task<> RaiseAsync(std::string productId, bool isSuccess,
                                      std::vector<Rewards::GameRewardEntry> rewards) = 0;
};

}
