#pragma once

#include <exception>

#include "Engine/Application/Application.h"
#include "Game/Flow/GameTypes.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"

namespace Game::Board {

// An application without a window, with the game's sprites, templates and clips.
struct BoardApplication {
    explicit BoardApplication(int width = 1080, int height = 1920)
        : application({.window = {.width = width, .height = height, .display = Engine::Drawing::Display::None}}, clock,
                      errors) {
        Flow::AddGameTypes(application);
        application.texts.SetLanguage("en", Services::Localization::ShippedTextsFor("en"));
    }

    void Run(double seconds, double frameTime = 1.0 / 60) {
        for (double time = 0; time < seconds; time += frameTime) application.RunWithoutDrawing(frameTime);
    }

    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Application application;
};

}
