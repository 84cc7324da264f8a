#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Interface/Ui/Sorting.h"
#include "Modules/Windows/Control.h"

namespace Game::Services::TopBar {

// View of a counter in the top bar: a button with an icon and a number. Its template uses the template TopBar/Counter,
// whose clips show and hide the counter.
class HoodCounterView : public Velmora::Windows::BaseView {
public:
    Engine::Signal<> ButtonPressed;

    // Hides the counter and blocks its button.
    virtual void Initialize();
    virtual void Release() { Unbind(); }

    virtual void SetValue(int32_t value);
    void ShowText(std::string text);
    // Sets the second number, which is on the icon.
    void SetIconValue(int32_t value);
    void SetIconValueObjectActive(bool isActive) { SetPartActive("IconValue", isActive); }
    void SetValueObjectActive(bool isActive);
    // Shows or hides the plus sign.
    void SetAddIconObjectActive(bool isActive);

    void UnblockButton() { ButtonPressed.Unblock(); }
    void SetGlowing(bool isGlowing) { SetPartActive("Glow", isGlowing); }

    // Makes the button interactive and shows the plus sign, or turns both off.
    void UpdateButtonState(bool isButtonActive);

    bool IsShown() const { return m_isShown; }
    void ShowImmediate() { Play(true, "shown"); }
    void HideImmediate() { Play(false, "hidden"); }
    void ShowAnimated() { Play(true, "show"); }
    // Ends when the counter has disappeared, or when it is shown again.
    Engine::Task<> HideAnimated();

    void SetBaseSorting(Ui::SortingLayerAndOrder sorting) { m_sorting->SetBaseSorting(sorting); }
    void OverrideSorting(Ui::SortingLayerAndOrder sorting) { m_sorting->OverrideSorting(sorting); }
    void DisableOverride() { m_sorting->DisableOverride(); }
    bool IsHighlighted() const { return m_sorting->Overridden(); }

    // Rewards that fly to this counter land here.
    Engine::Object& IncrementAnimationTarget() const { return *m_icon; }

private:
    void Play(bool isShown, std::string_view clip);
    void SetPartActive(std::string_view name, bool isActive);
    void FitText();

    Velmora::Windows::Control<Engine::Animator> m_animator{this, ""};
    Velmora::Windows::Control<Ui::CanvasSortingOrderComponent> m_sorting{this, ""};
    Velmora::Windows::Control<Engine::Button> m_button{this, "Button", ButtonPressed};
    Velmora::Windows::Control<Engine::Label> m_value{this, "Value"};
    Velmora::Windows::Control<Engine::Object> m_icon{this, "Icon"};
    bool m_isShown = false;
};

}
