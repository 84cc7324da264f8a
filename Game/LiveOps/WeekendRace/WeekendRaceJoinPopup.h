#pragma once

#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceWidget.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::WeekendRace {

using Services::Localization::ITimerFormatter;

inline void ShowTimeLeft(Label& label, const ITimerFormatter& formatter, Ticks timeLeft) {
    timeLeft > Ticks() ? label.SetText(formatter.FormatTime(timeLeft)) : label.SetTextByKey("Widget/Timer/Finished");
}

struct IWeekendRaceJoinPopup : IContract {
    Signal<> ClosePressed, JoinPressed;
    virtual void SetData(int32_t stage, int32_t levelsGoal) = 0;
    virtual void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) = 0;
    // Called when the race can no longer be joined.
    virtual void ShowOver(const ITimerFormatter& formatter, std::optional<Ticks> nextRaceIn) = 0;
};

class WeekendRaceJoinPopupView : public GameAnimatedWindowView, public IWeekendRaceJoinPopup {
    void SetData(int32_t stage, int32_t levelsGoal) override {
        constexpr std::array Medals = {"medal-gold", "medal-silver", "medal-bronze"};
        m_medal->SetSprite(Medals[static_cast<size_t>(std::clamp(stage, 1, 3) - 1)]);
        m_stage->SetTextByKey("WeekendRace/Stage", {std::to_string(stage)});
        m_description->SetTextByKey("WeekendRace/Description1", {std::to_string(levelsGoal)});
    }
    void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) override {
        ShowTimeLeft(*m_time, formatter, timeLeft);
    }
    void ShowOver(const ITimerFormatter& formatter, std::optional<Ticks> nextRaceIn) override {
        m_join->Owner().SetActive(false);
        m_description->SetTextByKey("WeekendRace/Over");
        m_invitation->Owner().SetActive(nextRaceIn.has_value());
        if (nextRaceIn) m_invitation->SetTextByKey("WeekendRace/Next", {formatter.FormatTime(*nextRaceIn)});
    }

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_join{this, "Join", JoinPressed};
    Control<Image> m_medal{this, "Medal"};
    Control<Label> m_stage{this, "StageNumber"};
    Control<Label> m_description{this, "Description"};
    Control<Label> m_invitation{this, "Invitation"};
    Control<Label> m_time{this, "Time"};
};

class WeekendRaceJoinPopupPresenter : public Presenter<IWeekendRaceJoinPopup, WeekendRaceJoinPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override {
        View().SetData(m_race.Stage(), m_race.LevelsGoal());
        On(View().ClosePressed, [this] {
            m_analytics.SendStartRacePopupActionEvent("main", "race_start", "close");
            return LeaveAsync();
        });
        On(View().JoinPressed, [this]() -> Task<> {
            m_analytics.SendStartRacePopupActionEvent("main", "race_start", "start");
            co_await m_race.JoinRace();
            if (m_race.IsJoined()) co_return co_await LeaveAsync();
            ShowTime();
        });
        m_analytics.SendStartRacePopupShowEvent("main", "race_start");
        KeepWhileOpen(Get<WeekendRaceWidget>().Subscribe([this](Services::Widgets::TimeLeft) { ShowTime(); }, true));
    }

private:
    void ShowTime() {
        const auto& formatter = Get<ITimerFormatter>();
        View().UpdateTimer(formatter, m_race.TimeLeft());
        if (!m_race.IsRunning()) View().ShowOver(formatter, m_race.TimeToNextRace());
    }
    Task<> LeaveAsync() {
        auto answer = Payload().completionSource;
        co_await CloseAsync();
        answer.SetValue(m_race.IsJoined());
    }

    WeekendRaceSystem& m_race = Get();
    WeekendRaceAnalytics& m_analytics = Get();
};

}
