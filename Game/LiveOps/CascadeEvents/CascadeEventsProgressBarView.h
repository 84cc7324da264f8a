#pragma once

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Ui::CascadeEventBarAnimationTrigger;

class CascadeEventsProgressBarView : public BaseView {
public:
    Signal<> OpenPopup;

    void DisableAllViews();
    void SetBarViewToActiveState();
    void SetBarViewToInActiveState(bool shouldHaveText);
    void SetBarViewToCompletedEventState(bool hasActiveTimer);

    void SetClosedEventText(int32_t minLevel) {
        m_closedText->SetTextByKey("CascadeEvents/General/barUnlockText", {std::to_string(minLevel)});
    }
    void SetTime(float seconds);
    void SetCurrentProgress(int32_t current, int32_t total);
    void SetStagePrize(const CascadeEventRewardData& reward, const Services::Localization::ITimerFormatter& formatter);
    void HideStageReward() { m_prize->Owner().SetActive(false); }

    // Lights up the crown of the bar while new crowns arrive there.
    void SwitchTokenReceiveFX(bool isActive) { m_crownLight->SetActive(isActive); }
    void TriggerBarAnimation(CascadeEventBarAnimationTrigger trigger);
    Task<> TriggerPrizeGetAnimation();
    void ShowNextPrize() { m_prize->Play("come"); }

    Services::Ui::CascadeEventMenuBarAnimationSettings BarFillAnimationSettings() const;
    Services::Ui::CascadeEventMenuRewardsAnimationSettings TokenAnimationSettings() const;
    Services::Ui::CascadeEventMenuRewardsAnimationSettings PrizeAnimationSettings(Object* target) const;
    // Prizes without a counter fly to an invisible object. Moves this object to `place` and returns it.
    Object& FlightTargetAt(Engine::Vector2 place) {
        m_flightTarget->SetWorldPosition(place);
        return *m_flightTarget;
    }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "Bar", OpenPopup};
    Control<Object> m_open{this, "Running"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Object> m_shine{this, "Shine"};
    Control<Label> m_progress{this, "Progress"};
    Control<Engine::Area> m_crown{this, "Crown"};
    Control<Object> m_crownLight{this, "CrownLight"};
    Control<Animator> m_prize{this, "Prize"};
    Control<Image> m_prizeIcon{this, "Prize/Icon"};
    Control<Object> m_prizeLight{this, "Prize/Light"};
    Control<Label> m_prizeAmount{this, "PrizeAmount"};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_closed{this, "Closed"};
    Control<Label> m_closedText{this, "Closed/Text"};
    Control<Object> m_done{this, "Done"};
    Control<Engine::Area> m_source{this, "Source"};
    Control<Object> m_flightTarget{this, "Pocket"};
    Control<Object> m_flights{this, "Flights"};
};

}
