#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "Game/Gallery/ContentsPage.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

class GalleryWindow {
public:
    // Screenshots are saved in the folder `pictures`.
    GalleryWindow(Engine::Application& application, Gallery& gallery, std::filesystem::path pictures);

    void ShowContents();
    void Run();

    // The list of keys and their functions, for the terminal.
    static std::string Keys();

private:
    struct Key;
    static const Key AllKeys[];
    struct Shape {
        int width;
        int height;
        Engine::Insets safeArea;
    };

    void Take(const Engine::Drawing::WindowEvent& event);
    void Press(const std::string& key);
    void SetShape(const Shape& shape);
    void KeepSafeArea();
    void TakePicture();
    void ShowTitle(const std::string& news = {});

    Engine::Application& m_application;
    Gallery& m_gallery;
    std::filesystem::path m_pictures;
    Engine::Object& m_frame;
    ContentsPage m_contents;
    Engine::Subscription m_events;
    Engine::Subscription m_opened;

    Shape m_shape;
    double m_pace = 1;
    bool m_isPaused = false;
    bool m_takesStep = false;
};

}
