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
    // What the build made of the pictures, letters and sounds.
    std::filesystem::path assets = "build/default/assets";
    std::filesystem::path templates = "Assets/Templates";
    std::filesystem::path clips = "Assets/Clips";
    std::filesystem::path textStyles = "Assets/Settings/TextStyles.xml";
    // From the back to the front.
    std::vector<std::string> sortingLayers{"Background", "Default", "GroupCard", "Effects", "CardSelection"};
};

// The engine as one thing: a window with a world and an interface in it. A program makes one, fills it, and lets it run;
// a test makes several and moves them frame by frame.
class Application {
public:
    Application(ApplicationSettings settings, const Engine::Clock& clock, const ErrorReporter& errors);
    ~Application();

    // Runs until the window is closed or `Quit` is called.
    void Run();
    void Quit() { m_hasQuit = true; }
    bool HasQuit() const { return m_hasQuit; }

    // One frame: what was touched, what moves, what is seen.
    void RunFrame(double seconds);
    // The same with everything in its place, but without drawing it.
    void RunUnseen(double seconds);
    // Draws what is there now. `window.Present` shows it.
    void Draw();
    // Ends when what stands covered can be seen without holding up the frame in which it is: the pictures of a screen that was
    // just made are not ready yet.
    Task<> Prepared();
    // The picture of a frame without any time passing.
    Drawing::Image Photograph();

    // The camera that shows the world and through which it is touched. Without one only the interface is seen.
    void SetCamera(Handle<Camera> camera);
    // What is seen without a camera wherever the interface has a gap.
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

    // Everything that happens to the window, for those who want more than touches.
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
