#pragma once

#include "Game/LiveOps/Events/GiftPopup.h"
#include "Modules/Logging/ILogger.h"

namespace Game::LiveOps::DailyRewards {

// The player already owns the rewards of the gift.
class DailyRewardsGiftPopupPresenter : public Presenter<IGiftPopupView, DailyRewardsGiftPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override {
        RunWhileOpen([this] { return OpenGiftAsync(); });
    }
    Task<> OpenGiftAsync() {
        try {
            co_await ShowGiftAsync(Services(), View(),
                                   {.rewards = Payload().rewards,
                                    .featureId = "daily_rewards",
                                    .onOpened = Payload().onGiftAnimationEnded,
                                    .onResolved = [awaiter = Payload().awaiter]() mutable { awaiter.SetValue(); }});
        } catch (const std::exception& error) {
            Get<Velmora::Logging::IGlobalLogger>().Error("Failed to resolve daily rewards gift popup rewards. {0}",
                                                         error.what());
        }
    }
};

}
