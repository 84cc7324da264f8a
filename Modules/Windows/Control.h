#pragma once

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Modules/Windows/BaseView.h"

namespace Velmora::Windows {

// What the player does with a control. One of another room can have such a function as well, beside its class.
inline Engine::Signal<>& SignalOf(Engine::Button& button) { return button.clicked; }
inline Engine::Signal<bool>& SignalOf(Engine::Toggle& toggle) { return toggle.changed; }
inline Engine::Signal<float>& SignalOf(Engine::Slider& slider) { return slider.changed; }
inline Engine::Signal<>& SignalOf(Engine::ScrollView& view) { return view.moved; }

// Something on the template that the view works with: a Button, a Label, an Animator, an Object. It is found by its name when
// the view is made, and a view whose template lacks one says so.
//
//     Control<Label> m_amount{this, "Amount"};
//     Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
//
// A part that is a view itself finds its own controls below it. "Sound/Toggle" is the Toggle somewhere below the first "Sound", and "" the view's own object. The second kind passes on
// what the player does, for a window only from its end of the show if it says so, and until it closes.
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
