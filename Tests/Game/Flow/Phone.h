#pragma once

#include <stdexcept>

#include "Engine/Application/Application.h"
#include "Engine/Files/Files.h"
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
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Testers/Catalogues/LevelCheatService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsService.h"
#include "Platform/Device/UrlOpener.h"
#include "Platform/Notifications/NotificationCenter.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Game {

namespace fs = std::filesystem;

// A simulated phone that runs the whole game, with functions to play it:
//
//     Phone phone;
//     phone.Start();
//     phone.WaitFor(WindowsNames::GameplayWindow);
//     phone.LeaveLevel();
class Phone {
public:
    // `change` is called at each start. It can replace services.
    explicit Phone(std::function<void(Engine::Container&)> change = {}) : m_change(std::move(change)) {}
    ~Phone() { Close(); }

    // Returns a `change` for the constructor. With it, creating the service T throws an exception.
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

    // Closes the game as a player does: it goes to the background first, and saves.
    void Close() {
        if (!m_game) return;
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{true});
        Get<Engine::Worker>().Finish();
        m_work.clear();
        m_game.reset();
        m_engine.reset();
    }

    // Closes the game, and switches the phone off and on again. The game stays closed until `Start`.
    void Restart() {
        Close();
        m_clock.SetSecondsSinceBoot(60);
    }

    // Ends the game like a crash: only files that were already written are kept.
    void Kill() {
        TakeSnapshot();
        KillAndRestoreSnapshot();
    }
    void TakeSnapshot() {
        // The game writes its files on the worker's thread. A copy on the same thread cannot meet a half-written file.
        // The backend may still change its own files meanwhile. If this makes the copy fail, it is repeated.
        for (int attempt = 0; !Get<Engine::Worker>().RunNow([this] { return CopyFolder(); }); ++attempt) {
            if (attempt == 50) throw std::runtime_error("the phone's files keep changing");
        }
    }
    void KillAndRestoreSnapshot() {
        Close();
        fs::remove_all(Folder());
        fs::rename(SnapshotFolder(), Folder());
    }
    fs::path Folder() const { return m_folder.Path() / "phone"; }

    void Wait(double seconds) {
        constexpr double FrameTime = 1.0 / 60;
        for (double time = 0; time < seconds; time += FrameTime) {
            if (!opensPopups) Get<Services::Configuration::PopupsConfig>().maxPopupsPerSession = 0;
            m_clock.Advance(FrameTime);
            m_engine->RunWithoutDrawing(FrameTime);
            // Simulated time is faster than files and servers, so each frame waits for them.
            Get<Engine::Worker>().Finish();
            Get<Engine::Web::Client>().WaitForAnswers(backendTimeout);
        }
    }

    // In seconds.
    double Now() { return m_clock.Seconds(); }
    // The clock moves forward, but no frame runs.
    void SkipTime(double seconds) { m_clock.Advance(seconds); }

    void StayInBackground(double seconds) {
        m_engine->windowEvent.Fire(Engine::Drawing::FocusEvent{false});
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{true});
        Wait(0.1);
        SkipTime(seconds);
        m_engine->windowEvent.Fire(Engine::Drawing::PauseEvent{false});
        m_engine->windowEvent.Fire(Engine::Drawing::FocusEvent{true});
        Wait(1);
    }

    template <class Condition>
    void WaitUntil(Condition condition, double atMost = 30) {
        for (double time = 0; !condition(); time += 0.1) {
            if (time > atMost) {
                std::string story = "timeout; open windows: " + OpenWindows();
                for (const std::string& error : errors) story += "\n" + error;
                throw std::runtime_error(story);
            }
            Wait(0.1);
        }
    }
    // Waits until this is the only open window.
    void WaitFor(const Velmora::Windows::WindowRegistrationId& id) {
        WaitUntil([&] { return OpenWindows() == id.Id(); });
        Wait(0.5);  // the loading screen fades out
    }
    bool IsOpen(const Velmora::Windows::WindowId& id) {
        const auto windows = Get<Velmora::Windows::WindowsService>().OpenWindows();
        return std::ranges::find(windows, id.ToString()) != windows.end();
    }
    std::string OpenWindows() {
        std::string names;
        for (const std::string& name : Get<Velmora::Windows::WindowsService>().OpenWindows()) {
            if (name == "Hood" || name == "NavigationBar") continue;
            names += (names.empty() ? "" : " ") + name;
        }
        return names;
    }

    void SkipTutorials() {
        auto& save = Get<Services::Saves::UserDataService>().Data();
        save.inGameStreakData.shouldShowInGameStreakTutorial = false;
        save.jokerTutorialData.tutorialShownNew = save.lockersTutorialData.isTutorialShown = true;
        save.orderedCategoryTutorialData.isTutorialShown = save.puzzleCardTutorialData.isTutorialShown = true;
        save.starterBoosterData.isMagnetCardTutorialShown = save.starterBoosterData.isHammerCardTutorialShown = true;
        save.cascadeEventsData.persistentData.isGoldenCardTutorialShown = true;
        // The daily reward counts as received, so that its popup does not open.
        save.dailyRewardsData = {.lastReceivedRewardDayOfYear = 1, .lastReceivedRewardYear = 9999};
    }
    // Starts the game as a new player and goes to the main screen.
    void StartAtHome() {
        Start();
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        LeaveLevel();
        WaitFor(Services::Windows::WindowsNames::MainWindow);
    }
    // Saves a player who has won this many levels, and closes the game. The next start leads to the main screen.
    void SavePlayerWithWonLevels(int32_t wonLevels, const std::function<void(Services::Saves::UserData&)>& change = {}) {
        Start();
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        auto& saves = Get<Services::Saves::UserDataService>();
        saves.Data().userProgress.currentLevel = wonLevels;
        if (change) change(saves.Data());
        saves.SavePlayerData();
        Close();
    }
    // Returns when the win screen is open.
    void WinLevel() {
        WaitFor(Services::Windows::WindowsNames::GameplayWindow);
        SkipTutorials();
        Wait(4);  // the cards are dealt
        Testers::LevelCheatService(Services()).Win();
        WaitUntil([this] { return OpenWindows() != "GameplayWindow"; });
        Wait(3);  // the win screen counts the rewards
    }
    // Starts to leave the level or its win screen, and returns at once. This also works in the first level, which has
    // no pause button.
    void LeaveLevel() {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayUIStateEvent{
            Services::Levels::GameplayState::Home, Services::Levels::TriggerSource::PausePopup});
    }

    // Taps the first object with this name. If several windows have one, use a path such as "Panel/Close".
    void Press(const std::string& name) {
        auto* object = m_engine->world.Root().Find("Layers/**/" + name);
        if (!object) throw std::runtime_error("there is no object " + name);
        Press(*object);
    }
    void Press(const Engine::Object& object) {
        const auto place = object.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        m_engine->touches.Down(0, place);
        Wait(0.1);
        m_engine->touches.Up(0, place);
        Wait(0.1);
    }

    // Presses a button on a payment page in the browser: "pay" or "cancel".
    void AnswerPage(const std::string& url, const std::string& choice) {
        auto answer = Get<Engine::Web::Client>().Send({.method = Engine::Web::Method::Post,
                                                       .url = url,
                                                       .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                                                       .body = "choice=" + choice});
        WaitUntil([&] { return answer.IsDone(); });
    }

    // All buttons that can be pressed right now.
    std::vector<Engine::Object*> Buttons() {
        std::vector<Engine::Object*> buttons;
        auto& interface = m_engine->interface;
        interface.LayOut();
        m_engine->world.Root().Find("Layers")->ForEach<Engine::Button>([&](Engine::Button& button) {
            if (!button.IsActive() || !button.interactable) return;
            const Engine::Vector2 middle = button.Owner().Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
            // Some buttons are outside of the window until they slide in.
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

    // Lets a task run in the background, at most until the game is closed.
    void RunInBackground(Engine::Task<> task) { m_work.push_back(std::move(task)); }

    template <class T>
    T& Get() {
        return m_game->Services().Get<T>();
    }
    Engine::Container& Services() { return m_game->Services(); }
    Engine::Container& GameServices() { return m_game->Services(); }
    Engine::Application& Application() { return *m_engine; }

    // If set before `Start`, the game starts in this level, counted from 0.
    std::optional<int32_t> level;
    std::optional<bool> useNewUI;
    // If true, offers and events open their popups on the main screen. Which popups open depends on the day of the
    // week.
    bool opensPopups = false;

    // Records the web pages that the game opens.
    Platform::UrlOpenerStandIn browser;
    // Messages of exceptions that were not caught.
    std::vector<std::string> errors;
    // Address of a backend that several phones share. If empty, each phone has a backend of its own.
    std::string backend;
    // Each frame waits for the backend's answers, but no longer than this real time. A busy machine may need seconds.
    std::chrono::milliseconds backendTimeout = std::chrono::seconds(5);

private:
    fs::path SnapshotFolder() const { return m_folder.Path() / "left"; }
    bool CopyFolder() const {
        try {
            fs::remove_all(SnapshotFolder());
            fs::create_directory(SnapshotFolder());
            for (const auto& entry : fs::recursive_directory_iterator(Folder())) {
                const fs::path copy = SnapshotFolder() / entry.path().lexically_relative(Folder());
                if (entry.is_directory()) {
                    fs::create_directory(copy);
                } else if (entry.path().filename() != "lock") {
                    // If the backend replaces a file by a longer one at this moment, fs::copy would cut off its end.
                    const auto bytes = Engine::Files::Read(entry.path());
                    if (!bytes) return false;
                    Engine::Files::WriteBackup(copy, *bytes);
                }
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

inline int32_t CoinsOf(Phone& phone) { return phone.Get<Services::Economy::CoinAwardService>().Balance().Value(); }

}
