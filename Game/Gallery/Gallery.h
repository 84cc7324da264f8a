#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Engine/Application/Application.h"

namespace Game::Gallery {

// Something that can be looked at by itself.
struct Scene {
    std::string name;
    // Fills an empty application with it. What is returned is kept until another scene is opened.
    std::function<std::shared_ptr<void>(Engine::Application&)> open;
};

// Every template, and the scenes that need some code around them.
class Gallery {
public:
    explicit Gallery(Engine::Application& application);

    const std::vector<Scene>& Scenes() const { return m_scenes; }

    // Clears the world and opens a scene. False if there is none of that name.
    bool Open(std::string_view name);
    // The same for one that is not in the list yet.
    void Open(Scene scene);
    // The one after or before the present one.
    void OpenNext(int step);
    // Opens the scene anew if a template has changed on the disk.
    void Refresh();

private:
    void Show();

    Engine::Application& m_application;
    std::vector<Scene> m_scenes;
    size_t m_open = 0;
    std::shared_ptr<void> m_kept;
};

// The scenes that are more than a template. Each room that shows something adds its own.
std::vector<Scene> CodedScenes();

}
