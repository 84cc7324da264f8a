#pragma once

#include <stdexcept>

#include "Engine/Application/Application.h"
#include "Engine/Frame/Worker.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Label.h"
#include "Engine/Web/Client.h"
#include "Game/Flow/GameApplication.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Testers/Catalogues/LevelCheatService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsService.h"
#include "Platform/Device/UrlOpener.h"
#include "Platform/Notifications/NotificationCenter.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Game {

namespace fs = std::filesystem;

// A phone with the whole game on it, and somebody who plays:
//
//     Phone phone;
//     phone.Start();
//     phone.WaitFor(WindowsNames::GameplayWindow);
//     phone.LeaveLevel();
class Phone {
public:
    // `change` puts services in the place of others, at each start.
    explicit Phone(std::function<void(Engine::Container&)> change = {}) : m_change(std::move(change)) {}
    ~Phone() { Close(); }

    // A change by which a service fails whenever it is asked for, as if it was damaged.
    template <class T>
    static std::function<void(Engine::Container&)> Broken() {
        return [](Engine::Container& container) {
            container.Single<T>([](Engine::Container&) -> std::unique_ptr<T> { throw std::runtime_error("broken"); });
        };
    }

    void Start() {
        Close();
        m_engine = std::make_unique<Engine::Application>(
            Engine::ApplicationSettings{
                .window = {.width = 1080, .height = 1920, .display = Engine::Drawing::Display::None}},
            m_clock, m_errors);
        m_game = std::make_unique<Flow::GameApplication>(
            *m_engine,
            Flow::GameSettings{
                .dataFolder = Folder(), .backend = backend, .isQuiet = true, .level = level, .useNewUI = useNewUI},
            [this](Engine::Container& container) {
                container
                    .Single<Platform::NotificationCenterStandIn>([](Engine::Container& c) {
                        return std::make_unique<Platform::NotificationCenterStandIn>(c.Get<Engine::Frame>());
                    })
                    .As<Platform::NotificationCenter>();
                container.Instance<Platform::UrlOpener>(browser);
                if (m_change) m_change(container);
            });
    }

