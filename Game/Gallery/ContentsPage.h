#pragma once

#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// The list of all scenes. What is typed narrows it.
class ContentsPage {
public:
    // It is a part of `page`, a copy of the template "Gallery/Contents".
    ContentsPage(Engine::Application& application, Gallery& gallery, Engine::Object& page);

    bool IsOpen() const { return m_page.IsActive(); }
    // In place of the present scene, which begins anew when no other is chosen.
    void Open();
    void Leave();

    void Type(const std::string& letters);
    void TakeBack();
    // Opens the first scene of the list.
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
