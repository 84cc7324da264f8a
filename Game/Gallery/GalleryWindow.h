#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "Game/Gallery/ContentsPage.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// The gallery on a display: keys change the scene, the shape of the screen and the pace of time.
class GalleryWindow {
public:
    // Pictures are put into `pictures`.
    GalleryWindow(Engine::Application& application, Gallery& gallery, std::filesystem::path pictures);

    void ShowContents();
    void Run();

    // What each key does, for the help.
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
