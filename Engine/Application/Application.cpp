#include "Engine/Application/Application.h"

#include <algorithm>

#include "Engine/Application/EngineTypes.h"
#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Text/StyledText.h"

namespace Engine {

namespace {

// Without this limit, animations would jump after a slow frame.
constexpr double LongestFrame = 0.1;

}

Application::Application(ApplicationSettings settings, const Engine::Clock& clock, const ErrorReporter& errors)
    : window(settings.window), frame(clock, errors), world(frame), tweens(frame),
      textStyles(Assets::BuiltFolder / "fonts", sprites), scene(std::move(settings.sortingLayers), sprites),
      interface(world.Root(), sprites), touches(clock), clips(settings.clips, types), templates(settings.templates, types),
      m_painter(std::make_unique<Drawing::Painter>(window)) {
    sprites.OpenAll(Assets::BuiltFolder / "atlases", errors);
    textStyles.Read(settings.textStyles);
    touches.AddSurface(interface);
    touches.AddSurface(colliders);
    AddEngineTypes(*this);
    m_textsChanged = texts.changed.Subscribe(
        [this] { world.Root().ForEach<StyledText>([](StyledText& writing) { writing.UpdateText(); }); });
}

Application::~Application() {
    // Destroy the world's objects first, because they use the other members of this class.
    while (!world.Root().Children().empty()) world.Root().Children().back()->Destroy();
    world.FreeDestroyedObjects();
}

void Application::SetCamera(Handle<Camera> camera) {
    m_camera = camera;
    colliders.SetCamera(camera);
    if (camera) camera->SetScreen(WindowSize());
}

Vector2 Application::WindowSize() const { return {static_cast<float>(window.Width()), static_cast<float>(window.Height())}; }

void Application::Run() {
    double last = frame.Clock().Seconds();
    while (!m_hasQuit) {
        const double now = frame.Clock().Seconds();
        RunFrame(std::min(now - last, LongestFrame));
        last = now;
    }
}

void Application::TakeEvents() {
    for (const auto& event : window.Events()) {
        if (const auto* touch = std::get_if<Drawing::TouchEvent>(&event)) {
            switch (touch->phase) {
                case Drawing::TouchEvent::Phase::Down:
                    touches.Down(touch->finger, touch->position);
                    break;
                case Drawing::TouchEvent::Phase::Move:
                    touches.Move(touch->finger, touch->position);
                    break;
                case Drawing::TouchEvent::Phase::Up:
                    touches.Up(touch->finger, touch->position);
                    break;
                case Drawing::TouchEvent::Phase::Lost:
                    touches.Lose(touch->finger);
                    break;
            }
        } else if (std::holds_alternative<Drawing::QuitEvent>(event)) {
            Quit();
        }
        windowEvent.Fire(event);
    }
}

void Application::RunFrame(double seconds) {
    RunWithoutDrawing(seconds);
    if (window.IsVisible()) Draw();
    window.Present();
}

void Application::RunWithoutDrawing(double seconds) {
    const Vector2 size = WindowSize();
    interface.SetWindow(size, window.SafeArea());
    touches.SetScale(std::min(size.x, size.y) / 1080);
    if (m_camera) m_camera->SetScreen(size);
    touches.Look();
    TakeEvents();
    frame.Run(seconds);
    interface.LayOut();
}

void Application::Draw() {
    m_painter->Begin(m_camera ? m_camera->background : background);
    interface.Draw(*m_painter, CanvasSide::BehindWorld);
    if (m_camera) scene.Draw(*m_painter, *m_camera);
    interface.Draw(*m_painter, CanvasSide::BeforeWorld);
    m_painter->End();
}

Task<> Application::Prepared() {
    co_await frame.Next();  // may resume before the current frame is drawn
    do {
        co_await frame.Next();
    } while (!m_painter->IsPrepared());
}

Drawing::Image Application::DrawToImage() {
    interface.LayOut();
    Draw();
    return m_painter->ReadPixels();
}

}
