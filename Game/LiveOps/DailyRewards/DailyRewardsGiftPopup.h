#pragma once

#include "Game/LiveOps/Events/GiftPopup.h"

namespace Game::LiveOps::DailyRewards {

// The player already owns the rewards of the gift.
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
