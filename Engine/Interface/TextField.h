#pragma once

#include <string>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Objects/Reference.h"

namespace Engine {

namespace Drawing {
class Window;
}
class Label;

enum class Letters : uint8_t { Any, Digits, Number };
ENUM_NAMES(Letters, Any, Digits, Number)

// A line that the player writes. A tap brings the keyboard; Return, the back key or a touch elsewhere ends it. Numbers are
// written anew: the first digit takes the place of those before.
class TextField : public Component, public IPointerClick {
public:
    TextField(Drawing::Window& window, Signal<const Drawing::WindowEvent&>& events) : m_window(window), m_events(events) {}
    static constexpr bool NeedsPlace = true;

    // Shown pale while nothing is written.
    std::string placeholder;
    // What is taken; everything else is passed over. A number may begin with a minus.
    Letters letters = Letters::Any;
    // How many letters at most; 0 for as many as one likes.
    int32_t most = 0;
    Reference<Label> label;

    const std::string& Text() const { return m_text; }
    // Tells nobody.
    void SetText(std::string text);

    // With every letter that the player writes or takes back.
    Signal<const std::string&> changed;
    // The player has finished: has written something, or says with Return that it is right.
    Signal<const std::string&> ended;

    void OnPointerClick(const Pointer&) override;

    RECORD(TextField);

protected:
    void OnAwake() override { Show(); }
    void OnDisable() override { Leave(); }

private:
    void Take(const Drawing::WindowEvent& event);
    void Write(const std::string& text);
    void TakeBack();
    void End(bool isConfirmed);
    void Leave();
    void Show();

    Drawing::Window& m_window;
    Signal<const Drawing::WindowEvent&>& m_events;
    Subscription m_listening;
    std::string m_text;
    bool m_isWritten = false;
    bool m_isUntouched = false;  // since the tap
};

}
