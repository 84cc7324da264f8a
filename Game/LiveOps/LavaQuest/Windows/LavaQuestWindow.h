#pragma once

#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::LavaQuest {

using Services::Localization::ITimerFormatter;

struct ILavaQuestWindowView : IContract {
    Signal<> ClosePressed, InfoPressed, TutorialPressed;

    virtual void SetProgress(int32_t step, int32_t total) = 0;
    virtual Task<> AnimateProgressAsync(int32_t from, int32_t to, int32_t total) = 0;
    virtual void SetParticipantsCount(int32_t active, int32_t total) = 0;
    virtual Task<> AnimateParticipantsCountAsync(int32_t from, int32_t to, int32_t total) = 0;

    virtual void SetEventTime(const std::string& timeLeft) = 0;
    virtual void ShowTimerFinishedState() = 0;
    virtual void ShowStateInfo(bool hasFailed) = 0;
    virtual void SetTapToContinueActiveState(bool isActive) = 0;
    // The button that opens the tutorial popup.
    virtual void SetInfoActive(bool isActive) = 0;

    // Shows one bubble of the tutorial. `step` starts at 0. Returns false after the last one.
    virtual bool ShowTutorial(int32_t step, int32_t participants) = 0;
    virtual void HideTutorial() = 0;
};

// A counter such as "2/5".
class LavaQuestAnimatedCounterView : public Velmora::Windows::BaseView {
public:
    void SetValue(int32_t value, int32_t total);
    Task<> AnimateValueAsync(int32_t from, int32_t to, int32_t total);

private:
    Task<> AnimateFontSize(float to);

    Control<Label> m_value{this, "Value"};
    Control<Label> m_total{this, "Total"};
    Control<Label> m_change{this, "Change"};
    Control<Animator> m_animator{this, ""};
};

class LavaQuestWindowView : public GameAnimatedWindowView, public ILavaQuestWindowView {
public:
    LavaQuestWindowView() { windowType = Velmora::Windows::WindowType::Fullscreen; }

    void PreInitialize() override;

private:
    void SetProgress(int32_t step, int32_t total) override { m_progress->SetValue(step, total); }
    Task<> AnimateProgressAsync(int32_t from, int32_t to, int32_t total) override {
        return m_progress->AnimateValueAsync(from, to, total);
    }
    void SetParticipantsCount(int32_t active, int32_t total) override { m_participants->SetValue(active, total); }
    Task<> AnimateParticipantsCountAsync(int32_t from, int32_t to, int32_t total) override {
        return m_participants->AnimateValueAsync(from, to, total);
    }
    void SetEventTime(const std::string& timeLeft) override;
    void ShowTimerFinishedState() override;
    void ShowStateInfo(bool hasFailed) override;
    void SetTapToContinueActiveState(bool isActive) override { m_continue->SetActive(isActive); }
    void SetInfoActive(bool isActive) override { m_info->Owner().SetActive(isActive); }
    bool ShowTutorial(int32_t step, int32_t participants) override;
    void HideTutorial() override { m_tutorial->SetActive(false); }

    Control<Animator> m_animator{this, ""};
    Control<Object> m_steps{this, "Steps"};
    Control<Object> m_crowd{this, "Participants"};
    LavaQuestAnimatedCounterView* m_progress = nullptr;
    LavaQuestAnimatedCounterView* m_participants = nullptr;
    Control<Label> m_time{this, "Time"};
    Control<Object> m_timer{this, "Timer"};
    Control<Object> m_active{this, "Active"};
    Control<Object> m_failed{this, "Failed"};
    Control<Label> m_result{this, "Failed/Result"};
    Control<Object> m_continue{this, "Continue"};
    Control<Object> m_tutorial{this, "Tutorial"};
    Control<Object> m_bubbles{this, "Bubbles"};
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_screen{this, "Screen", ClosePressed, Blocked::DuringShow};
    Control<Button> m_go{this, "Go", ClosePressed, Blocked::DuringShow};
    Control<Object> m_tapHint{this, "TapHint"};
    Control<Button> m_info{this, "Info", InfoPressed, Blocked::DuringShow};
    Control<Button> m_next{this, "Next", TutorialPressed};
};

// The window in front of the lava lake, with counters for the player's steps and the participants.
class LavaQuestWindowPresenter : public Presenter<ILavaQuestWindowView, LavaQuestWindowPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    Task<> AnimateCountersAsync();
    Task<> AwaitTimeExpired();
    Task<> RunTutorialAsync();
    Task<> OnInfoPressed() { return Windows().ShowAsync(Resolve(GameWindowsNames::LavaQuestTutorialPopup)); }
    void ShowTime(Ticks left);
    void PlayCounterFeedback();

    LavaQuestService& m_quest = Get();
};

}
