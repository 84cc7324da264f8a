#pragma once

#include "Game/Gallery/Gallery.h"

#include <exception>

namespace Game::Gallery {

// Opens scenes of the gallery and touches their controls, without a display.
struct SceneDriver {
    explicit SceneDriver(int width = 1080, int height = 1920, std::string_view language = "en")
        : application({.window = {.width = width, .height = height, .display = Engine::Drawing::Display::None}}, clock,
                      errors),
          gallery(application, language) {}

    void Open(const char* scene) {
        if (!gallery.Open(scene)) throw std::runtime_error(std::string("there is no scene ") + scene);
        Wait(0.5f);
    }
    Engine::Object& Find(const std::string& path) {
        for (const auto& screen : application.world.Root().Children()) {
            if (auto* object = screen->Find(path)) return *object;
        }
        throw std::runtime_error("there is no object at " + path);
    }
    template <class T>
    T& Get(const std::string& path) {
        return *Find(path).Get<T>();
    }

    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += FrameTime) application.RunWithoutDrawing(FrameTime);
    }

    // For `part`, {0, 0} is the object's lower left corner, and {1, 1} is its upper right corner.
    Engine::Vector2 PlaceOf(const std::string& path, Engine::Vector2 part = {0.5f, 0.5f}) {
        return Get<Engine::Area>(path).WindowRect().At(part);
    }

    void Tap(Engine::Vector2 place) {
        application.touches.Down(0, place);
        Wait(0.1);
        application.touches.Up(0, place);
        Wait(0.3);
    }
    void Tap(const std::string& path, Engine::Vector2 part = {0.5f, 0.5f}) { Tap(PlaceOf(path, part)); }

    // Moves a finger for a fifth of a second, and lifts it while it is still moving.
    void Swipe(Engine::Vector2 from, Engine::Vector2 by) {
        constexpr int Steps = 12;
        application.touches.Down(0, from);
        for (int i = 1; i <= Steps; ++i) {
            application.touches.Move(0, from + by * (static_cast<float>(i) / Steps));
            Wait(FrameTime / 2);
        }
        application.touches.Up(0, from + by);
    }

    static constexpr double FrameTime = 1.0 / 60;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Application application;
    Gallery gallery;
};

}
