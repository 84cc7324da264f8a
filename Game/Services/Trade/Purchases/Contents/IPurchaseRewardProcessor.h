#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Tasks/ErrorReporter.h"

namespace Game::Services::Purchases::inline Contents {

class IPurchaseRewardProcessor {
public:
    virtual ~IPurchaseRewardProcessor() = default;
    // Called when the player starts to pay, with the short or full product id. Override it if the contents of the
    // product can change: store the current contents, because the order may arrive after the change.
    virtual void OnPurchaseStarted(const std::string&) {}
    // Returns false if the product belongs to another processor. `productId` is the full id in the store (see
    // ProductIds.h). Puts the rewards into the save, which the caller then writes to the disk. If
    // `showRewardAnimations` is true, the player can spend the coins only when they have flown to their counter.
    virtual bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) = 0;
};

// Calls all processors in the order of registration.
class CompositePurchaseRewardProcessor {
public:
    using Processors = std::function<std::vector<IPurchaseRewardProcessor*>()>;
    CompositePurchaseRewardProcessor(Processors processors, const Engine::ErrorReporter& errors)
        : m_processors(std::move(processors)), m_errors(errors) {}

    // Throws if no processor has given rewards. The store then delivers the order again later. Errors of single
    // processors are only reported.
    void GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations);

private:
    Processors m_processors;
    const Engine::ErrorReporter& m_errors;
};

}
