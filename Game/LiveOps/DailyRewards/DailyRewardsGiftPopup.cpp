#include "Game/LiveOps/DailyRewards/DailyRewardsGiftPopup.h"

#include "Game/LiveOps/DailyRewards/FlyRewards.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::DailyRewards {

using Velmora::Input::IVibrationService;
using Velmora::Input::VibrationType;

Task<> DailyRewardsGiftPopupView::PlayRewardsAsync() {
    m_confetti->SetActive(true);
    const auto fading = m_box->PlayToEnd("fade");
    co_await PlayAppearAsync();
}

void DailyRewardsGiftPopupPresenter::Initialize() {
    Get<IVibrationService>().Play(VibrationType::Success);
    RunWhileOpen([this] { return ShowAsync(); });
}

Task<> DailyRewardsGiftPopupPresenter::ShowAsync() {
    // Whoever has opened it closes it, and counters count what waits for its flight, however that ends.
    const Engine::DisposableAction resolved([&services = Services(), awaiter = Payload().awaiter]() mutable {
        RewardFlights::CreditAll(services);
        awaiter.SetValue();
    });
    auto items = co_await Get<RewardFlights::Bought::RewardsShow>().PrepareAsync(View(), Payload().rewards, "daily_rewards");
    constexpr double DelayWhileScreenShows = 0.5;
    co_await Get<Engine::Frame>().Seconds(DelayWhileScreenShows);
    co_await View().PlayComeAsync();
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::GiftOpenClip);
    co_await View().PlayOpenAsync();
    Get<IVibrationService>().Play(VibrationType::RigidImpact);
    if (Payload().onGiftAnimationEnded) Payload().onGiftAnimationEnded();
    co_await View().PlayRewardsAsync();
    co_await WaitForTapAsync();
    co_await FlyRewardsAsync(Services(), View(), std::move(items));
}

Task<> DailyRewardsGiftPopupPresenter::WaitForTapAsync() {
    TaskSource<> tapped;
    const auto tap = View().ScreenTapped.Subscribe([tapped]() mutable { tapped.SetValue(); });
    View().SetTapHintVisible(true);
    co_await tapped.Wait();
    View().SetTapHintVisible(false);
}

}
