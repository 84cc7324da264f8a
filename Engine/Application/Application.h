#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Assets/SpriteStore.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Input/TouchInput.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Movement/Clips/ClipLibrary.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/ComponentTypes.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/Colliders.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Text/TextStyles.h"
#include "Engine/Text/Texts.h"

namespace Engine {

struct ApplicationSettings {
    Drawing::WindowSettings window;
    std::filesystem::path templates = "Assets/Templates";
    std::filesystem::path clips = "Assets/Clips";
    std::filesystem::path textStyles = "Assets/Settings/TextStyles.xml";
    // From back to front.
    std::vector<std::string> sortingLayers{"Background", "Default", "GroupCard", "Effects", "CardSelection"};
};

// The engine: a window that shows a world and an interface.
class Application {
public:
    Application(ApplicationSettings settings, const Engine::Clock& clock, const ErrorReporter& errors);
    ~Application();

    void Run();
    void Quit() { m_hasQuit = true; }
    bool HasQuit() const { return m_hasQuit; }

    void RunFrame(double seconds);
    void RunWithoutDrawing(double seconds);
    // Draws the current state. `window.Present` shows it.
    void Draw();
    // Waits until all textures of the latest frame are loaded, including those of objects behind others. To show a new
    // screen without a stutter, create it behind the old one, wait for `Prepared`, then remove the old one.
    Task<> Prepared();
    Drawing::Image DrawToImage();

    // Without a camera only the interface is drawn.
    void SetCamera(Handle<Camera> camera);
    // Background color while there is no camera.
    Color background = Colors::Black;

    Drawing::Window window;
    Engine::Frame frame;
    Engine::World world;
    Engine::Tweens tweens;
    Assets::SpriteStore sprites;
    TextStyles textStyles;
    Texts texts;
    Engine::Scene scene;
    Engine::Colliders colliders;
    Engine::Interface interface;
    TouchInput touches;
    ComponentTypes types;
    ClipLibrary clips;
    Engine::Templates templates;

    Signal<const Drawing::WindowEvent&> windowEvent;

private:
    Vector2 WindowSize() const;
    void TakeEvents();

    std::unique_ptr<Drawing::Painter> m_painter;
    Subscription m_textsChanged;
    Handle<Camera> m_camera;
    bool m_hasQuit = false;
};

}
