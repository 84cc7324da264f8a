#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Application/Application.h"
#include "Game/Board/Flights/GameplayAnimationsHandler.h"
#include "Game/Board/GameplayBoard.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Hints/MissedValidMoveHintService.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/SingleLevel/PlainGameWindow.h"

namespace Game::SingleLevel {

struct LevelExtras {
    std::vector<Core::BoosterType> boosters;  // only Magnet and Hammer have an effect
    bool hasGoldenCards = false;
    Services::Configuration::GameplayRemoteConfigs configuration = Services::Configuration::ReadShippedConfiguration();
};

// Runs a single level without the rest of the game, for tests and tools.
class LevelInPlay {
public:
    LevelInPlay(Engine::Application& application, Services::Audio::AudioSourceManager& audio, Core::Levels::LevelDto level,
                std::shared_ptr<const Engine::ISpriteSource> pictures, Board::Look look, LevelExtras extras = {});
    ~LevelInPlay();

    Board::GameplayBoard& Board() { return *m_board; }
    Core::CoreGameplayController& Rules() { return *m_rules; }
    PlainGameWindow& GameWindow() { return *m_around; }
    Services::Windows::IGameWindowView& Window() { return m_around->View(); }
    Board::GameplaySignals& Signals() { return m_signals; }
    Core::Levels::LevelDto CurrentState() const;

private:
    struct Boosters : Core::IStarterBoosterService {
        explicit Boosters(std::vector<Core::BoosterType> types) : brought(std::move(types)) {}

        bool IsAnyBoosterAvailable(int32_t) const override { return !brought.empty(); }
        bool IsBoosterAvailable(Core::BoosterType type, int32_t) const override {
            return std::ranges::count(brought, type) > 0;
        }
        const Core::MagnetSearchSequence* GetMagnetSearchSequence(int32_t) const override { return nullptr; }
        bool ShouldSpendMoveOnBooster() const override { return false; }

        std::vector<Core::BoosterType> brought;
    };

    struct Failures : Core::ICrashReporter {
        explicit Failures(const Engine::ErrorReporter& errorReporter) : errors(errorReporter) {}
        void SetCustomKey(std::string_view, std::string_view) override {}
        void LogException(const std::exception& exception, std::string_view text) override {
            errors.Report(std::make_exception_ptr(std::runtime_error(std::string(text) + ": " + exception.what())));
        }
        const Engine::ErrorReporter& errors;
    };

    void PlaceJoker(Engine::Vector2 pixels);
    Engine::Task<> ShowResult(PlainGameWindow::Result result, std::string_view textKey);

    Engine::Frame& m_frame;
    Core::Levels::LevelDto m_level;
    std::shared_ptr<const Engine::ISpriteSource> m_pictures;
    Boosters m_boosters;
    Failures m_failures;
    Core::LogicDataContext m_logic;
    const Services::Configuration::GameplayRemoteConfigs m_configuration;
    Board::MissedValidMoveHintService m_missedValidMoveHints{m_configuration.missedValidMoveHintConfig};
    Engine::Handle<Engine::Object> m_place;
    Engine::Handle<PlainGameWindow> m_around;
    Board::GameplaySignals m_signals;
    std::unique_ptr<Board::GameplayBoard> m_board;
    std::optional<Board::GameplayAnimationsHandler> m_flights;
    std::unique_ptr<Core::CoreGameplayController> m_rules;
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::TaskScope m_work;
};

}
