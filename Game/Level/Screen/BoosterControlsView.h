#pragma once

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Game/Services/Interface/Ui/LockSet.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

using Services::Boosters::BoosterState;
using Velmora::Windows::Control;

class BoosterButtonView : public Velmora::Windows::BaseView {
public:
    RECORD(BoosterButtonView);

    void SetVisible(bool isVisible) { Owner().SetActive(isVisible); }
    void SetCount(int32_t count, BoosterState state);
    void SetPrice(int32_t price) { m_priceText->SetText(std::to_string(price)); }
    // The player can still press a button that looks inactive.
    void SetLooksActive(bool isActive);
    void SetLoading(bool isLoading);
    // The button can be pressed only while no holder has locked it.
    void SetLocked(const char* holder, bool isLocked) { m_locks.SetLocked(holder, isLocked); }
    void SetTrigger(std::string_view name) { m_animator->SetTrigger(name); }

    // A lifted button is drawn above popups and above the dark layer of the joker tutorial.
    void SetLifted(bool isLifted);
    void SetInBackground(bool isInBackground) { m_group->alpha = isInBackground ? 0.25f : 1; }
    // Hides all badges and disables the button.
    void SetIconOnly(bool isIconOnly);

private:
    void Show();

    Control<Engine::Button> m_button{this, ""};
    Control<Engine::Image> m_ground{this, ""};
    Control<Engine::Animator> m_animator{this, ""};
    Control<Engine::Canvas> m_canvas{this, ""};
    Control<Engine::CanvasGroup> m_group{this, ""};
    Control<Engine::Image> m_icon{this, "Icon"};
    Control<Engine::Object> m_countBadge{this, "Count"};
    Control<Engine::Image> m_countGround{this, "Count"};
    Control<Engine::Label> m_count{this, "Count"};
    Control<Engine::Object> m_priceBadge{this, "Price"};
    Control<Engine::Label> m_priceText{this, "Price"};
    Control<Engine::Object> m_adsBadge{this, "Ads"};
    Control<Engine::Object> m_adsIcon{this, "Ads/Icon"};
    Control<Engine::Object> m_rotator{this, "Ads/Rotator"};

    Services::Ui::LockSet m_locks{
        [this](Services::Ui::LockState state) { m_button->SetInteractable(state == Services::Ui::LockState::Unlocked); }};
    int32_t m_amount = 0;
    BoosterState m_state = BoosterState::Available;
    bool m_isIconOnly = false;
};

class BoosterControlsView : public Velmora::Windows::BaseView {
public:
    explicit BoosterControlsView(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Movement::Curve bounceCurve;
    float bounceDuration = 0.3f;  // seconds; a bounce consists of three steps of this length
    float undoShakeDuration = 0.9f;
    RECORD(BoosterControlsView);

    // Shows or hides the buttons for hint and undo, which the first level does not have.
    void SetButtonsVisible(bool isVisible);
    void SetWildJokerButtonState(bool isVisible) { m_wildJoker->SetVisible(isVisible); }

    void SetHintCount(int32_t count, BoosterState state) { m_hint->SetCount(count, state); }
    void SetUndoCount(int32_t count, bool isActive, BoosterState state);
    void SetWildJokerCount(int32_t count, BoosterState state) { m_wildJoker->SetCount(count, state); }
    void SetBoosterPrices(int32_t hint, int32_t undo, int32_t wildJoker);

    // Throws std::out_of_range if there is no button for the booster.
    void SetAdsLoadingState(Core::BoosterType booster, bool isLoading);
    void SetGameplayAnimationsState(bool isPlaying);

    void BounceHint(bool isOn);
    Engine::Sequence BuildUndoBounceSequence();
    void BounceUndoNewUI() { m_undo->SetTrigger("shake"); }
    void StopBounceUndoNewUI() { m_undo->SetTrigger("idle"); }

    // Moves the buttons down off the screen, or back. They are away while a window over the level shows the counters of
    // the top bar, because such a window can have offers at the bottom.
    void SetMovedAway(bool isMovedAway);

    void WildJokerTutorial(bool isActive);
    void SetWildJokerSelectionButtonState(bool isPopupActive);

    Engine::Object& BoosterWildJokerTransform() const { return m_wildJoker->Owner(); }
    bool UndoButtonState() const { return m_undoButtonState; }

private:
    static constexpr const char* RotatorLock = "RotatorLock";
    static constexpr const char* GameplayAnimationsLock = "GameplayAnimationsLock";

    Engine::Sequence Bounce(Engine::Object& button);

    Engine::Tweens& m_tweens;
    Engine::Sequence m_hintAnimation;
    bool m_undoButtonState = false;
    bool m_isMovedAway = false;

    Control<BoosterButtonView> m_hint{this, "Hint"};
    Control<BoosterButtonView> m_undo{this, "Undo"};
    Control<BoosterButtonView> m_wildJoker{this, "WildJoker"};
    Control<Engine::Area> m_buttons{this, "Buttons"};
    Control<Engine::CanvasGroup> m_tutorial{this, "WildJokerTutorial"};
    Control<Engine::Object> m_hand{this, "Hand"};
};

}
