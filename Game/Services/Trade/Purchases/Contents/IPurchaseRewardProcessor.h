#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Tasks/ErrorReporter.h"

namespace Game::Services::Purchases::inline Contents {

// Gives what is in a product that was paid for. Every one is asked about every purchase, and takes what is its own.
class IPurchaseRewardProcessor {
public:
    virtual ~IPurchaseRewardProcessor() = default;
    // The player is about to pay for it: what they see now is what they have to get, however late the order comes.
    virtual void OnPurchaseStarted(const std::string&) {}
    // Says whether there was something to give. `productId` is the whole one. It changes the save and asks for no wait: who
    // has called saves it.
    virtual bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) = 0;
};

// All of them as one, in the order in which they are registered.
class CompositePurchaseRewardProcessor {
public:
    using Processors = std::function<std::vector<IPurchaseRewardProcessor*>()>;
    CompositePurchaseRewardProcessor(Processors processors, const Engine::ErrorReporter& errors)
        : m_processors(std::move(processors)), m_errors(errors) {}

    // Throws if nobody gives anything: what is paid for and cannot be given now must be asked for again. When somebody has,
    // the others cannot undo it; their errors are reported.
    void GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations);

private:
    Processors m_processors;
    const Engine::ErrorReporter& m_errors;
};

}
