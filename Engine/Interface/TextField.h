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

// A text field with one line. In fields for numbers, the first typed character replaces the old number.
class TextField : public Component, public IPointerClick {
public:
    TextField(Drawing::Window& window, Signal<const Drawing::WindowEvent&>& events) : m_window(window), m_events(events) {}
    static constexpr bool NeedsPlace = true;

    std::string placeholder;
    // Number accepts digits, and a minus at the beginning.
    Letters letters = Letters::Any;
    // Maximum number of characters; 0 for no limit.
    int32_t most = 0;
    Reference<Label> label;

    const std::string& Text() const { return m_text; }
    // Doesn't fire `changed`.
    void SetText(std::string text);

    Signal<const std::string&> changed;
    // Fired at the end of the input, if the player has typed or deleted something or pressed Return. Not fired if the
    // field is disabled during the input.
    Signal<const std::string&> ended;

    void OnPointerClick(const Pointer&) override;

    RECORD(TextField);

protected:
    void OnAwake() override { Show(); }
    void OnDisable() override { Leave(); }

private:
    void Take(const Drawing::WindowEvent& event);
    void AppendAccepted(const std::string& text);
    void DeleteLastCharacter();
    void End(bool isConfirmed);
    void Leave();
    void Show();

    Drawing::Window& m_window;
    Signal<const Drawing::WindowEvent&>& m_events;
    Subscription m_listening;
    std::string m_text;
    bool m_isEditing = false;
    bool m_isUntouched = false;  // nothing was typed or deleted since the tap
};

}
