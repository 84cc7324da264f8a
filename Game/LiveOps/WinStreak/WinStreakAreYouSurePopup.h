#pragma once

#include "Game/Losing/AreYouSurePopup.h"
#include "Game/Losing/WinStreakProgressAnimation.h"

namespace Game::LiveOps::WinStreak {

struct IWinStreakAreYouSurePopup : Losing::IAreYouSureView {
    virtual void ShowStreak(const Services::LiveOps::StageProgressInfo& stage) = 0;
};

class WinStreakAreYouSurePopupView : public Losing::AreYouSureViewOf<IWinStreakAreYouSurePopup> {
    void ShowStreak(const Services::LiveOps::StageProgressInfo& stage) override {
        Add<Losing::WinStreakProgressAnimation>(*m_streak, "Losing/StreakRunsOut").Show(stage);
    }
    void SetPauseState() override {
        AreYouSureViewOf::SetPauseState();
        m_description->SetTextByKey("WinStreak/Lose/Description3");
    }
    void SetNoMovesJokerState(bool softCurrencyActive, int32_t cost) override {
        AreYouSureViewOf::SetNoMovesJokerState(softCurrencyActive, cost);
        m_description->SetTextByKey("WinStreak/Lose/Description1");
    }
    void SetOutOfMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t adsMovesCount) override {
        AreYouSureViewOf::SetOutOfMovesState(softCurrencyActive, cost, movesCount, adsMovesCount);
        m_description->SetTextByKey("WinStreak/Lose/Description2", {std::to_string(movesCount)});
    }

    Control<Label> m_description{this, "Description"};
    Control<Object> m_streak{this, "Streak"};
};

// Only the developers' tool Game/Gallery opens this popup. Players see the general one (AreYouSurePopup.h), which
// covers all events.
class WinStreakAreYouSurePopupPresenter
    : public Losing::AreYouSurePresenterOf<IWinStreakAreYouSurePopup, WinStreakAreYouSurePayload> {
    using AreYouSurePresenterOf::AreYouSurePresenterOf;

    void Initialize() override {
        View().ShowStreak(m_winStreak.CurrentStageProgressInfo());
        FollowMovesOffer();
        Open({.window = GameWindowsNames::WinStreakAreYouSurePopup,
              .screenName = Services::Analytics::ScreenAnalyticsKeys::WinStreakAreYouSure,
              .rescue = RescueFor(),
              .callingSource = Services::Revive::ToReviveBoxCallingSource(From()),
              .source = Services::Levels::TriggerSource::WinStreakAreYouSure,
              .cardsLeft = Payload().cardsLeft,
              .footerPlacement = "in_game",
              .footerContext = "are_you_sure",
              .missingAdScreen = Services::Analytics::ScreenAnalyticsKeys::WinStreakAreYouSure,
              .showBannerOnRelease = true});
    }

    // If a restart costs a life, ShowAsync opens a popup that takes the life.
    Task<> OnTryAgainPressed() override {
        CancelAd();
        if (m_lives.IsEnable() && !m_lives.HasInfinityLives()) {
            co_await CloseAsync();
            co_return co_await Get<Session::LevelFailedPopupService>().ShowAsync(false);
        }
        co_await RestartAsync("winstreak_are_you_sure", RestartAdPlacement(),
                              Services::Levels::TriggerSource::WinStreakAreYouSure);
    }
    void OnGivenUp(bool hasLife) override {
        if (!hasLife) return;
        m_winStreak.LoseStreak();
        m_analytics.SendPopupActionEvent(
            {.placement = Losing::Gameplay, .screenName = GetTerms().screenName, .action = "restart"});
    }

    Services::Lives::ILivesService& m_lives = Get();
};

}
