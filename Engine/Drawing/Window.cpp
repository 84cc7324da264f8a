#include "Engine/Drawing/Window.h"

#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <vector>

#include <EGL/egl.h>
#include <GLES3/gl3.h>
#include <SDL.h>

namespace Engine::Drawing {

namespace {

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

bool IsOnScreen() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

// Keeps the graphics driver loaded when no window is open. Loading it again takes longer than most tests, and each
// unloading leaks some memory.
void KeepDriver() {
    [[maybe_unused]] static const bool isKept = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
}

SDL_Point FittingSize(int width, int height) {
    SDL_Rect usable;
    if (!IsOnScreen() || SDL_GetDisplayUsableBounds(0, &usable) != 0) return {width, height};
    const float titleBar = 40;
    const float scale = std::min({1.0f, static_cast<float>(usable.w) / static_cast<float>(width),
                                  (static_cast<float>(usable.h) - titleBar) / static_cast<float>(height)});
    return {static_cast<int>(static_cast<float>(width) * scale), static_cast<int>(static_cast<float>(height) * scale)};
}

template <class Function>
Function* FindEgl(const char* name) {
    return reinterpret_cast<Function*>(SDL_GL_GetProcAddress(name));
}

// Tells the system to keep the current window's picture after showing it. Returns false if that isn't supported.
bool KeepPictures() {
    // A window in memory is never shown, so it always keeps its picture.
    if (!IsOnScreen()) return true;
    const auto display = FindEgl<decltype(eglGetCurrentDisplay)>("eglGetCurrentDisplay");
    const auto surface = FindEgl<decltype(eglGetCurrentSurface)>("eglGetCurrentSurface");
    const auto set = FindEgl<decltype(eglSurfaceAttrib)>("eglSurfaceAttrib");
    return display && surface && set && display() != EGL_NO_DISPLAY &&
           set(display(), surface(EGL_DRAW), EGL_SWAP_BEHAVIOR, EGL_BUFFER_PRESERVED);
}

SDL_Window* OpenWindow(const char* title, int width, int height, Uint32 flags) {
    SDL_Window* window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                          flags | SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) Fail("cannot open a window");
    return window;
}

}

bool HasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"); }

struct Window::State {
    static constexpr SDL_FingerID mouse = -1;
    static constexpr SDL_FingerID freeIndex = -2;

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool isOnScreen = true;
    bool isPaused = false;
    Insets safeArea;
    std::chrono::nanoseconds frameTime{0};
    std::chrono::nanoseconds displayTime{0};
    std::chrono::steady_clock::time_point nextFrame;

    // One frame is not enough: after a resize, the first frame may still be drawn to a surface of the old size.
    static constexpr int framesAfterLoss = 2;
    std::atomic<int> framesToRedraw = framesAfterLoss;
    bool canKeepPicture = false;
    bool hasPicture = false;
    bool isPictureNew = false;

    // SDL has one event queue for the whole process, and phones fill it from other threads. Each window watches the
    // queue and stores its own events, guarded by `mutex`.
    std::mutex mutex;
    std::vector<WindowEvent> arrived;
    std::vector<WindowEvent> handedOut;
    std::vector<SDL_FingerID> fingers;

