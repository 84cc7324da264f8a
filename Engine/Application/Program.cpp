#include "Engine/Application/Program.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "Engine/Drawing/FilmStrip.h"

namespace Engine {

static constexpr double FrameTime = 1.0 / 60;

Program::Program(const Arguments& arguments)
    : m_arguments(arguments), m_screenshot(arguments.File("--screenshot")), m_film(arguments.File("--film")),
      m_opensWindow(!TakesPicture() && Drawing::HasDisplay()),
      m_errors([this](const std::exception_ptr& error) { onError(error); }),
      application({.window = Window()}, m_clock, m_errors) {
    application.sprites.onMissing = [](std::string_view sprite) {
        std::fprintf(stderr, "there is no picture '%.*s'\n", static_cast<int>(sprite.size()), sprite.data());
    };
}

void Program::PrintError(const std::exception_ptr& error) { std::fprintf(stderr, "%s\n", MessageOf(error).c_str()); }

Drawing::WindowSettings Program::Window() const {
    if (!m_opensWindow) setenv("SDL_AUDIODRIVER", "dummy", 0);
    Drawing::WindowSettings window{.title = "Quillbrook",
                                   .display = m_opensWindow ? Drawing::Display::Screen : Drawing::Display::None};
    const std::string size = m_arguments.Value("--size", "1080x1920");
    int end = 0;
    if (std::sscanf(size.c_str(), "%dx%d%n", &window.width, &window.height, &end) != 2 || end != std::ssize(size) ||
        std::min(window.width, window.height) < 100 || std::max(window.width, window.height) > 8000) {
        throw std::runtime_error("--size must be the width and height in pixels, such as 1080x1920");
    }
    return window;
}

void Program::TakePicture() {
    if (!m_film.empty()) return RecordFilm();
    for (double time = 0; time < m_arguments.Number("--at", 1); time += FrameTime) {
        application.RunFrame(FrameTime);
        afterFrame();
    }
    application.DrawToImage().WritePng(m_screenshot);
}

void Program::RecordFilm() {
    constexpr int sheetWidth = 2160;
    const int columns = std::clamp(static_cast<int>(m_arguments.Number("--columns", 8)), 1, 40);
    const double every = m_arguments.Number("--every", 0.05);
    Drawing::FilmStrip film(sheetWidth / columns, columns);
    application.RunFrame(FrameTime);
    double next = m_arguments.Number("--from", 0);
    const double end = m_arguments.Number("--at", next + 1);
    for (double time = 0; time < end; time += FrameTime) {
        application.frame.Run(FrameTime);
        afterFrame();
        if (time < next) continue;
        film.Add(application.DrawToImage());
        next += every;
    }
    film.Sheet().WritePng(m_film);
}

}
