#pragma once

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Math/Rect.h"

#include <memory>
#include <span>

namespace Engine::Drawing {

// Whether a window is shown on a screen, or exists only in memory for screenshots and tests.
enum class Display { Screen, None };

bool HasDisplay();

struct WindowSettings {
    std::string title;
    int width = 1080;
    int height = 1920;
    Display display = Display::Screen;
};

// `Width`, `Height` and touch positions are physical pixels, also on high-density displays.
class Window {
public:
    // Throws std::runtime_error when there is no display or no OpenGL ES 3. A window that doesn't fit the screen is
    // made smaller, with its proportions kept.
    explicit Window(const WindowSettings& settings);
    ~Window();

    int Width() const;
    int Height() const;

    // The system may choose a different size. A ResizeEvent reports the new size.
    void Resize(int width, int height);
    void SetTitle(const std::string& title);

    // Margins of the window that a notch or rounded corners may cover. They are 0 until `SetSafeArea` sets them.
    Insets SafeArea() const;
    void SetSafeArea(const Insets& safeArea);

    // All events since the last call, in order. Valid until the next call.
    std::span<const WindowEvent> Events();

    // While text input is on, phones show their keyboard and typed letters arrive as TextEvents.
    void SetTextInput(bool isOn);

    void SetClipboard(const std::string& text);
    std::string Clipboard() const;

    // 0 or less: as many as the display shows.
    void SetTargetFrameRate(int framesPerSecond);
    int TargetFrameRate() const;

    bool IsVisible() const;

    // Blocks until the next frame is due, if the window is on a screen.
    void Present();

    // For the painter: whether the buffer that it draws to still contains the last picture.
    bool PreservesContent() const;
    // For the painter: whether the visible picture was lost, for example while the application was in the background.
    // It must then be drawn again, even if nothing has changed.
    bool HasLostContent() const;
    void OnContentDrawn();

    void MakeCurrent();

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}
