#include "Game/Session/PlayedLevel.h"

#include "Engine/Application/Application.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Board/Hints/MissedValidMoveHintService.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Core/Levels/LevelStateHandler.h"
#include "Game/Services/Connections/Device/LevelDiagnostics.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Game/Session/Coordinators/CascadeEventsHook.h"
#include "Game/Session/LevelObservation.h"

namespace Game::Session {

using Services::Configuration::GameplayRemoteConfigs;

PlayedLevel::PlayedLevel(Engine::Container& services, LevelLaunchPlan plan, Board::IGameWindowView& window)
    : ServiceUser(services), m_plan(std::move(plan)), m_starterBoosters(m_plan.starterBoosters), m_logic(MakeLogic()),
      m_signals(Get<Engine::Frame>().Errors()) {
    const bool isNew = Get<Services::Windows::UiVariantConfig>().UseNewUI();
    m_board = std::make_unique<Board::GameplayBoard>(
        Board::BoardContext{.application = Get<Engine::Application>(),
                            .logic = m_logic,
                            .pictures = *m_plan.pictures,
                            .window = window,
                            .signals = m_signals,
                            .audio = Get<Services::Audio::AudioSourceManager>(),
                            .configuration = Get<GameplayRemoteConfigs>(),
                            .missedValidMoveHints = Get<Board::MissedValidMoveHintService>(),
                            .user = &Get<Services::Saves::UserDataService>().Data(),
                            .look = isNew ? Board::Look::New : Board::Look::Classic,
                            .cascadeEvent = services.Try<Board::ICascadeEventStatus>(),
                            .analytics = &Get<LevelObservation>().Provider()});
    m_rules =
        std::make_unique<Core::CoreGameplayController>(m_logic, m_board.get(), &Get<Services::Device::LevelDiagnostics>());
    CreateFlights();
    m_restores.emplace(services, *m_rules, *m_board->View().stock, m_signals, window);
    m_adBreaks.emplace(services, *m_rules);
    Keep(m_signals.adBreakSignal.Subscribe([this](auto trigger) { m_adBreaks->Handle(trigger); }));
    m_rules->Initialize();
    Get<CurrentLevel>().level = this;
}

void PlayedLevel::Begin() {
    Keep(Get<Engine::Frame>().OnPhase(Engine::FramePhase::Update, [this] { m_rules->Update(); }));
}

PlayedLevel::~PlayedLevel() {
    Get<CurrentLevel>().level = nullptr;
    m_subscriptions.clear();
    m_adBreaks.reset();
    m_restores.reset();
    m_rules.reset();
    m_flights.reset();
    m_board.reset();
}

Core::Levels::LevelDto PlayedLevel::CurrentState() const {
    namespace State = Core::Levels::LevelStateHandler;
    return State::ConvertFromSaveDto(
        State::CreateLevelSaveDtoFromState(m_plan.level, m_logic.starterBooster, m_rules->World(), {}));
}

Core::LogicDataContext PlayedLevel::MakeLogic() {
    return {.levelData = &m_plan.level,
            .log = &Get<Services::Device::LevelDiagnostics>().log,
            .currentLevel = Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel,
            .inGameStreakConfig = Get<Services::Configuration::InGameStreakConfig>(),
            .isCascadeEventAvailable = Get<Coordinators::CascadeEventsHook>().IsAvailable(),
            .starterBooster = m_plan.starterBoosters,
            .starterBoosterService = &m_starterBoosters,
            .levelSaveProgressService = &Get<Services::Levels::Progress::LevelSaveProgressService>()};
}

void PlayedLevel::CreateFlights() {
    auto& application = Get<Engine::Application>();
    m_flights.emplace(m_board->View().Owner(), application.tweens, application.templates);
    Keep(m_signals.onKeyCollectedAnim.Subscribe([this](const auto& key) { m_flights->KeyCollectedAnimation(key); }));
    Keep(m_signals.onWildJokerUsedAnim.Subscribe([this](const auto& joker) { m_flights->WildJokerUsedAnimation(joker); }));
}

}
