#pragma once

#include "Engine/Math/Vector2.h"

#include <string>
#include <variant>

namespace Engine::Drawing {

// A finger or the pressed mouse. Positions are pixels from the lower left corner of the window.
struct TouchEvent {
    // Lost: the touch was cancelled because the window lost the focus or the application went to the background.
    // `position` is not set.
    enum class Phase { Down, Move, Up, Lost };

    Phase phase;
    // 0 for the first finger on the screen, 1 for the second. The number is reused after the finger was lifted.
    int finger;
    Vector2 position;
};

struct KeyEvent {
    std::string key;  // for example "F5", "Return" or "A"
    bool isDown;
};

struct TextEvent {
    std::string text;
};

// The back key of a phone, or Escape.
struct BackEvent {};

struct FocusEvent {
    bool hasFocus;
};

// `isPaused` is true when the application goes to the background or is about to quit, and false when it comes back.
struct PauseEvent {
    bool isPaused;
};

struct ResizeEvent {
    int width;
    int height;
};

struct QuitEvent {};

using WindowEvent = std::variant<TouchEvent, KeyEvent, TextEvent, BackEvent, FocusEvent, PauseEvent, ResizeEvent, QuitEvent>;

}
