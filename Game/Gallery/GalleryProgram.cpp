#include "Game/Gallery/GalleryProgram.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "Engine/Application/Arguments.h"
#include "Engine/Drawing/FilmStrip.h"
#include "Game/Gallery/GalleryWindow.h"
#include "Game/Gallery/LevelScene.h"

namespace Game::Gallery {

namespace {

constexpr double FrameTime = 1.0 / 60;

Engine::Drawing::WindowSettings WindowSettings(const Engine::Arguments& arguments, Engine::Drawing::Display display) {
    Engine::Drawing::WindowSettings window{.title = "Quillbrook", .display = display};
    const std::string size = arguments.Value("--size", "1080x1920");
    int end = 0;
    if (std::sscanf(size.c_str(), "%dx%d%n", &window.width, &window.height, &end) != 2 || end != std::ssize(size) ||
        std::min(window.width, window.height) < 100 || std::max(window.width, window.height) > 8000) {
        throw std::runtime_error("--size is written like 1080x1920");
    }
    return window;
}

void List(const Gallery& gallery) {
    const size_t width =
        std::ranges::max(gallery.Scenes(), {}, [](const Scene& scene) { return scene.name.size(); }).name.size();
    for (const auto& scene : gallery.Scenes()) {
        std::printf("%-*s  %s\n", static_cast<int>(width), scene.name.c_str(), scene.about.c_str());
    }
}

void TakePicture(Engine::Application& application, double at, const std::filesystem::path& file) {
    for (double time = 0; time < at; time += FrameTime) application.RunFrame(FrameTime);
    application.Photograph().WritePng(file);
}

// Everything between two moments, picture by picture on one sheet.
void Film(Engine::Application& application, const Engine::Arguments& arguments, const std::filesystem::path& file) {
    constexpr int sheetWidth = 2160;
    const int columns = std::clamp(static_cast<int>(arguments.Number("--columns", 8)), 1, 40);
    const double from = arguments.Number("--from", 0);
    const double every = arguments.Number("--every", 0.05);
    Engine::Drawing::FilmStrip film(sheetWidth / columns, columns);
    application.RunFrame(FrameTime);
    double next = from;
    for (double time = 0; time < arguments.Number("--at", 1); time += FrameTime) {
        application.frame.Run(FrameTime);
        if (time < next) continue;
        film.Add(application.Photograph());
        next += every;
    }
    film.Sheet().WritePng(file);
}

// Opens a scene by its name, or lists all that there are if none is wanted. `open` says whether there is such a scene.
int Show(const Engine::Arguments& arguments, const std::string& name, const std::function<bool(Gallery&)>& open) {
    const auto screenshot = arguments.File("--screenshot");
    const auto film = arguments.File("--film");
    const bool opensWindow = screenshot.empty() && film.empty() && Engine::Drawing::HasDisplay();
    // Nobody listens to a picture.
    if (!opensWindow) setenv("SDL_AUDIODRIVER", "dummy", 0);

    const Engine::SystemClock clock;
    const Engine::ErrorReporter errors(
        [](const std::exception_ptr& error) { std::fprintf(stderr, "%s\n", Engine::MessageOf(error).c_str()); });
    const auto display = opensWindow ? Engine::Drawing::Display::Screen : Engine::Drawing::Display::None;
    Engine::Application application({.window = WindowSettings(arguments, display)}, clock, errors);
    application.sprites.onMissing = [](std::string_view sprite) {
        std::fprintf(stderr, "there is no picture '%.*s'\n", static_cast<int>(sprite.size()), sprite.data());
    };
    Gallery gallery(application, arguments.Value("--language", "en"));
    if (name.empty()) {
        if (arguments.Has("--gallery")) List(gallery);
        if (!opensWindow) return 0;
    } else if (!open(gallery)) {
        std::fprintf(stderr, "There is no '%s'. ./run --gallery lists what there is.\n", name.c_str());
        return 1;
    }
    // It was said already, and a picture of it would look like success.
    const bool takesPicture = !film.empty() || !screenshot.empty();
    if (takesPicture && !gallery.Problem().empty()) return 1;

    if (!film.empty()) {
        Film(application, arguments, film);
    } else if (!screenshot.empty()) {
        TakePicture(application, arguments.Number("--at", 1), screenshot);
    } else if (opensWindow) {
        std::printf("\n%s", GalleryWindow::Keys().c_str());
        std::fflush(stdout);
        GalleryWindow window(application, gallery, arguments.Folder());
        if (name.empty()) window.ShowContents();
        window.Run();
    } else {
        std::fputs("There is no display here. Add --screenshot FILE for a picture.\n", stderr);
        return 1;
    }
    return 0;
}

}

int RunGallery(const Engine::Arguments& arguments) {
    const std::string name = arguments.Value("--gallery");
    return Show(arguments, name, [&](Gallery& gallery) { return gallery.Open(name); });
}

int RunLevel(const Engine::Arguments& arguments) {
    using enum SingleLevel::LevelSeries::PlayedBy;
    const std::string id = arguments.Value("--level", "1");
    const auto look = arguments.Value("--look") == "new" ? Board::Look::New : Board::Look::Classic;
    return Show(arguments, "Level " + id, [&](Gallery& gallery) {
        gallery.Open(LevelScene("Level " + id, arguments.Value("--language", "en"), id, look,
                                arguments.Has("--solver") ? Solver : Player));
        return true;
    });
}

}
