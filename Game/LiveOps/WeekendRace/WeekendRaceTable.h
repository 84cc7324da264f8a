#pragma once

#include "Game/LiveOps/Events/WinStreakInfoBubbleView.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceJoinPopup.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::WeekendRace {

using Services::Rewards::GameRewardEntry;

struct IWeekendRaceTable : IContract {
    Signal<> ClosePressed, InfoPressed;
    Signal<int32_t> ChestPressed;  // with the place, from 1

    // Shows the boats where the player last saw them.
    virtual void ShowParticipants(const std::vector<WeekendRaceParticipant>& participants, int32_t levelsGoal,
                                  Velmora::Input::IVibrationService& vibrations) = 0;
    // Moves the boats to their current positions, and ends when the animation is over.
    virtual Task<> MoveParticipants() = 0;

    // Shows the first reward of a place beside its chest.
    virtual void ShowPrize(int32_t place, const std::string& icon, const std::string& amount) = 0;
    // Shows all rewards of a place in a bubble.
    virtual void ShowContents(int32_t place, const std::vector<GameRewardEntry>& rewards,
                              const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual Task<> OpenChest(int32_t place) = 0;

    virtual void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) = 0;
    // Replaces the countdown with a text, for a race that continues after the weekend.
    virtual void ShowLastRace() = 0;
    // If the player gets no prize, the window shows when the next race begins. `nextRaceIn` is 0 if the player can join
    // it now, and empty if there is none to announce.
    virtual void ShowResult(bool withPrize, const ITimerFormatter& formatter, std::optional<Ticks> nextRaceIn) = 0;
};

// The lane of one boat.
class WeekendRaceParticipantItemView : public BaseView {
public:
    void Initialize(const WeekendRaceParticipant& participant, int32_t levelsGoal,
                    Velmora::Input::IVibrationService& vibrations);
    Task<> MoveToNewPosition();
    void Skip() { m_isSkipped = true; }

private:
    bool IsUser() const { return m_participant.name.empty(); }
    void Place(float progress);
    Task<> Sail(const char* clip, float from, float to, double seconds);
    Task<> IdleAsync();
    Task<> CheerAsync();
    void ShowFinish();

    Control<Label> m_name{this, "Name"};
    Control<Image> m_medal{this, "Medal"};
    Control<Label> m_place{this, "Place"};
    Control<Label> m_progress{this, "Progress"};
    Control<Engine::Area> m_boat{this, "Boat"};
    Control<Animator> m_movement{this, "Boat"};
    Control<Image> m_finish{this, "Finish"};
    Control<Animator> m_finishAnimator{this, "Finish"};

    Velmora::Input::IVibrationService* m_vibrations = nullptr;
    WeekendRaceParticipant m_participant;
    float m_levelsGoal = 1;
    bool m_isSkipped = false;
    Task<> m_idling;
    Task<> m_cheering;
};

class WeekendRaceTableView : public GameAnimatedWindowView, public IWeekendRaceTable {
public:
    void PreInitialize() override;
    void ShowParticipants(const std::vector<WeekendRaceParticipant>& participants, int32_t levelsGoal,
                          Velmora::Input::IVibrationService& vibrations) override;
    Task<> MoveParticipants() override;
    void ShowPrize(int32_t place, const std::string& icon, const std::string& amount) override;
    void ShowContents(int32_t place, const std::vector<GameRewardEntry>& rewards,
                      const Shop::SpecialPackViewContentBuilder& builder) override;
    Task<> OpenChest(int32_t place) override;
    void UpdateTimer(const ITimerFormatter& formatter, Ticks timeLeft) override {
        // After the weekend, a finished race shows no timer. For a race that is not finished, ShowLastRace is called
        // instead.
        m_timer->SetActive(timeLeft > Ticks());
        ShowTimeLeft(*m_time, formatter, timeLeft);
    }
    void ShowLastRace() override { m_time->SetTextByKey("WeekendRace/LastRace"); }
    void ShowResult(bool withPrize, const ITimerFormatter& formatter, std::optional<Ticks> nextRaceIn) override;

private:
    Object& Chest(int32_t place) const { return *m_chests->Children()[static_cast<size_t>(place - 1)]; }
    Task<> FlyToFrame(Object& chest);

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_keep{this, "Keep", ClosePressed};
    Control<Button> m_info{this, "Info", InfoPressed};
    Control<Button> m_water{this, "Lanes"};
    Control<Label> m_description{this, "Description"};
    Control<Label> m_next{this, "Next"};
    Control<Object> m_timer{this, "Timer"};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_chests{this, "Chests"};
    Control<Object> m_bubblePlace{this, "BubblePlace"};
    Control<Animator> m_dusk{this, "Dusk"};
    Control<Object> m_frame{this, "Dusk/Frame"};

    Velmora::Input::IVibrationService* m_vibrations = nullptr;
    std::vector<WeekendRaceParticipantItemView*> m_lanes;
    WinStreakInfoBubbleView* m_bubble = nullptr;
};

// The window with the state of the race.
class WeekendRaceTablePresenter : public Presenter<IWeekendRaceTable, WeekendRaceTablePayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    void ShowPrizes();
    Task<> PlayAsync();
    Task<> ShowPrizeAsync(int32_t place, std::vector<GameRewardEntry> rewards, TaskSource<bool> landed);
    Task<> ClaimAsync(int32_t place, std::vector<GameRewardEntry> rewards);
    Task<> LeaveAsync();

    WeekendRaceSystem& m_race = Get();
    WeekendRaceAnalytics& m_analytics = Get();
    // Fixed when the window opens. If the race finishes later, its result is shown the next time.
    const bool m_isFinished = m_race.IsRaceFinished();
    bool m_isBusy = false;  // a prize is shown, and the window then closes automatically
};

}
