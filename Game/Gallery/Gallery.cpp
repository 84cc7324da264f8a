#include "Game/Gallery/Gallery.h"

#include <algorithm>

#include "Engine/Scene/Camera.h"
#include "Game/Board/BoardTypes.h"
#include "Game/SingleLevel/PlainGameWindow.h"

namespace Game::Gallery {

namespace {

Scene TemplateScene(const std::string& address) {
    return {address, [address](Engine::Application& application) -> std::shared_ptr<void> {
                auto& root = application.world.Root();
                auto& object = application.templates.Create(address, root);
                if (object.GetInChildren<Engine::Sorted>()) {
                    // A thing of the board lies on an empty table.
                    auto& table = application.templates.Create("Gallery/Table", root);
                    object.SetParent(table);
                    application.SetCamera(table.Find("Camera")->Get<Engine::Camera>());
                } else if (!object.GetInChildren<Engine::Canvas>()) {
                    // A part of a screen stands in the middle of an empty one.
                    auto& canvas = application.templates.Create("Gallery/Stage", root);
                    object.SetParent(*canvas.Find("Content"));
                }
                return nullptr;
            }};
}

}

Gallery::Gallery(Engine::Application& application) : m_application(application), m_scenes(CodedScenes()) {
    Board::AddBoardTypes(application);
    SingleLevel::AddSingleLevelTypes(application);
    for (const auto& address : application.templates.Addresses()) m_scenes.push_back(TemplateScene(address));
    std::ranges::sort(m_scenes, {}, &Scene::name);
}

bool Gallery::Open(std::string_view name) {
    const auto found = std::ranges::find(m_scenes, name, &Scene::name);
    if (found == m_scenes.end()) return false;
    m_open = static_cast<size_t>(found - m_scenes.begin());
    Show();
    return true;
}

void Gallery::Open(Scene scene) {
    m_open = m_scenes.size();
    m_scenes.push_back(std::move(scene));
    Show();
}

void Gallery::OpenNext(int step) {
    const int count = static_cast<int>(m_scenes.size());
    m_open = static_cast<size_t>((static_cast<int>(m_open) + step + count) % count);
    Show();
}

void Gallery::Refresh() {
    const bool haveClips = m_application.clips.Refresh();
    if (m_application.templates.Refresh() || haveClips) Show();
}

void Gallery::Show() {
    m_kept.reset();
    m_application.SetCamera(nullptr);
    while (!m_application.world.Root().Children().empty()) m_application.world.Root().Children().back()->Destroy();
    m_application.world.Bury();
    try {
        m_kept = m_scenes[m_open].open(m_application);
    } catch (const Engine::TemplateError& error) {
        // Left as it is until the file is mended.
        std::fprintf(stderr, "%s\n", error.what());
    }
}

}
