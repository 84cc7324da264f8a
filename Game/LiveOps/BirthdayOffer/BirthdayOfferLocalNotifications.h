#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"

namespace Game::LiveOps::BirthdayOffer {

// Reminds the player when half of the show is over.
class BirthdayOfferLocalNotifications : public Services::Notifications::INotificationsDataProvider, protected FeaturePart {
public:
    static constexpr const char* NotificationType = "BirthdayOfferMidWindow";
    static constexpr const char* ChannelId = "BirthdayOffer";

    explicit BirthdayOfferLocalNotifications(Engine::Container& services) : FeaturePart(services) {}

    int32_t NotificationOrder() const override { return 1; }
    std::vector<Services::Notifications::NotificationPlan> BuildPlans() override;

private:
    // Notifications due at night wait for the morning. Gives the waiting time for one that is due after `delay`.
    Ticks GetDelayAtNight(std::chrono::seconds delay) const;

    const IBirthdayOfferService& m_offer = Get<IBirthdayOfferService>();
    const BirthdayOfferLifecycleController& m_lifecycle = Get<BirthdayOfferLifecycleController>();
};

}
