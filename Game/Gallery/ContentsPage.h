#pragma once

#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// The list of all scenes.
class ContentsPage {
public:
    // `page` is a copy of the template "Gallery/Contents".
    ContentsPage(Engine::Application& application, Gallery& gallery, Engine::Object& page);

    bool IsOpen() const { return m_page.IsActive(); }
    // Opens the list instead of the current scene. `Leave` restarts that scene.
    void Open();
    void Leave();

    void Type(const std::string& letters);
    void DeleteLastCharacter();
    void OpenFirst();

private:
    void Search(std::string text);
    Engine::Object& MakeRow(Engine::Object& parent);
    void OpenScene(const std::string& name);
    void Close();

    Engine::Application& m_application;
    Gallery& m_gallery;
    Engine::Object& m_page;
    std::string m_search;
    std::vector<const Scene*> m_found;
    std::vector<Engine::Subscription> m_presses;
};

}
