#include "Game/Winning/WinScreenFlow.h"

#include <cmath>

#include "Engine/Tasks/Together.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Localization/TimerFormatter.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Winning {

using namespace Services;
using Engine::TimeKind;
using Platform::VibrationType;

static constexpr const char* LogTag = "WinScreenFlow";
static constexpr double CoinsAnimationDuration = 0.5;
static constexpr double CounterStartFallbackSeconds = 1.6;
static constexpr double AnimationCompletionFallbackSeconds = 2.4;
static constexpr double AnimationTimeoutSeconds = 5;
static constexpr double AfterSafeDelaySeconds = 0.5;

Task<> WinScreenFlowBase::AnimateCoinsCountingAsync(IShopWinScreen& view, WinCoinsContext coins) {
    bool areCoinsOut = false;
    bool isOver = false;
    // Stopping the animation also removes the callbacks, which use local variables of this function.
    const Engine::DisposableAction stop([&view] { view.StopStageCompleteAnimation(); });
    view.PlayStageCompleteAnimation({.vibration = [this] { Vibrate(VibrationType::RigidImpact); },
                                     .onStart = [this] { Vibrate(VibrationType::MediumImpact); },
                                     .onCoinsCompleted = [&] { areCoinsOut = true; },
                                     .onCompleted = [&] { isOver = true; }});
    const double begin = m_frame.Time();
    const double end = m_frame.Time(TimeKind::Real) + AnimationTimeoutSeconds;
    // If the view does not call the callbacks, the waits below end after a few seconds.
    const auto isPast = [&](double seconds) {
        return m_frame.Time() - begin >= seconds || m_frame.Time(TimeKind::Real) >= end;
    };
    co_await m_frame.Until([&] { return areCoinsOut || isOver || isPast(CounterStartFallbackSeconds); });
    view.ShowStreakCoins(coins.inGameCoinsCollected);
    auto counting =
        CountAsync(view, coins.coinsForLevelToDisplay, coins.coinsForLevelToDisplay + coins.inGameCoinsCollected);
    co_await m_frame.Until([&] { return isOver || isPast(AnimationCompletionFallbackSeconds); });
    if (!isOver && m_frame.Time(TimeKind::Real) >= end) {
        m_logger.Warning("{0} AnimateCoinsCountingAsync timed out, skipping animation", LogTag);
    }
    co_await m_frame.Seconds(AfterSafeDelaySeconds);
    co_await std::move(counting);
}

Task<> WinScreenFlowBase::CountAsync(IShopWinScreen& view, int32_t from, int32_t to) {
    for (double elapsed = 0; elapsed < CoinsAnimationDuration; elapsed += m_frame.Delta()) {
        view.SetCoinsText(from + static_cast<int32_t>(std::lround((to - from) * elapsed / CoinsAnimationDuration)));
        co_await m_frame.Next();
    }
    view.SetCoinsText(to);
    view.CoinsTextBounce();
}

Task<> WinScreenFlowBase::AwardWin() {
    auto& rewards = Get<RewardsBuffer::RewardsBufferService>();
    return rewards.ClaimAsync(rewards.GetAllUnclaimed());
}

Task<> WinScreenFlowBase::FlyCoinsAsync(IShopWinScreen& view) {
    Get<Audio::AudioSourceManager>().PlayClip(Audio::AudioClipType::CoinsWinScreenClip);
    auto& awards = Get<Economy::CoinAwardService>();
    auto flight =
        view.StartCoinAnimation(Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins),
                                [&awards] { awards.FlushPending(); });
    co_await flight.Settled();
    // The flight is only cancelled when the game is closed. The coins are already in the save. The next start adds them
    // to the balance.
    if (flight.Status() == Engine::TaskStatus::Cancelled) throw Engine::Cancelled{};
    if (const auto error = flight.Error()) m_logger.Error(error, "{0} coins could not be shown", LogTag);
    awards.FlushPending();
}

Task<> WinScreenFlowBase::FillPiggyBankAsync(IShopWinScreen& view, WinCoinsContext coins) {
    auto* piggyBank = Services().Try<Offers::IPiggyBankService>();
    if (!piggyBank) co_return;
    if (coins.isPiggyBankAvailable && piggyBank->IsOfferValidAndActive()) {
        const auto timeLeft = piggyBank->GetCurrentTimer();
        auto filling = view.StartPiggyBankAnimation(
            {.previousProgress = piggyBank->PreviousCoinsProgress(),
             .progress = piggyBank->GetCoinsProgress(),
             .timeLeft = timeLeft ? Get<Localization::TimerFormatter>().FormatTime(*timeLeft) : std::string(),
             .hasNotification = piggyBank->IsPurchaseAvailable(),
             .hasEnrichElements = piggyBank->IsCurrentOfferRoyal(),
             .icon = piggyBank->WinWidgetIcon()},
            {});
        co_await filling.Settled();
        if (const auto error = filling.Error()) m_logger.Error(error, "{0} the piggy bank animation failed", LogTag);
    }
    piggyBank->UpdatePreviousCoinsProgress();
}

void WinScreenFlowBase::SetCoinsButtonState(bool isEnabled) {
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(isEnabled);
}

void WinScreenFlowBase::SendShopPlacement(std::string placement) {
    Get<Velmora::Layers::LayerCommunicatorService>().Send(
        LayerCommunication::UpdateShopPlacementEvent{std::move(placement)});
}

void WinScreenFlowBase::Vibrate(VibrationType type) { Get<Velmora::Input::IVibrationService>().Play(type); }

}
