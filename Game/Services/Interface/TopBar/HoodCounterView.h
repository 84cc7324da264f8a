#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Interface/Ui/Sorting.h"
#include "Modules/Windows/Control.h"

namespace Game::Services::TopBar {

// A counter of the top bar as it is seen: a number beside a picture, which may be a button. Its template uses TopBar/Counter,
// whose clips say how it comes and goes.
class HoodCounterView : public Velmora::Windows::BaseView {
public:
    Engine::Signal<> ButtonPressed;

    // It is hidden, and its button does not answer yet.
    virtual void Initialize();
    virtual void Release() { Unbind(); }

    virtual void SetValue(int32_t value);
    // In place of a number, such as the time until there is more.
    void ShowText(std::string text);
    // The second number, on the picture.
    void SetIconValue(int32_t value);
    void SetIconValueObjectActive(bool isActive) { SetPartActive("IconValue", isActive); }
    void SetValueObjectActive(bool isActive);
    // A plus. The number makes room for it.
    void SetAddIconObjectActive(bool isActive);

    void UnblockButton() { ButtonPressed.Unblock(); }
    // It shines while something flies to it.
    void SetGlowing(bool isGlowing) { SetPartActive("Glow", isGlowing); }

    // Whether it leads anywhere. If so it has a plus.
    void UpdateButtonState(bool isButtonActive);

    bool IsShown() const { return m_isShown; }
    void ShowImmediate() { Play(true, "shown"); }
    void HideImmediate() { Play(false, "hidden"); }
    void ShowAnimated() { Play(true, "show"); }
    // Ends when it has gone, or is shown again.
    Engine::Task<> HideAnimated();

    void SetBaseSorting(Ui::SortingLayerAndOrder sorting) { m_sorting->SetBaseSorting(sorting); }
    void OverrideSorting(Ui::SortingLayerAndOrder sorting) { m_sorting->OverrideSorting(sorting); }
    void DisableOverride() { m_sorting->DisableOverride(); }
    bool IsHighlighted() const { return m_sorting->Overridden(); }

    // Where rewards that fly to this counter land.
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
