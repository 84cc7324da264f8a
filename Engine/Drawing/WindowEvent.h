#pragma once

#include "Engine/Math/Vector2.h"

#include <string>
#include <variant>

namespace Engine::Drawing {

// A finger or the pressed mouse. Positions are pixels from the lower left corner of the window.
struct TouchEvent {
    // Lost is a finger of which nothing more will be heard, because the application has left the screen.
    enum class Phase { Down, Move, Up, Lost };

    Phase phase;
    // 0 for the first finger on the glass, 1 for the second; free again once lifted.
    int finger;
    Vector2 position;
};

// A key of a keyboard by its name on it: "F5", "Return", "A".
struct KeyEvent {
    std::string key;
    bool isDown;
};

// Letters typed while text input is on.
struct TextEvent {
    std::string text;
};

// The back key of a phone, or Escape.
struct BackEvent {};

struct FocusEvent {
    bool hasFocus;
};

// The application goes to the background or comes back from it.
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
