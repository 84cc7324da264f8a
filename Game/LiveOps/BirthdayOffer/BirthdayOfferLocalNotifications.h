#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"

namespace Game::LiveOps::BirthdayOffer {

// Reminds the player of the offer when half of its time is over.
class BirthdayOfferLocalNotifications : public Services::Notifications::INotificationsDataProvider, protected FeaturePart {
public:
    static constexpr const char* NotificationType = "BirthdayOfferMidWindow";
    static constexpr const char* ChannelId = "BirthdayOffer";

    explicit BirthdayOfferLocalNotifications(Engine::Container& services) : FeaturePart(services) {}

    int32_t NotificationOrder() const override { return 1; }
    std::vector<Services::Notifications::NotificationPlan> BuildPlans() override;

private:
    // Returns how long to postpone a notification that is due after `delay`. If it is due at night, it is postponed
    // until the morning. Otherwise the result is zero.
    Ticks GetDelayAtNight(std::chrono::seconds delay) const;

    const IBirthdayOfferService& m_offer = Get<IBirthdayOfferService>();
    const BirthdayOfferLifecycleController& m_lifecycle = Get<BirthdayOfferLifecycleController>();
};

}