    ~State() {
        SDL_DelEventWatch(&Watch, this);
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    static int Watch(void* self, SDL_Event* event) {
        static_cast<State*>(self)->Take(*event);
        return 0;
    }

    void Take(const SDL_Event& event) {
        const std::scoped_lock lock(mutex);
        const Uint32 own = SDL_GetWindowID(window);
        switch (event.type) {
            case SDL_QUIT:
                Close();
                break;
            case SDL_APP_DIDENTERBACKGROUND:
                LoseFingers();
                SetPaused(true);
                break;
            case SDL_APP_WILLENTERFOREGROUND:
                framesToRedraw = framesAfterLoss;
                SetPaused(false);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.windowID == own) TakeWindowEvent(event.window.event);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.key.windowID == own) TakeKey(event.key);
                break;
            case SDL_TEXTINPUT:
                if (event.text.windowID == own) arrived.push_back(TextEvent{event.text.text});
                break;
            case SDL_FINGERDOWN:
                TakeFinger(event.tfinger, own, TouchEvent::Phase::Down);
                break;
            case SDL_FINGERMOTION:
                TakeFinger(event.tfinger, own, TouchEvent::Phase::Move);
                break;
            case SDL_FINGERUP:
                TakeFinger(event.tfinger, own, TouchEvent::Phase::Up);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.windowID == own && event.button.button == SDL_BUTTON_LEFT) {
                    TakeMouse(event.button.x, event.button.y,
                              event.type == SDL_MOUSEBUTTONDOWN ? TouchEvent::Phase::Down : TouchEvent::Phase::Up);
                }
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.windowID == own) {
                    TakeMouse(event.motion.x, event.motion.y, TouchEvent::Phase::Move);
                }
                break;
            default:
                break;
        }
    }

    void TakeWindowEvent(Uint8 kind) {
        switch (kind) {
            case SDL_WINDOWEVENT_FOCUS_GAINED:
                arrived.push_back(FocusEvent{true});
                break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                LoseFingers();
                arrived.push_back(FocusEvent{false});
                break;
            case SDL_WINDOWEVENT_MINIMIZED:
                LoseFingers();
                SetPaused(true);
                break;
            case SDL_WINDOWEVENT_RESTORED:
                framesToRedraw = framesAfterLoss;
                SetPaused(false);
                break;
            case SDL_WINDOWEVENT_CLOSE:
                Close();
                break;
            case SDL_WINDOWEVENT_SIZE_CHANGED: {
                const SDL_Point size = PixelSize();
                framesToRedraw = framesAfterLoss;
                arrived.push_back(ResizeEvent{size.x, size.y});
                break;
            }
            case SDL_WINDOWEVENT_EXPOSED:
            case SDL_WINDOWEVENT_SHOWN:
            case SDL_WINDOWEVENT_DISPLAY_CHANGED:
                framesToRedraw = framesAfterLoss;
                break;
            default:
                break;
        }
    }

    void SetPaused(bool isNowPaused) {
        if (std::exchange(isPaused, isNowPaused) != isNowPaused) arrived.push_back(PauseEvent{isNowPaused});
    }

    // Sends a PauseEvent first, because the game saves its data when it is paused.
    void Close() {
        SetPaused(true);
        arrived.push_back(QuitEvent{});
    }

    void TakeKey(const SDL_KeyboardEvent& event) {
        const bool isDown = event.type == SDL_KEYDOWN;
        if (event.keysym.sym == SDLK_AC_BACK || event.keysym.sym == SDLK_ESCAPE) {
            if (isDown && !event.repeat) arrived.push_back(BackEvent{});
        } else {
            arrived.push_back(KeyEvent{SDL_GetKeyName(event.keysym.sym), isDown});
        }
    }

    void TakeFinger(const SDL_TouchFingerEvent& event, Uint32 own, TouchEvent::Phase phase) {
        if (event.windowID != 0 && event.windowID != own) return;
        const SDL_Point size = PixelSize();
        TakeTouch(event.fingerId, phase, {event.x * static_cast<float>(size.x), (1 - event.y) * static_cast<float>(size.y)});
    }

    void TakeMouse(int x, int y, TouchEvent::Phase phase) {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        const SDL_Point size = PixelSize();
        const Vector2 part{static_cast<float>(x) / static_cast<float>(width),
                           1 - static_cast<float>(y) / static_cast<float>(height)};
        TakeTouch(mouse, phase, part * Vector2{static_cast<float>(size.x), static_cast<float>(size.y)});
    }

    void LoseFingers() {
        for (std::size_t i = 0; i < fingers.size(); ++i) {
            if (std::exchange(fingers[i], freeIndex) != freeIndex) {
                arrived.push_back(TouchEvent{TouchEvent::Phase::Lost, static_cast<int>(i), {}});
            }
        }
    }

    void TakeTouch(SDL_FingerID id, TouchEvent::Phase phase, Vector2 position) {
        auto place = std::find(fingers.begin(), fingers.end(), id);
        if (phase == TouchEvent::Phase::Down) {
            if (place != fingers.end()) return;
            place = std::find(fingers.begin(), fingers.end(), freeIndex);
            if (place == fingers.end()) place = fingers.insert(place, id);
            *place = id;
        } else if (place == fingers.end()) {
            return;
        }
        const auto finger = static_cast<int>(place - fingers.begin());
        if (phase == TouchEvent::Phase::Up) *place = freeIndex;
        arrived.push_back(TouchEvent{phase, finger, position});
    }

    SDL_Point PixelSize() const {
        SDL_Point size;
        SDL_GL_GetDrawableSize(window, &size.x, &size.y);
        return size;
    }
};

