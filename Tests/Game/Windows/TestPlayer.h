#pragma once

#include <stdexcept>

#include "Engine/Interface/Interface.h"
#include "Game/Flow/GameTypes.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"
#include "Modules/Windows/WindowsService.h"

namespace Game {

// Opens single windows and taps their controls by name, on a screen of any shape and without a display.
//
//     TestPlayer player;
//     player.Open(GameWindowsNames::CompensationPopup, CompensationPopupPayload{150, claimed});
//     player.Press("Claim");
class TestPlayer {
public:
    struct Screen {
        int width = 1080;
        int height = 1920;
        std::string language = "en";
    };

    // `change` can replace services.
    explicit TestPlayer(const std::function<void(Engine::Container&)>& change = {}) : TestPlayer(Screen(), change) {}
    explicit TestPlayer(const Screen& screen, const std::function<void(Engine::Container&)>& change = {})
        : m_change(change),
          application(
              {.window = {.width = screen.width, .height = screen.height, .display = Engine::Drawing::Display::None}}, clock,
              errors) {
        Flow::AddGameTypes(application);
        application.texts.SetLanguage(screen.language, Services::Localization::ShippedTextsFor(screen.language));
        stage.emplace(application, change);
    }

    // Closes all windows, and creates new services with the initial save. Faster than a new TestPlayer.
    void Restart() {
        stage.reset();
        m_thrown.clear();
        stage.emplace(application, m_change);
    }

    void Open(const Velmora::Windows::WindowRegistrationId& id, Velmora::Windows::AnyPayload payload = {}) {
        stage->Open(id, std::move(payload));
        Wait(0.6);
    }
    bool IsOpen(const Velmora::Windows::WindowRegistrationId& id) {
        const auto open = Get<Velmora::Windows::WindowsService>().OpenWindows();
        return std::ranges::find(open, id.Id()) != open.end();
    }

    // Finds an object by its name, or by a path such as "Sound/Toggle". Searches the uppermost window first.
    Engine::Object& Find(const std::string& name) {
        auto* layers = application.world.Root().Find("Layers");
        for (size_t i = layers ? layers->Children().size() : 0; i-- > 0;) {
            const auto& layer = *layers->Children()[i];
            for (size_t j = layer.Children().size(); j-- > 0;) {
                auto& window = *layer.Children()[j];
                if (!window.IsActive()) continue;
                if (auto* found = window.Find("**/" + name)) return *found;
            }
        }
        throw std::runtime_error("no window shows " + name);
    }

    void Press(const std::string& name) { Tap(Find(name)); }
    void Press(const std::string& name, size_t index) { Tap(*Find(name).Children()[index]); }

    void Tap(Engine::Object& object) {
        const auto place = object.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        application.touches.Down(0, place);
        Wait(0.1);
        application.touches.Up(0, place);
        Wait(0.5);
    }

    void Wait(double seconds) {
        constexpr double FrameTime = 1.0 / 60;
        for (double time = 0; time < seconds; time += FrameTime) {
            clock.Advance(FrameTime);
            application.RunWithoutDrawing(FrameTime);
        }
    }

    template <class T>
    T& Get() {
        return stage->Services().Get<T>();
    }

    // Exceptions, and the warnings and errors of the log, since the last `Restart`.
    std::vector<std::string> Problems() const {
        auto problems = stage->Problems();
        problems.insert(problems.end(), m_thrown.begin(), m_thrown.end());
        return problems;
    }

private:
    std::vector<std::string> m_thrown;
    std::function<void(Engine::Container&)> m_change;

public:
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[this](std::exception_ptr error) { m_thrown.push_back(Engine::MessageOf(error)); }};
    Engine::Application application;
    std::optional<Gallery::WindowStage> stage;
};

}
