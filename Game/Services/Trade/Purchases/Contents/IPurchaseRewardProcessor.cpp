#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"

#include <stdexcept>

namespace Game::Services::Purchases::inline Contents {

void CompositePurchaseRewardProcessor::GiveReward(const std::string& productId, const std::string& placement,
                                                  bool showRewardAnimations) {
    if (productId.empty()) return;
    bool isGiven = false;
    for (auto* processor : m_processors()) {
        m_errors.Guard([&] { isGiven |= processor->GiveReward(productId, placement, showRewardAnimations); });
    }
    if (!isGiven) throw std::runtime_error("no rewards were given for '" + productId + "'");
}

}
