#include "Game/LiveOps/OfferLifecycleController.h"

namespace Game::LiveOps {

void OfferLifecycleController::FinishOfferShow(OfferFinishReason reason) {
    if (reason != OfferFinishReason::Purchased && (IsPurchased() || !m_timer.CurrentTime())) return;
    m_timer.StopTimer();
    FinishReasonType() = static_cast<int32_t>(reason);
    Save();
}

bool OfferLifecycleController::IsAvailable(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const {
    if (!m_configs.softCurrencyConfig.enable || LevelNumber() <= startAfterLevel) return false;
    return hasActiveShow || !notPaid || !Data().shopData.purchasedMade;
}

}