Window::Window(const WindowSettings& settings) : m_state(std::make_unique<State>()) {
    if (settings.display == Display::None && !SDL_WasInit(SDL_INIT_VIDEO)) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    }
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("there is no display to open a window on");
    // Without a screen, SDL silently chooses a driver that shows nothing.
    if (!IsOnScreen() && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        throw std::runtime_error("there is no display to open a window on");
    }

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    KeepDriver();

    State& state = *m_state;
    state.isOnScreen = settings.display == Display::Screen && IsOnScreen();
    const SDL_Point size = FittingSize(settings.width, settings.height);
    state.window = OpenWindow(settings.title.c_str(), size.x, size.y, state.isOnScreen ? 0 : SDL_WINDOW_HIDDEN);
    state.context = SDL_GL_CreateContext(state.window);
    if (!state.context) Fail("this display has no OpenGL ES 3");
    SDL_GL_SetSwapInterval(state.isOnScreen ? 1 : 0);
    SDL_DisplayMode mode{};
    SDL_GetWindowDisplayMode(state.window, &mode);
    state.displayTime = std::chrono::nanoseconds(1'000'000'000 / (mode.refresh_rate > 0 ? mode.refresh_rate : 60));
    SDL_StopTextInput();
    SDL_AddEventWatch(&State::Watch, &state);
}

Window::~Window() = default;

int Window::Width() const { return m_state->PixelSize().x; }
int Window::Height() const { return m_state->PixelSize().y; }

void Window::Resize(int width, int height) {
    if (IsOnScreen()) {
        const SDL_Point size = FittingSize(width, height);
        SDL_SetWindowSize(m_state->window, size.x, size.y);
        return SDL_SetWindowPosition(m_state->window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    }
    // The surface of an offscreen window can't be resized, so the context moves to a new window.
    SDL_Window* const old = m_state->window;
    m_state->window = OpenWindow(SDL_GetWindowTitle(old), width, height, SDL_WINDOW_HIDDEN);
    SDL_GL_MakeCurrent(m_state->window, m_state->context);
    SDL_DestroyWindow(old);
    m_state->framesToRedraw = State::framesAfterLoss;
    const std::scoped_lock lock(m_state->mutex);
    m_state->arrived.push_back(ResizeEvent{width, height});
}

void Window::SetTitle(const std::string& title) { SDL_SetWindowTitle(m_state->window, title.c_str()); }

Insets Window::SafeArea() const { return m_state->safeArea; }
void Window::SetSafeArea(const Insets& safeArea) { m_state->safeArea = safeArea; }

std::span<const WindowEvent> Window::Events() {
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    const std::scoped_lock lock(m_state->mutex);
    m_state->handedOut.clear();
    std::swap(m_state->handedOut, m_state->arrived);
    return m_state->handedOut;
}

void Window::SetTextInput(bool isOn) { isOn ? SDL_StartTextInput() : SDL_StopTextInput(); }

void Window::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

std::string Window::Clipboard() const {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Window::SetTargetFrameRate(int framesPerSecond) {
    m_state->frameTime = std::chrono::nanoseconds(framesPerSecond > 0 ? 1'000'000'000 / framesPerSecond : 0);
}

int Window::TargetFrameRate() const {
    const auto time = m_state->frameTime.count();
    return time > 0 ? static_cast<int>(std::lround(1e9 / static_cast<double>(time))) : 0;
}

bool Window::IsVisible() const {
    const std::scoped_lock lock(m_state->mutex);
    return !m_state->isPaused;
}

void Window::Present() {
    State& state = *m_state;
    const bool isNew = std::exchange(state.isPictureNew, false);
    if (isNew) {
        MakeCurrent();
        SDL_GL_SwapWindow(state.window);
        if (state.framesToRedraw > 0) --state.framesToRedraw;
        state.hasPicture = state.canKeepPicture;
        // Without a display, nothing slows the game down. Wait for the graphics card, or unfinished frames would pile
        // up in memory.
        if (!state.isOnScreen) glFinish();
    }
    if (!state.isOnScreen) return;
    // Swapping buffers waits for the display. Without a new picture, wait for the duration of a display frame instead.
    const auto ownTime = isNew ? std::chrono::nanoseconds(0) : state.displayTime;
    const auto time = state.frameTime.count() > 0 ? state.frameTime : ownTime;
    // A frame that starts slightly late doesn't delay the frames after it.
    const auto now = std::chrono::steady_clock::now();
    state.nextFrame = std::max(state.nextFrame + time, now);
    std::this_thread::sleep_until(state.nextFrame);
}

bool Window::PreservesContent() const { return m_state->hasPicture; }

bool Window::HasLostContent() const { return m_state->framesToRedraw > 0; }

void Window::OnContentDrawn() {
    // The window may have a new surface, which must be told again to keep its picture.
    if (HasLostContent()) m_state->canKeepPicture = KeepPictures();
    m_state->hasPicture = m_state->isPictureNew = true;
}

void Window::MakeCurrent() {
    if (SDL_GL_GetCurrentContext() != m_state->context) SDL_GL_MakeCurrent(m_state->window, m_state->context);
}

}
