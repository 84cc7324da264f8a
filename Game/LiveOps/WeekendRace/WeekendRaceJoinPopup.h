#pragma once

#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceWidget.h"
#include "Game/Services/Localization/ITimerFormatter.h"
#include "Game/Services/Windows/Window.h"

namespace Game::LiveOps::WeekendRace {

using Services::Localization::ITimerFormatter;

// The countdown in both windows of the race.
inline void SayTimeLeft(Label& label, const ITimerFormatter& formatter, Ticks timeLeft) {
    timeLeft > Ticks() ? label.SetText(formatter.FormatTime(timeLeft)) : label.Say("Widget/Timer/Finished");
}

struct IWeekendRaceJoinPopup : IContract {
    Signal<> ClosePressed, JoinPressed;
    virtual void SetData(int32_t stage, int32_t levelsGoal) = 0;
    virtual void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) = 0;
};

class WeekendRaceJoinPopupView : public GameAnimatedWindowView, public IWeekendRaceJoinPopup {
    void SetData(int32_t stage, int32_t levelsGoal) override {
        constexpr std::array Medals = {"medal-gold", "medal-silver", "medal-bronze"};
        m_medal->SetSprite(Medals[static_cast<size_t>(std::clamp(stage, 1, 3) - 1)]);
        m_stage->Say("WeekendRace/Stage", {std::to_string(stage)});
        m_description->Say("WeekendRace/Description1", {std::to_string(levelsGoal)});
    }
    void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) override {
        SayTimeLeft(*m_time, formatter, timeLeft);
    }

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_join{this, "Join", JoinPressed};
    Control<Image> m_medal{this, "Medal"};
    Control<Label> m_stage{this, "StageNumber"};
    Control<Label> m_description{this, "Description"};
    Control<Label> m_time{this, "Time"};
};

// Invites to the race. If there is nobody to race against it stays, and the player can try again.
class WeekendRaceJoinPopupPresenter : public Presenter<IWeekendRaceJoinPopup, WeekendRaceJoinPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override {
        View().SetData(m_race.Stage(), m_race.LevelsGoal());
        On(View().ClosePressed, [this] { return LeaveAsync("close"); });
        On(View().JoinPressed, [this]() -> Task<> {
            co_await m_race.JoinRace();
            co_await LeaveAsync("start");
        });
        m_analytics.SendStartRacePopupShowEvent("main", "race_start");
        const auto tick = [this](Services::Widgets::TimeLeft) {
            View().UpdateTimer(Get<ITimerFormatter>(), m_race.TimeLeft());
        };
        KeepWhileOpen(Get<WeekendRaceWidget>().Subscribe(tick, true));
    }

private:
    Task<> LeaveAsync(std::string action) {
        m_analytics.SendStartRacePopupActionEvent("main", "race_start", action);
        auto answer = Payload().completionSource;
        co_await CloseAsync();
        answer.SetValue(m_race.IsJoined());
    }

    WeekendRaceSystem& m_race = Get();
    WeekendRaceAnalytics& m_analytics = Get();
};

}