    // The player closes the game, as one does.
    void Close() {
        if (!m_game) return;
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{true});
        Get<Engine::Worker>().Finish();
        m_work.clear();
        m_game.reset();
        m_engine.reset();
    }

    // The player switches the phone off and on again.
    void Restart() {
        Close();
        m_clock.SetSecondsSinceBoot(60);
    }

    // Only what was written is left.
    void Kill() {
        NoteMoment();
        KillAtNotedMoment();
    }
    // The same for a moment within a frame: what is written later is lost.
    void NoteMoment() {
        // Not while the game writes its files; and once more if the backend has moved one of its own meanwhile.
        for (int attempt = 0; !Get<Engine::Worker>().RunNow([this] { return CopyFolder(); }); ++attempt) {
            if (attempt == 50) throw std::runtime_error("the phone's files never lie still");
        }
    }
    void KillAtNotedMoment() {
        Close();
        fs::remove_all(Folder());
        fs::rename(NotedMoment(), Folder());
    }
    // Where the game keeps everything.
    fs::path Folder() const { return m_folder.Path() / "phone"; }

    void Wait(double seconds) {
        constexpr double FrameTime = 1.0 / 60;
        for (double time = 0; time < seconds; time += FrameTime) {
            if (!isGreeted) Get<Services::Configuration::PopupsConfig>().maxPopupsPerSession = 0;
            m_clock.Advance(FrameTime);
            m_engine->RunUnseen(FrameTime);
            // In a test, time runs faster than files are read and servers answer.
            Get<Engine::Worker>().Finish();
            Get<Engine::Web::Client>().WaitForAnswers(patience);
        }
    }

    // The player does something else for so long.
    void PutAside(double seconds) {
        m_engine->windowEvent.Fire(Engine::Drawing::FocusEvent{false});
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{true});
        Wait(0.1);
        m_clock.Advance(seconds);
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{false});
        m_engine->windowEvent.Fire(Engine::Drawing::FocusEvent{true});
        Wait(1);
    }

    template <class Condition>
    void WaitUntil(Condition condition, double atMost = 30) {
        for (double time = 0; !condition(); time += 0.1) {
            if (time > atMost) {
                std::string story = "it did not happen; open are " + OpenWindows();
                for (const std::string& error : errors) story += "\n" + error;
                throw std::runtime_error(story);
            }
            Wait(0.1);
        }
    }
    // Until a window stands, and no other one before it.
    void WaitFor(const Velmora::Windows::WindowRegistrationId& id) {
        WaitUntil([&] { return OpenWindows() == id.Id(); });
        Wait(0.5);  // what has covered it fades
    }
    bool IsOpen(const Velmora::Windows::WindowId& id) {
        const auto windows = Get<Velmora::Windows::WindowsService>().OpenWindows();
        return std::ranges::find(windows, id.ToString()) != windows.end();
    }
    // But for the counters above and the bar below, which are always there.
    std::string OpenWindows() {
        std::string names;
        for (const std::string& name : Get<Velmora::Windows::WindowsService>().OpenWindows()) {
            if (name == "Hood" || name == "NavigationBar") continue;
            names += (names.empty() ? "" : " ") + name;
        }
        return names;
    }

    // Somebody who has read all that levels explain, and has today's reward, which would greet them before everything else.
    void SkipTutorials() {
        auto& save = Get<Services::Saves::UserDataService>().Data();
        save.inGameStreakData.shouldShowInGameStreakTutorial = false;
        save.jokerTutorialData.tutorialShownNew = save.lockersTutorialData.isTutorialShown = true;
        save.orderedCategoryTutorialData.isTutorialShown = save.puzzleCardTutorialData.isTutorialShown = true;
        save.starterBoosterData.isMagnetCardTutorialShown = save.starterBoosterData.isHammerCardTutorialShown = true;
        save.cascadeEventsData.persistentData.isGoldenCardTutorialShown = true;
        save.dailyRewardsData = {.lastReceivedRewardDayOfYear = 1, .lastReceivedRewardYear = 9999};
    }
    // A new player who leaves the first level as it is.
    void StartAtHome() {
        Start();
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        LeaveLevel();
        WaitFor(Services::Windows::WindowsNames::MainWindow);
    }
    // Somebody who has won so many levels, and closes the game: the next start leads home. `change` is what else is true of them.
    void PlayUpTo(int32_t wonLevels, const std::function<void(Services::Saves::UserData&)>& change = {}) {
        Start();
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        auto& saves = Get<Services::Saves::UserDataService>();
        saves.Data().userProgress.currentLevel = wonLevels;
        if (change) change(saves.Data());
        saves.SavePlayerData();
        Close();
    }
    // Wins the level at once, as testers do.
    void WinLevel() {
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        Wait(4);  // the cards are dealt
        Testers::LevelCheatService(Services()).Win();
        WaitUntil([this] { return OpenWindows() != "GameplayWindow"; });
        Wait(3);  // what was won is counted
    }
    // Leaves the level, also the first one, which has no pause yet.
    void LeaveLevel() {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayUIStateEvent{
            Services::Levels::GameplayState::Home, Services::Levels::TriggerSource::PausePopup});
    }

    // Taps what bears this name.
    void Press(const std::string& name) {
        auto* object = m_engine->world.Root().Find("Layers/**/" + name);
        if (!object) throw std::runtime_error("nothing is called " + name);
        Press(*object);
    }
    void Press(const Engine::Object& object) {
        const auto place = object.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        m_engine->touches.Down(0, place);
        Wait(0.1);
        m_engine->touches.Up(0, place);
        Wait(0.1);
    }

    // All that a finger would press right now.
    std::vector<Engine::Object*> Buttons() {
        std::vector<Engine::Object*> buttons;
        auto& interface = m_engine->interface;
        interface.LayOut();
        m_engine->world.Root().Find("Layers")->ForEach<Engine::Button>([&](Engine::Button& button) {
            if (!button.IsActive() || !button.interactable) return;
            const Engine::Vector2 middle = button.Owner().Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
            // Some wait outside for their turn, where no finger comes.
            if (!Engine::Rect{0, 0, interface.WindowSize().x, interface.WindowSize().y}.Contains(middle)) return;
            const Engine::Object* hit = interface.HitTest(middle);
            if (hit && (hit == &button.Owner() || hit->IsBelow(button.Owner()))) buttons.push_back(&button.Owner());
        });
        return buttons;
    }

    bool IsShown(const std::string& name) {
        const auto* object = m_engine->world.Root().Find("Layers/**/" + name);
        return object && object->IsActive();
    }

    std::string TextOf(const std::string& name) {
        const auto* object = m_engine->world.Root().Find("Layers/**/" + name);
        return object ? object->Get<Engine::Label>()->text : "";
    }

    // Work that nobody awaits, until the game is closed.
    void Keep(Engine::Task<> task) { m_work.push_back(std::move(task)); }

    template <class T>
    T& Get() {
        return m_game->Services().Get<T>();
    }
    Engine::Container& Services() { return m_game->Services(); }
    Engine::Container& GameServices() { return m_game->Services(); }
    Engine::Application& Application() { return *m_engine; }

    // Set before `Start`, the game goes straight into this level, counted from 0.
    std::optional<int32_t> level;
    std::optional<bool> useNewUI;
    // Offers and events open their windows at home, which depends on the day of the week.
    bool isGreeted = false;

    // Pages that the game has opened. Nobody looks at them.
    Platform::UrlOpenerStandIn browser;
    // What was thrown and not caught.
    std::vector<std::string> errors;
    // The address of one that several phones share; without it each has its own inside.
    std::string backend;
    // The longest real time for which a frame waits for an answer of the backend. A busy machine may need seconds.
    std::chrono::milliseconds patience = std::chrono::seconds(5);

private:
    fs::path NotedMoment() const { return m_folder.Path() / "left"; }
    bool CopyFolder() const {
        try {
            fs::remove_all(NotedMoment());
            fs::create_directory(NotedMoment());
            for (const auto& entry : fs::directory_iterator(Folder())) {
                if (entry.path().filename() != "lock")
                    fs::copy(entry, NotedMoment() / entry.path().filename(), fs::copy_options::recursive);
            }
            return true;
        } catch (const fs::filesystem_error&) {
            return false;
        }
    }

    std::vector<Engine::Task<>> m_work;
    std::function<void(Engine::Container&)> m_change;
    Engine::TemporaryFolder m_folder;
    Engine::ManualClock m_clock;
    Engine::ErrorReporter m_errors{[this](std::exception_ptr error) { errors.push_back(Engine::MessageOf(error)); }};
    std::unique_ptr<Engine::Application> m_engine;
    std::unique_ptr<Flow::GameApplication> m_game;
};

}
