#pragma once

#include "Game/LiveOps/Events/GiftPopup.h"

namespace Game::LiveOps::DailyRewards {

// Celebrates a gift for many days. The player has it already; a tap sends it off.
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
