#include "Game/Gallery/GalleryProgram.h"

#include <algorithm>
#include <cstdio>

#include "Engine/Application/Program.h"
#include "Game/Gallery/GalleryWindow.h"

namespace Game::Gallery {

namespace {

void List(const Gallery& gallery) {
    const size_t width =
        std::ranges::max(gallery.Scenes(), {}, [](const Scene& scene) { return scene.name.size(); }).name.size();
    for (const auto& scene : gallery.Scenes()) {
        std::printf("%-*s  %s\n", static_cast<int>(width), scene.name.c_str(), scene.about.c_str());
    }
}

int Show(const Engine::Arguments& arguments, const std::string& name, const std::function<bool(Gallery&)>& open) {
    Engine::Program program(arguments);
    Engine::Application& application = program.application;
    const bool opensWindow = program.OpensWindow();
    Gallery gallery(application, arguments.Value("--language", "en"));
    if (name.empty()) {
        if (program.TakesPicture()) {
            std::fputs("Name the scene to take a picture of. ./run --gallery lists all scenes.\n", stderr);
            return 1;
        }
        if (arguments.Has("--gallery")) List(gallery);
        if (!opensWindow) return 0;
    } else if (!open(gallery)) {
        std::fprintf(stderr, "There is no scene '%s'. ./run --gallery lists all scenes.\n", name.c_str());
        return 1;
    }
    // If the scene could not be opened, the gallery has printed the error and shows it in place of the scene. No
    // picture is saved then, because it would show only the error.
    if (program.TakesPicture() && !gallery.Problem().empty()) return 1;

    if (program.TakesPicture()) {
        program.TakePicture();
    } else if (opensWindow) {
        std::printf("\n%s", GalleryWindow::Keys().c_str());
        std::fflush(stdout);
        GalleryWindow window(application, gallery, arguments.Folder());
        if (name.empty()) window.ShowContents();
        window.Run();
    } else {
        std::fputs("There is no display to open a window on. Add --screenshot FILE to save a picture instead.\n", stderr);
        return 1;
    }
    return 0;
}

}

int RunGallery(const Engine::Arguments& arguments) {
    const std::string name = arguments.Value("--gallery");
    return Show(arguments, name, [&](Gallery& gallery) { return gallery.Open(name); });
}

}
