#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Application/Application.h"

namespace Game::Gallery {

// Something that can be looked at by itself.
struct Scene {
    std::string name;
    // Fills an empty application with it. What is returned is kept until another scene is opened.
    std::function<std::shared_ptr<void>(Engine::Application&)> open;
    // A word on it for the list. That on a template is the first sentence of its first comment.
    std::string about = {};
};

// Every template, and the scenes that need some code around them. One with the name of a template takes its place.
class Gallery {
public:
    explicit Gallery(Engine::Application& application, std::string_view language = "en");

    const std::vector<Scene>& Scenes() const { return m_scenes; }
    // Those with this in their names, or all of them.
    std::vector<const Scene*> Find(std::string_view name) const;
    // The one that is shown.
    const Scene& Present() const { return m_scenes[m_open]; }
    // What kept it from being opened; empty if it stands there.
    const std::string& Problem() const { return m_problem; }

    // Clears the world and opens a scene: the one of that name, or else the first with this in its name. False if there is
    // none. Whatever the present scene is doing ends here, so nothing of it may be under way in this call.
    bool Open(std::string_view name);
    // The same for one that is not in the list yet.
    void Open(Scene scene);
    // The one after or before the present one.
    void OpenNext(int step);
    // The present one from its beginning.
    void Restart();
    // Leaves the world empty.
    void Close();
    // Opens the scene anew if something of it has changed on the disk.
    void Refresh();

    // Has an object stay in the world when another scene is opened.
    void Keep(Engine::Object& object) { m_kept.emplace_back(object); }

    // Fired when a scene has been opened.
    Engine::Signal<> opened;

private:
    Engine::Application& m_application;
    std::vector<Scene> m_scenes;
    size_t m_open = 0;
    std::string m_problem;
    std::shared_ptr<void> m_state;
    std::vector<Engine::Handle<Engine::Object>> m_kept;
};

// The scenes that are more than a template. Each room that shows something adds its own.
std::vector<Scene> CodedScenes();

}
