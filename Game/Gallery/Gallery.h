#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Application/Application.h"

namespace Game::Gallery {

// A part of the game that the gallery can open without the rest of the game.
struct Scene {
    std::string name;
    // Builds the scene in an empty application. The returned object is kept until another scene is opened.
    std::function<std::shared_ptr<void>(Engine::Application&)> open;
    // A short description for the list. For a template, it is the first sentence of the file's first comment.
    std::string about = {};
};

// Each template and each window of the game has a scene. Other scenes are built in code. If such a scene has the name
// of a template, it replaces the scene of that template.
class Gallery {
public:
    explicit Gallery(Engine::Application& application, std::string_view language = "en");

    const std::vector<Scene>& Scenes() const { return m_scenes; }
    // The scenes whose names contain `name`, in upper or lower case. All scenes if `name` is empty.
    std::vector<const Scene*> Find(std::string_view name) const;
    const Scene& CurrentScene() const { return m_scenes[m_open]; }
    // The error that kept the current scene from opening; empty if it is open.
    const std::string& Problem() const { return m_problem; }

    // Clears the world and opens the scene of that name, or else the first scene whose name contains it. Returns false
    // if there is none. The current scene is destroyed, so none of its code may be on the call stack.
    bool Open(std::string_view name);
    // Adds a scene to the list and opens it.
    void Open(Scene scene);
    void OpenNext(int step);
    void Restart();
    void Close();
    // Restarts the scene if a template, clip or text style has changed on the disk.
    void Refresh();

    // Keeps an object in the world when another scene is opened.
    void Keep(Engine::Object& object) { m_kept.emplace_back(object); }

    // Fires after each attempt to open a scene, also if it fails.
    Engine::Signal<> opened;

private:
    Engine::Application& m_application;
    std::vector<Scene> m_scenes;
    size_t m_open = 0;
    std::string m_problem;
    std::shared_ptr<void> m_state;
    std::vector<Engine::Handle<Engine::Object>> m_kept;
};

// The scenes that are built in code. New ones must be added to the list in Scenes.cpp.
std::vector<Scene> CodedScenes();

}
