#include "Game/Losing/LevelFailedPopup.h"

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Losing/InterstitialShowHelper.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Session/LevelStartService.h"
#include "Modules/Input/BlockableInput.h"

namespace Game::Losing {

using Services::LayerCommunication::LevelFailedPopupOpenedEvent;
using Services::Levels::GameplayState;
using Services::Levels::GameplayUIStateEvent;
using Services::Levels::TriggerSource;
using Session::LevelStartResult;

using Services::Analytics::AnalyticsPlacements::Gameplay;

void LevelFailedPopupPresenter::Initialize() {
    m_analytics.SendPopupShowEvent({.placement = Gameplay, .screenName = "level_failed"});
    // The win streak and the event tokens of this level are lost, whichever button the player presses.
    if (auto& streak = Get<Services::LiveOps::IWinStreakService>(); streak.ShouldPreventStreakLoss()) streak.LoseStreak();
    if (auto* cascade = Services().Try<Board::ICascadeEventProgressTrigger>()) cascade->OnLevelRestarted();

    On(View().ClosePressed, [this] { return OnClosePressed(); });
    On(View().TryAgainPressed, [this] { return Get<Velmora::Input::BlockableInput>().WithBlockUI(OnTryAgainPressed()); });
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::LevelFailedPopup));

    const bool isLifeTaken = TakeLife();
    On(View().Activated, [this, isLifeTaken] {
        if (isLifeTaken) {
            View().ShowBrokenHeartAnimation();
        } else {
            View().ForceShowBrokenHeart();
        }
    });
    View().SetLives({m_lives, isLifeTaken});
    On(m_lives.OnLifeRestored, [this] { View().SetLives({m_lives, false}); });
    m_banner.Setup(View(), LivesBannerArea::IsInLevel::Yes, isLifeTaken);
    Get<Services::Analytics::LoadingScreenAnalytics>().SetLoadingScreenAnalyticsPlacement("lose");
    KeepWhileOpen(Services::CloudSave::EnterOverlay(Get(), Services::CloudSave::CloudSaveAnalyticsPlacement::Fail));
}

void LevelFailedPopupPresenter::Release() { m_banner.Release(); }

bool LevelFailedPopupPresenter::TakeLife() {
    if (!m_spending.CanSpentLife()) return false;
    m_layers.Send(LevelFailedPopupOpenedEvent{});
    m_lives.TrySpendLife();
    m_spending.RemoveMarkLifeCanBeSpent();
    if (!m_lives.HasInfinityLives()) {
        Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::SpendLife);
    }
    return true;
}

void LevelFailedPopupPresenter::Track(const char* action) {
    m_analytics.SendPopupActionEvent({.placement = Gameplay, .screenName = "level_failed", .action = action});
}

Task<> LevelFailedPopupPresenter::OnTryAgainPressed() {
    Track("restart");
    const LevelStartResult result = (co_await Get<Session::LevelStartService>().CanStartLevelAsync("level_failed")).result;
    if (result == LevelStartResult::Success) {
        m_lives.SetAdsBannerAllowed(true);
        m_spending.MarkLifeCanBeSpent();
        co_await LeaveAsync(GameplayState::TryAgain, Payload().isPaidRestoreStock ? TriggerSource::PaidRestoreStock
                                                                                  : TriggerSource::LevelFailedPopup);
    } else if (result == LevelStartResult::FailNotEnoughLife) {
        co_await CloseAsync();
        co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(Windows().ShowAsync(
            Resolve(GameWindowsNames::NeedMoreLivesPopup),
            NeedMoreLivesPopupPayload{.transferOnMainMenuAfterCloseClicked = true, .calledInGame = true}));
    }
}

Task<> LevelFailedPopupPresenter::OnClosePressed() {
    m_spending.MarkLifeCanBeSpent();
    m_lives.SetAdsBannerAllowed(true);
    Track("close");
    return LeaveAsync(GameplayState::Home, TriggerSource::LevelFailedPopup);
}

Task<> LevelFailedPopupPresenter::LeaveAsync(GameplayState wish, TriggerSource source) {
    co_await Get<InterstitialShowHelper>().ShowInterstitialWithBlockAsync("level_failed");
    co_await CloseAsync();
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    m_layers.Send(GameplayUIStateEvent{wish, source});
}

}
