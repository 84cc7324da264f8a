#pragma once

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Modules/Windows/BaseView.h"

namespace Velmora::Windows {

// The signal that fires when the player uses a control. Some controls also fire it without the player, for example when
// code sets a Toggle. Other modules can add an overload for their own controls.
inline Engine::Signal<>& SignalOf(Engine::Button& button) { return button.clicked; }
inline Engine::Signal<bool>& SignalOf(Engine::Toggle& toggle) { return toggle.changed; }
inline Engine::Signal<float>& SignalOf(Engine::Slider& slider) { return slider.changed; }
inline Engine::Signal<>& SignalOf(Engine::ScrollView& view) { return view.moved; }

// An object or component that a view needs from its template: a Button, a Label, an Animator, an Object. It is an error
// if the template lacks it.
//
//     Control<Label> m_amount{this, "Amount"};
//     Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
//
// The name can be a path: "Sound/Toggle" is the Toggle directly below an object "Sound". An empty name stands for the
// view's own object. If a control is a view itself, its own controls are searched for below its object.
//
// A signal of the view can be passed as well, like `ClosePressed`. It fires whenever the player uses the control, until
// the window closes. With Blocked::DuringShow, it doesn't fire before the window has opened.
template <class T>
class Control final : public Detail::FoundControl {
public:
    Control(BaseView* view, std::string_view name) : FoundControl(*view, name) {}

    template <class... Arguments>
    Control(BaseView* view, std::string_view name, Engine::Signal<Arguments...>& passedOn, Blocked blocked = Blocked::Never)
        : FoundControl(*view, name) {
        m_bind = [view, &passedOn, blocked](T& control) {
            if (blocked == Blocked::DuringShow) view->BlockDuringShow(passedOn);
            view->On(SignalOf(control),
                     [&passedOn](const std::decay_t<Arguments>&... arguments) { passedOn.Fire(arguments...); });
        };
    }

    T* Get() const { return m_control.Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

private:
    bool Find(Engine::Object& object, [[maybe_unused]] const ViewStyle& style) override {
        if constexpr (std::is_same_v<T, Engine::Object>) {
            m_control = object;
        } else {
            m_control = object.Get<T>();
        }
        if constexpr (std::is_base_of_v<BaseView, T>) {
            if (m_control) m_control->FindControls(style);
        }
        return m_control.Get() != nullptr;
    }
    void Bind() override {
        if (m_bind) m_bind(*m_control);
    }
    std::string_view TypeName() const override { return Engine::KeyOf<T>()->name; }

    Engine::Handle<T> m_control;
    std::function<void(T&)> m_bind;
};

}
