#include "Game/Gallery/Gallery.h"

#include <algorithm>
#include <cctype>
#include <ranges>

#include "Engine/Interface/Label.h"
#include "Engine/Scene/Camera.h"
#include "Game/Flow/GameTypes.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"
#include "Modules/Graphics/GraphicsTypes.h"
#include "Modules/Isometric/IsometricTypes.h"

namespace Game::Gallery {

namespace {

void ShowTemplate(Engine::Application& application, const std::string& address) {
    auto& root = application.world.Root();
    auto& object = application.templates.Create(address, root);
    if (object.GetInChildren<Engine::Sorted>()) {
        // A card or another object of the board is put on an empty table.
        auto& table = application.templates.Create("Gallery/Table", root);
        object.SetParent(table);
        application.SetCamera(table.Find("Camera")->Get<Engine::Camera>());
    } else if (!object.GetInChildren<Engine::Canvas>()) {
        // A part of a screen is put in the middle of an empty screen.
        auto& canvas = application.templates.Create("Gallery/Stage", root);
        object.SetParent(*canvas.Find("Content"));
        // Some components read their size and position when they are enabled. On the canvas, these have changed, so the
        // components are enabled again.
        object.SetActive(false);
        object.SetActive(true);
    }
}

Scene TemplateScene(Engine::Templates& templates, const std::string& address) {
    Scene scene{.name = address, .open = [address](Engine::Application& application) -> std::shared_ptr<void> {
                    ShowTemplate(application, address);
                    return nullptr;
                }};
    try {
        const std::string about = templates.About(address);
        scene.about = about.substr(0, (about + " ").find(". "));
    } catch (const Engine::TemplateError& error) {
        scene.about = error.what();
    }
    return scene;
}

std::string InSmallLetters(std::string_view text) {
    std::string small(text);
    std::ranges::transform(small, small.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return small;
}

}

Gallery::Gallery(Engine::Application& application, std::string_view language)
    : m_application(application), m_scenes(CodedScenes()) {
    Flow::AddGameTypes(application);
    // Only scenes of the gallery use these components, so the game itself does not add them.
    Velmora::Isometric::AddIsometricTypes(application, Velmora::Graphics::AddGraphicsTypes(application));
    application.texts.SetLanguage(std::string(language), Services::Localization::ShippedTextsFor(language));
    for (const auto& address : application.templates.Addresses()) {
        const auto coded = std::ranges::find(m_scenes, address, &Scene::name);
        if (coded == m_scenes.end()) {
            m_scenes.push_back(TemplateScene(application.templates, address));
        } else if (coded->about.empty()) {
            coded->about = TemplateScene(application.templates, address).about;
        }
    }
    for (auto& scene : WindowScenes(application)) m_scenes.push_back(std::move(scene));
    std::ranges::sort(m_scenes, {}, &Scene::name);
}

std::vector<const Scene*> Gallery::Find(std::string_view name) const {
    std::vector<const Scene*> found;
    for (const auto& scene : m_scenes) {
        if (InSmallLetters(scene.name).find(InSmallLetters(name)) != std::string::npos) found.push_back(&scene);
    }
    return found;
}

bool Gallery::Open(std::string_view name) {
    const auto exact = std::ranges::find(m_scenes, name, &Scene::name);
    const auto similar = Find(name);
    if (exact == m_scenes.end() && similar.empty()) return false;
    m_open = static_cast<size_t>((exact != m_scenes.end() ? &*exact : similar.front()) - m_scenes.data());
    Restart();
    return true;
}

void Gallery::Open(Scene scene) {
    m_open = m_scenes.size();
    m_scenes.push_back(std::move(scene));
    Restart();
}

void Gallery::OpenNext(int step) {
    const int count = static_cast<int>(m_scenes.size());
    m_open = static_cast<size_t>((static_cast<int>(m_open) + step + count) % count);
    Restart();
}

void Gallery::Refresh() {
    const bool haveClips = m_application.clips.Refresh();
    const bool haveStyles = m_application.textStyles.Refresh();
    if (m_application.templates.Refresh() || haveClips || haveStyles) Restart();
}

void Gallery::Close() {
    m_state.reset();
    m_application.SetCamera(nullptr);
    std::vector<Engine::Object*> old;
    for (const auto& object : m_application.world.Root().Children()) {
        const bool isKept = std::ranges::find(m_kept, object.get(), &Engine::Handle<Engine::Object>::Get) != m_kept.end();
        if (!isKept) old.push_back(object.get());
    }
    for (auto* object : old | std::views::reverse) object->Destroy();
    m_application.world.FreeDestroyedObjects();
}

void Gallery::Restart() {
    Close();
    m_problem.clear();
    try {
        m_state = m_scenes[m_open].open(m_application);
    } catch (const std::exception& error) {
        m_problem = error.what();
        std::fprintf(stderr, "%s\n", error.what());
        Close();
        auto& stage = m_application.templates.Create("Gallery/Stage", m_application.world.Root());
        stage.Find("Problem")->Get<Engine::Label>()->SetText(error.what());
    }
    opened.Fire();
}

}
