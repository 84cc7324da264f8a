#pragma once

#include "Game/LiveOps/Events/GiftPopup.h"

namespace Game::LiveOps::DailyRewards {

// Shows a gift, which the player gets after a certain number of claimed days. The player already owns its rewards.
// After a tap, they fly to their counters.
class DailyRewardsGiftPopupPresenter : public Presenter<IGiftPopupView, DailyRewardsGiftPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        RunWhileOpen([this] {
            return ShowGiftAsync(Services(), View(),
                                 {.rewards = Payload().rewards,
                                  .featureId = "daily_rewards",
                                  .onOpened = Payload().onGiftAnimationEnded,
                                  .onResolved = [awaiter = Payload().awaiter]() mutable { awaiter.SetValue(); }});
        });
    }
};

}
