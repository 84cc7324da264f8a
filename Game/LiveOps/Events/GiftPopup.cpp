#include "Game/LiveOps/Events/GiftPopup.h"

#include "Game/LiveOps/Events/FlyRewards.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::inline Events {

using Velmora::Input::IVibrationService;
using Velmora::Input::VibrationType;

Task<> GiftPopupView::PlayRewardsAsync() {
    m_confetti->SetActive(true);
    const auto fading = m_box->PlayToEnd("fade");
    co_await PlayAppearAsync();
}

static Task<> WaitForTapAsync(IGiftPopupView& view) {
    TaskSource<> tapped;
    const auto tap = view.ScreenTapped.Subscribe([tapped]() mutable { tapped.SetValue(); });
    view.SetTapHintVisible(true);
    co_await tapped.Wait();
    view.SetTapHintVisible(false);
}

Task<> ShowGiftAsync(Engine::Container& services, IGiftPopupView& view, Gift gift) {
    // Adds received coins and lives to their counters and calls `onResolved`, even if this task is cancelled.
    const Engine::DisposableAction resolved([&services, onResolved = gift.onResolved] {
        RewardFlights::CreditAll(services);
        if (onResolved) onResolved();
    });
    // A tap on the coins button would open the shop behind the gift.
    const auto coinsButton = services.Get<Services::TopBar::CoinsButtonStateService>().PushSuppression();
    auto& vibrations = services.Get<IVibrationService>();
    vibrations.Play(VibrationType::Success);
    auto items =
        co_await services.Get<RewardFlights::Bought::RewardsShow>().PrepareAsync(view, gift.rewards, gift.featureId);
    constexpr double DelayWhileScreenShows = 0.5;
    co_await services.Get<Engine::Frame>().Seconds(DelayWhileScreenShows);
    co_await view.PlayBoxAppearAsync();
    services.Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::GiftOpenClip);
    co_await view.PlayOpenAsync();
    vibrations.Play(VibrationType::RigidImpact);
    if (gift.onOpened) gift.onOpened();
    co_await view.PlayRewardsAsync();
    co_await WaitForTapAsync(view);
    if (gift.onTapped) gift.onTapped();
    co_await FlyRewardsAsync(services, view, std::move(items));
}

}
