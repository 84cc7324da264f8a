#pragma once

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::CascadeEvents {

struct CascadeEventStairsPayload : CascadeEventPopupPayload {
    std::vector<CascadeEventRewardData> stagePrizes;
    int32_t currentStage = 0;
};

struct ICascadeEventsPopupView : IContract {
    Signal<> ClosePressed, PlayPressed;
    virtual void ShowEvent(const CascadeEventStairsPayload& event,
                           const Services::Localization::ITimerFormatter& formatter) = 0;
    virtual void SetTime(float seconds) = 0;
};

// A stage with its prize, shown as a step of the staircase.
class CascadeEventStepView : public BaseView {
public:
    void SetPrize(int32_t number, const std::string& sprite, const std::string& amount);
    void MarkAsDone(bool hasTick, bool hasCrown);
    // Plays the animation with which the step appears. Steps with a higher `place` start later.
    void Rise(int32_t place) { m_animator->Play("rise" + std::to_string(place)); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Object> m_badge{this, "Badge"};
    Control<Label> m_number{this, "Number"};
    Control<Object> m_tick{this, "Tick"};
    Control<Image> m_prize{this, "Prize"};
    Control<Label> m_amount{this, "Amount"};
    Control<Object> m_crown{this, "Crown"};
};

class CascadeEventPopupView : public GameAnimatedWindowView, public ICascadeEventsPopupView {
public:
    void ShowEvent(const CascadeEventStairsPayload& event,
                   const Services::Localization::ITimerFormatter& formatter) override;
    void SetTime(float seconds) override;

private:
    void ShowSteps(const CascadeEventStairsPayload& event, const Services::Localization::ITimerFormatter& formatter);

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_play{this, "Play", PlayPressed, Blocked::DuringShow};
    Control<Label> m_title{this, "Ribbon"};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_steps{this, "Steps"};
    Control<Engine::Area> m_fill{this, "Progress/Fill"};
    Control<Label> m_progress{this, "Progress/Text"};
    Control<Image> m_stagePrize{this, "Progress/Picture"};
    Control<Object> m_categories{this, "Rule/Categories"};
    Control<Object> m_goldRush{this, "Rule/GoldRush"};
    Control<Label> m_crownsPerMove{this, "Rule/Value"};
    Control<Label> m_rule{this, "Rule/Text"};
    Control<Label> m_multiplier{this, "FirstTry/Value"};
};

class CascadeEventsPopupPresenter : public Presenter<ICascadeEventsPopupView, CascadeEventStairsPayload> {
    using Presenter::Presenter;
    void Initialize() override;
    Task<> CloseWith(CascadePopupUserDecision decision);
};

}
