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
    // Returns how long LocalNotifications will postpone a notification that is due after `delay`: until the morning if
    // it is due at night, otherwise not at all. `BuildPlans` only uses this to skip a reminder that would arrive after
    // the end of the offer.
    Ticks GetDelayAtNight(std::chrono::seconds delay) const;

    const IBirthdayOfferService& m_offer = Get<IBirthdayOfferService>();
    const BirthdayOfferLifecycleController& m_lifecycle = Get<BirthdayOfferLifecycleController>();
};

}
