#include "Game/LiveOps/Offers/OfferLifecycleController.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::LiveOps::inline Offers {

void OfferLifecycleController::FinishOfferShow(OfferFinishReason reason) {
    if (reason != OfferFinishReason::Purchased) {
        if (IsPurchased()) return;
        if (!m_timer.CurrentTime()) return m_logger.Debug("{0} FinishOffer skipped - server time not synced", m_logTag);
    }
    m_timer.StopTimer();
    FinishReasonType() = static_cast<int32_t>(reason);
    Save();
    m_logger.Debug("{0} FinishOffer Success - reason '{1}'", m_logTag, reason);
}

bool OfferLifecycleController::IsAvailable(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const {
    if (!Get<Configuration::SoftCurrencyConfig>().enable) {
        return Answer(false, "{0} EvaluateAvailability false - SoftCurrency disabled", m_logTag);
    }
    if (LevelNumber() <= startAfterLevel) {
        return Answer(false, "{0} EvaluateAvailability false - level '{1}' <= minLevel '{2}'", m_logTag, LevelNumber(),
                      startAfterLevel);
    }
    if (hasActiveShow) return Answer(true, "{0} EvaluateAvailability true - hasActiveShow", m_logTag);
    if (notPaid && Data<Saves::ShopData>().purchasedMade) {
        return Answer(false, "{0} EvaluateAvailability false - NotPaid and purchased", m_logTag);
    }
    return Answer(true, "{0} EvaluateAvailability true", m_logTag);
}

}
