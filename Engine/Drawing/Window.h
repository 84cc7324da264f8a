#pragma once

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Math/Rect.h"

#include <memory>
#include <span>

namespace Engine::Drawing {

// Whether a window stands on a screen or only in memory, for pictures and tests.
enum class Display { Screen, None };

// Whether this machine has a screen to open a window on.
bool HasDisplay();

struct WindowSettings {
    std::string title;
    int width = 1080;
    int height = 1920;
    Display display = Display::Screen;
};

// Where the game is seen and touched. All sizes are real pixels, also on displays that count in larger points.
class Window {
public:
    // Throws std::runtime_error when there is no display or no OpenGL ES 3. A window that doesn't fit the screen is made
    // smaller, with its proportions kept.
    explicit Window(const WindowSettings& settings);
    ~Window();

    int Width() const;
    int Height() const;

    // Changes the size, as far as the screen has room and the system lets a window choose; a ResizeEvent follows.
    void Resize(int width, int height);
    void SetTitle(const std::string& title);

    // How far a notch or rounded corners reach into the window. Settable, to try what only phones have.
    Insets SafeArea() const;
    void SetSafeArea(const Insets& safeArea);

    // What happened since the last call, in order. Valid until the next call.
    std::span<const WindowEvent> Events();

    // Text events come only while this is on; phones then show their keyboard.
    void SetTextInput(bool isOn);

    // What the player can paste elsewhere.
    void SetClipboard(const std::string& text);
    std::string Clipboard() const;

    // Frames a second at most; 0 or less leaves it to the display.
    void SetTargetFrameRate(int framesPerSecond);
    int TargetFrameRate() const;

    // False while the window is minimised, or the application in the background.
    bool IsSeen() const;

    // Shows what is new, then waits for the next frame's time. Without a display it never waits.
    void Present();

    // What its painter asks and tells. The picture stays in the window from frame to frame, so that drawing what has changed
    // is enough, unless the system can't do that: then every new picture is drawn whole.
    bool KeepsPicture() const;
    // Whether what the player sees is gone, as when the application comes back: it is drawn again, changed or not.
    bool HasLostPicture() const;
    void HasNewPicture();

    // Has the graphics calls that follow on this thread go to this window. Painters call it themselves.
    void MakeCurrent();

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}
