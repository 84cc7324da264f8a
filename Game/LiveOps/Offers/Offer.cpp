#include "Game/LiveOps/Offers/Offer.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::LiveOps::inline Offers {

Offer::Offer(Engine::Container& services, const OfferNames& names)
    : FeaturePart(services), m_logTag(names.logTag), m_timer(services, m_notifier, names.timerLog),
      m_purchases(services, *this), m_popup(services, names.popupName) {}

bool Offer::StartTimer() {
    const auto show = GetShow();
    return show && m_timer.TryStartTimer(*show);
}

void Offer::FinishOfferShow(OfferFinishReason reason) {
    if (reason != OfferFinishReason::Purchased) {
        if (IsPurchased()) return;
        if (!Now()) return m_logger.Debug("{0} FinishOffer skipped - server time not synced", m_logTag);
    }
    m_timer.StopTimer();
    FinishReasonType() = static_cast<int32_t>(reason);
    Save();
    m_logger.Debug("{0} FinishOffer Success - reason '{1}'", m_logTag, reason);
}

bool Offer::MeetsConditions(int32_t startAfterLevel, bool notPaid, bool hasActiveShow) const {
    if (!Get<Configuration::SoftCurrencyConfig>().enable) {
        return LogAndReturn(false, "{0} EvaluateAvailability false - SoftCurrency disabled", m_logTag);
    }
    if (LevelNumber() <= startAfterLevel) {
        return LogAndReturn(false, "{0} EvaluateAvailability false - level '{1}' <= minLevel '{2}'", m_logTag, LevelNumber(),
                            startAfterLevel);
    }
    if (hasActiveShow) return LogAndReturn(true, "{0} EvaluateAvailability true - hasActiveShow", m_logTag);
    if (notPaid && Data<Saves::ShopData>().purchasedMade) {
        return LogAndReturn(false, "{0} EvaluateAvailability false - NotPaid and purchased", m_logTag);
    }
    return LogAndReturn(true, "{0} EvaluateAvailability true", m_logTag);
}

}
