#pragma once

#include "Game/LiveOps/Events/GiftPopup.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"

namespace Game::LiveOps::EndlessTreasure {

// Shows the gift that the player gets for a full progress bar. The caller that opens the popup also closes it.
class EndlessTreasureGiftPopupPresenter : public Presenter<IGiftPopupView, EndlessTreasureGiftPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        using namespace Services::Analytics;
        Get<GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = Payload().placement, .screenName = ScreenAnalyticsKeys::EndlessTreasureGift});
        RunWhileOpen([this] {
            const auto& payload = Payload();
            const auto call = [index = payload.giftIndex](const std::function<void(int32_t)>& action) {
                return [index, action] {
                    if (action) action(index);
                };
            };
            return ShowGiftAsync(Services(), View(),
                                 {.rewards = payload.rewards,
                                  .featureId = "treasure_event",
                                  .onOpened = call(payload.onGiftAnimationEnded),
                                  .onTapped =
                                      [this, claim = call(payload.onClaimStarted)] {
                                          TrackClaim();
                                          claim();
                                      },
                                  .onResolved = call(payload.onResolved)});
        });
    }
    void TrackClaim() {
        using namespace Services::Analytics;
        Get<GameplayScreenAnalytics>().SendPopupActionEvent({.placement = Payload().placement,
                                                             .screenName = ScreenAnalyticsKeys::EndlessTreasureGift,
                                                             .action = "claim",
                                                             .actionType = "milestone"});
    }
};

}
