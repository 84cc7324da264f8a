#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLocalNotifications.h"

#include "Game/LiveOps/Offers/OfferLog.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"

namespace Game::LiveOps::BirthdayOffer {

using std::chrono::seconds;

std::vector<Services::Notifications::NotificationPlan> BirthdayOfferLocalNotifications::BuildPlans() {
    Get<Services::Notifications::NotificationRequests>().ClearChannelRequested.Fire(ChannelId);
    const auto skip = [&](std::string_view reason) -> std::vector<Services::Notifications::NotificationPlan> {
        m_logger.Debug("{0} [Notifications] skip: {1}", LogTag, reason);
        return {};
    };
    if (!m_offer.IsEnabled()) return skip("feature disabled");
    const auto now = m_lifecycle.Now();
    if (!now) return skip("server time not synced");
    const auto show = m_lifecycle.HasActiveOffer();
    if (!show) return skip("no active edition");
    if (!m_lifecycle.GetOfferForSale()) return skip("edition '" + show->editionId + "' already purchased");

    const UtcTime midpoint = show->start + show->duration / 2;
    const auto delay = std::chrono::ceil<seconds>(midpoint - *now);
    if (delay < seconds(1)) return skip("midpoint '" + ToLogText(midpoint) + "' already passed");
    const UtcTime delivery = midpoint + GetDelayAtNight(delay);
    if (delivery > midpoint && delivery >= show->End()) {
        return skip("rescheduled delivery '" + ToLogText(delivery) + "' would land after offer end '" +
                    ToLogText(show->End()) + "'");
    }

    m_logger.Debug("{0} [Notifications] schedule edition '{1}' at '{2}' (in {3}s)", LogTag, show->editionId,
                   ToLogText(midpoint), delay.count());
    return {{NotificationType, static_cast<int32_t>(delay.count()), ChannelId, true}};
}

Ticks BirthdayOfferLocalNotifications::GetDelayAtNight(seconds delay) const {
    const auto& allowed = Get<Configuration::LocalNotificationsConfig>().timeIntervals;
    const Engine::LocalTime delivery = Engine::ToLocal(Get<Engine::Frame>().Clock().UtcNow() + delay);
    return allowed.IsWithinAllowed(delivery) ? Ticks() : allowed.GetNextAllowedStart(delivery) - delivery;
}

}
