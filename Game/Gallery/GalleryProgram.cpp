#include "Game/Gallery/GalleryProgram.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "Engine/Application/Arguments.h"
#include "Engine/Drawing/FilmStrip.h"
#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/LevelScene.h"

namespace Game::Gallery {

namespace {

constexpr double FrameTime = 1.0 / 60;
constexpr int FramesBetweenPictures = 3;

Engine::ApplicationSettings Settings(const Engine::Arguments& arguments, bool hasScreen) {
    Engine::ApplicationSettings settings{.assets = "build/default/assets", .templates = "Assets/Templates",
                                         .clips = "Assets/Clips", .textStyles = "Assets/Settings/TextStyles.xml"};
    settings.window.title = "Quillbrook: gallery";
    settings.window.display = hasScreen ? Engine::Drawing::Display::Screen : Engine::Drawing::Display::None;
    const std::string size = arguments.Value("--size", "1080x1920");
    if (std::sscanf(size.c_str(), "%dx%d", &settings.window.width, &settings.window.height) != 2) {
        throw std::runtime_error("--size is written like 1080x1920");
    }
    return settings;
}

void List(const Gallery& gallery) {
    for (const auto& scene : gallery.Scenes()) std::puts(scene.name.c_str());
}

// Everything between two moments, a picture every 50 milliseconds.
void Film(Engine::Application& application, double from, double until, const std::string& file) {
    Engine::Drawing::FilmStrip film;
    int frames = 0;
    for (double time = 0; time < until; time += FrameTime) {
        application.RunFrame(FrameTime);
        if (time >= from && frames++ % FramesBetweenPictures == 0) film.Add(application.Photograph());
    }
    film.Sheet().WritePng(file);
}

void RunWindow(Engine::Application& application, Gallery& gallery) {
    const auto keys = application.windowEvent.Subscribe([&](const Engine::Drawing::WindowEvent& event) {
        const auto* key = std::get_if<Engine::Drawing::KeyEvent>(&event);
        if (!key || !key->isDown) return;
        if (key->key == "Right") gallery.OpenNext(1);
        if (key->key == "Left") gallery.OpenNext(-1);
    });
    const auto refresh = application.frame.OnPhase(Engine::FramePhase::EarlyUpdate, [&] {
        if (application.frame.Count() % 30 == 0) gallery.Refresh();
    });
    application.Run();
}

// Opens a scene by its name, or lists all that there are if none is wanted. `open` says whether there is such a scene.
int Show(const Engine::Arguments& arguments, const std::string& name, const std::function<bool(Gallery&)>& open) {
    const std::string screenshot = arguments.Value("--screenshot");
    const std::string film = arguments.Value("--film");
    const bool hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");

    const Engine::SystemClock clock;
    const Engine::ErrorReporter errors([](std::exception_ptr error) {
        try {
            std::rethrow_exception(error);
        } catch (const std::exception& e) {
            std::fprintf(stderr, "%s\n", e.what());
        }
    });
    Engine::Application application(Settings(arguments, hasDisplay && screenshot.empty() && film.empty() && !name.empty()), clock, errors);
    application.sprites.onMissing = [](std::string_view sprite) {
        std::fprintf(stderr, "there is no picture '%.*s'\n", static_cast<int>(sprite.size()), sprite.data());
    };
    Gallery gallery(application);

    if (name.empty()) {
        List(gallery);
        return 0;
    }
    if (!open(gallery)) {
        std::fprintf(stderr, "There is no '%s'. ./run --gallery lists what there is.\n", name.c_str());
        return 1;
    }
    if (!film.empty()) {
        Film(application, arguments.Number("--from", 0), arguments.Number("--at", 1), film);
        return 0;
    }
    if (!screenshot.empty()) {
        const double at = arguments.Number("--at", 1);
        for (double time = 0; time < at; time += FrameTime) application.RunFrame(FrameTime);
        application.Photograph().WritePng(screenshot);
        return 0;
    }
    if (!hasDisplay) {
        std::fprintf(stderr, "There is no display here. Take a picture instead: ./run --gallery %s --screenshot picture.png\n",
                     name.c_str());
        return 1;
    }
    RunWindow(application, gallery);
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
