#pragma once

#include "Game/Losing/WinStreakProgressAnimation.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Session/LevelFailedPopupService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Losing {

struct ILevelRestartConfirmationPopupView : IContract {
    Signal<> RestartPressed, ContinuePressed;
    virtual void ShowWinStreakTooltip(const Services::LiveOps::StageProgressInfo& stage) = 0;
    virtual void SwitchToLifeLostTooltip() = 0;
    virtual void ShowLifeLostTooltip() = 0;
};

class LevelRestartConfirmationPopupView : public GameAnimatedWindowView, public ILevelRestartConfirmationPopupView {
    void ShowWinStreakTooltip(const Services::LiveOps::StageProgressInfo& stage) override {
        Add<WinStreakProgressAnimation>(*m_streak, "Losing/StreakRunsOut").Show(stage);
        m_progress->Play("losses");
    }
    void SwitchToLifeLostTooltip() override { m_progress->Play("lives"); }
    void ShowLifeLostTooltip() override { m_progress->Show("lives", 1); }

    Control<Button> m_restart{this, "Restart", RestartPressed};
    Control<Button> m_continue{this, "Continue", ContinuePressed};
    Control<Animator> m_progress{this, "Progress"};
    Control<Object> m_streak{this, "Streak"};
};

// Warns the player before a restart: first that the win streak will be lost, then that a life will be lost.
class LevelRestartConfirmationPopupPresenter
    : public Presenter<ILevelRestartConfirmationPopupView, LevelRestartConfirmationPayload> {
    using Presenter::Presenter;
    using GameplayState = Services::Levels::GameplayState;
    using LevelTrigger = Services::Levels::TriggerSource;

    void Initialize() override {
        m_warnsOfStreakLoss = Payload().startState == LevelRestartConfirmationStartState::WinStreak;
        On(View().RestartPressed, [this] { return OnRestartPressed(); });
        On(View().ContinuePressed, [this] {
            Track("close");
            return LeaveAsync(GameplayState::Resume, LevelTrigger::LevelRestartConfirmationPopup);
        });
        if (m_warnsOfStreakLoss) {
            View().ShowWinStreakTooltip(Get<Services::LiveOps::IWinStreakService>().CurrentStageProgressInfo());
        } else {
            View().ShowLifeLostTooltip();
        }
        TrackShow();
    }

    Task<> OnRestartPressed() {
        Track("restart");
        if (!std::exchange(m_warnsOfStreakLoss, false)) {
            co_await CloseAsync();
            co_await Get<Session::LevelFailedPopupService>().ShowAsync(true);
        } else if (!m_lives.HasInfinityLives()) {
            View().SwitchToLifeLostTooltip();
            TrackShow();
            // A double tap must not restart the level before the player has seen the warning.
            co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing();
        } else {
            auto& streak = Get<Services::LiveOps::IWinStreakService>();
            if (streak.ShouldPreventStreakLoss()) streak.LoseStreak();
            co_await LeaveAsync(GameplayState::TryAgain, LevelTrigger::PaidRestoreStock);
        }
    }

    Task<> LeaveAsync(GameplayState wish, LevelTrigger source) {
        co_await CloseAsync();
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayUIStateEvent{wish, source});
    }

    const char* ScreenName() const { return m_warnsOfStreakLoss ? "winstreak_are_you_sure" : "lives_are_you_sure"; }
    void TrackShow() {
        m_analytics.SendPopupShowEvent({.placement = Services::Analytics::AnalyticsPlacements::Gameplay,
                                        .screenName = ScreenName(),
                                        .rewardedAmount = std::max(0, m_lives.AdsLeftInDayAmount())});
    }
    void Track(const char* action) {
        m_analytics.SendPopupActionEvent(
            {.placement = Services::Analytics::AnalyticsPlacements::Gameplay, .screenName = ScreenName(), .action = action});
    }

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Services::Lives::ILivesService& m_lives = Get();
    bool m_warnsOfStreakLoss = false;
};

}
