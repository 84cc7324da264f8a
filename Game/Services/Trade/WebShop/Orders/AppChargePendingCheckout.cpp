#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"

namespace Game::Services::WebShop::inline Orders {

RECORD_MEMBERS(AppChargePendingCheckoutSnapshot, "Game.Services.WebShop.AppChargePendingCheckoutSnapshot", version, offerId,
               checkoutId, openedAtCentiseconds, serverAcknowledged)

static constexpr const char* PrefsKey = "iap_appcharge_pending_checkout";
static constexpr int32_t CurrentVersion = 1;

using Centiseconds = std::chrono::duration<int64_t, std::centi>;

static int64_t ToCentiseconds(Engine::UtcTime time) {
    return std::chrono::duration_cast<Centiseconds>(time.time_since_epoch()).count();
}

const AppChargePendingCheckoutSnapshot* AppChargePendingCheckout::Pending() {
    if (!std::exchange(m_isLoaded, true)) Load();
    if (m_pending && HasExpired()) {
        m_logger.Warning("IAP | {0} | Pending checkout for offer '{1}' expired (acknowledged: {2}), dropping", LogKey,
                         m_pending->offerId, m_pending->serverAcknowledged);
        Drop();
    }
    return m_pending ? &*m_pending : nullptr;
}

void AppChargePendingCheckout::MarkOpened(const std::string& offerId, int64_t checkoutId) {
    m_isLoaded = true;
    m_hasSucceeded = false;
    m_resolvedOfferId.clear();
    m_pending = {
        .version = CurrentVersion,
        .offerId = offerId,
        .checkoutId = checkoutId,
        .openedAtCentiseconds = ToCentiseconds(m_time.SyncedUtcTime().value_or(Get<Engine::Frame>().Clock().UtcNow()))};
    m_preferences.Save(PrefsKey, *m_pending);
    m_logger.Information("IAP | {0} | Pending checkout stored: offer '{1}', checkout {2}", LogKey, offerId, checkoutId);
}

void AppChargePendingCheckout::MarkServerAcknowledged() {
    if (!HasPending() || std::exchange(m_pending->serverAcknowledged, true)) return;
    m_preferences.Save(PrefsKey, *m_pending);
    m_logger.Information("IAP | {0} | Server acknowledged checkout {1} as pending", LogKey, m_pending->checkoutId);
}

void AppChargePendingCheckout::Clear() {
    if (m_pending) m_resolvedOfferId = m_pending->offerId;
    Drop();
}

void AppChargePendingCheckout::Load() {
    auto stored = m_preferences.Load<AppChargePendingCheckoutSnapshot>(PrefsKey);
    if (!stored) return;
    if (stored->version != CurrentVersion) {
        m_logger.Warning("IAP | {0} | Stored checkout has version {1} instead of {2}, dropping it", LogKey, stored->version,
                         CurrentVersion);
        Drop();
    } else if (stored->checkoutId != 0) {
        m_pending = std::move(stored);
    }
}

void AppChargePendingCheckout::Drop() {
    m_pending.reset();
    m_isLoaded = true;
    m_preferences.Delete(PrefsKey);
}

bool AppChargePendingCheckout::HasExpired() const {
    const auto now = m_time.SyncedUtcTime();
    if (!now) return false;
    const AppChargePolicy policy = m_policy.Current();
    const Centiseconds age(ToCentiseconds(*now) - m_pending->openedAtCentiseconds);
    return age > (m_pending->serverAcknowledged ? policy.acknowledgedMarkerTtl : policy.unacknowledgedMarkerTtl);
}

}
