#include "Game/LiveOps/CascadeEvents/CascadeEventsMenuAnimationController.h"

#include "Engine/Events/DisposableAction.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::CascadeEvents {

using Engine::DisposableAction;
using Engine::Task;

Task<> CascadeEventsMenuAnimationController::TriggerBarFillAnimation(CascadeEventMenuBarAnimationSettings settings,
                                                                     CascadeEventBarFillAnimationPayload payload) {
    settings.barFillFx->SetActive(payload.endBarValue > 0);
    const DisposableAction dim([fx = Engine::Handle(*settings.barFillFx)] {
        if (fx) fx->SetActive(false);
    });
    const auto show = [&](float part) {
        const auto between = [part](auto from, auto to) {
            return static_cast<float>(from) + static_cast<float>(to - from) * part;
        };
        settings.barRect->size.x = between(payload.startBarValue, payload.endBarValue);
        const auto crowns = std::lrint(between(payload.startProgressValue, payload.endProgressValue));
        settings.progressText->SetText(std::to_string(crowns) + "/" + std::to_string(payload.maxProgressValue));
    };
    const float seconds = payload.isBarReset ? settings.barResetFillDuration : settings.barFillDuration;
    co_await Get<Engine::Tweens>()
        .Run(*settings.barRect, 0.0f, 1.0f, seconds, show)
        .Eased(settings.barFillEase)
        .Unscaled()
        .Ended({});
}

Task<> CascadeEventsMenuAnimationController::SpawnAndMoveRewardResource(std::string rewardImage, int32_t resourceAmount,
                                                                        CascadeEventMenuRewardsAnimationSettings settings,
                                                                        Engine::TaskSource<> firstReached) {
    const DisposableAction goOn([firstReached]() mutable { firstReached.SetValue(); });
    if (resourceAmount < 1 || !settings.startPosition || !settings.targetPosition) co_return;

    constexpr size_t MostIdle = 64;
    Services::Ui::ScatterTokenPool pool(Get<Engine::Templates>(), settings.rewardTemplate, *settings.parent, MostIdle);
    const DisposableAction clear([&pool] { pool.Dispose(); });
    std::minstd_rand random{std::random_device{}()};
    std::uniform_real_distribution scale(settings.minRewardScale, settings.maxRewardScale);
    Services::Ui::ScatterFlyBatch batch(Get<Engine::Tweens>(), Get<Engine::Frame>());
    co_await batch.RunAsync({.count = resourceAmount,
                             .startWorldPosition = settings.startPosition->Owner().WorldPosition(),
                             .targetWorldPosition = settings.targetPosition->Owner().WorldPosition(),
                             .scatterRadius = settings.scatterRadius * settings.parent->WorldMatrix().MeanScale(),
                             .motion = {.timing = settings.Timing()},
                             .spawnDelay = settings.spawnDelay,
                             .acquire =
                                 [&](int32_t) {
                                     auto item = pool.Acquire();
                                     item.token->SetScale(scale(random));
                                     item.token->Get<Services::Ui::DynamicRewardView>()->SetRewardImage(rewardImage);
                                     return item;
                                 },
                             .onArrived =
                                 [&](int32_t) {
                                     firstReached.SetValue();
                                     Get<Velmora::Input::IVibrationService>().Play(
                                         Velmora::Input::VibrationType::LightImpact);
                                     if (settings.targetRewardGetFX) settings.targetRewardGetFX->SetActive(true);
                                 }});
}

}
