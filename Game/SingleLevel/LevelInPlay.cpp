#include "Game/SingleLevel/LevelInPlay.h"

#include <cmath>

#include "Game/Core/Levels/LevelStateHandler.h"

namespace Game::SingleLevel {

LevelInPlay::LevelInPlay(Engine::Application& application, Services::Audio::AudioSourceManager& audio,
                         Core::Levels::LevelDto level, std::shared_ptr<const Engine::ISpriteSource> pictures,
                         Board::Look look, LevelExtras extras)
    : m_frame(application.frame), m_level(std::move(level)), m_pictures(std::move(pictures)),
      m_boosters(std::move(extras.boosters)), m_failures(application.frame.Errors()),
      m_logic{.levelData = &m_level,
              .currentLevel = m_level.meta.levelId - 1,
              .inGameStreakConfig = extras.configuration.inGameStreakConfig,
              .isCascadeEventAvailable = extras.hasGoldenCards,
              .starterBooster = {.boostersOrdered = m_boosters.brought},
              .starterBoosterService = &m_boosters},
      m_configuration(std::move(extras.configuration)), m_place(application.world.Root().AddChild("Level")),
      m_signals(application.frame.Errors()), m_work(application.frame.Errors()) {
    // The object stays inactive until the window has found its controls.
    m_place->SetActive(false);
    const std::string lookName = Board::NameOf(look);
    m_around = application.templates.Create("SingleLevel/GameWindow", *m_place, {{"look", lookName}}).Get<PlainGameWindow>();
    m_around->Open({&application.templates, lookName});
    m_place->SetActive(true);
    application.interface.LayOut();
    m_board = std::make_unique<Board::GameplayBoard>(Board::BoardContext{.application = application,
                                                                         .logic = m_logic,
                                                                         .pictures = *m_pictures,
                                                                         .window = Window(),
                                                                         .signals = m_signals,
                                                                         .audio = audio,
                                                                         .configuration = m_configuration,
                                                                         .missedValidMoveHints = m_missedValidMoveHints,
                                                                         .look = look});
    m_rules = std::make_unique<Core::CoreGameplayController>(m_logic, m_board.get(), &m_failures);

    const auto keep = [this](Engine::Subscription subscription) { m_subscriptions.push_back(std::move(subscription)); };
    keep(m_signals.winSignal.Subscribe([this] { m_work.Run(ShowResult(PlainGameWindow::Result::Won, "Level/Won")); }));
    keep(m_signals.loseSignal.Subscribe([this](const Board::LoseEventData& lose) {
        m_work.Run(ShowResult(PlainGameWindow::Result::Lost,
                              lose.reason == Core::LoseReason::StepsOver ? "Level/OutOfMoves" : "Level/NoMoves"));
    }));
    m_flights.emplace(m_board->View().Owner(), application.tweens, application.templates);
    keep(m_signals.onKeyCollectedAnim.Subscribe([this](const auto& key) { m_flights->KeyCollectedAnimation(key); }));
    keep(m_signals.onWildJokerUsedAnim.Subscribe([this](const auto& joker) { m_flights->WildJokerUsedAnimation(joker); }));
    // A click on the empty stock restores it at once. In the full game, PaidRestoreBubbleCoordinator handles this
    // click, because the player may have to pay.
    Board::StockContainer& stock = *m_board->View().stock;
    keep(stock.restoreStockView->restoreCardHandler->clicked.Subscribe([&stock] { stock.InvokeClick(); }));
    keep(m_around->jokerPlaced.Subscribe([this](Engine::Vector2 pixels) { PlaceJoker(pixels); }));

    m_rules->Initialize();
    keep(application.frame.OnPhase(Engine::FramePhase::Update, [this] { m_rules->Update(); }));
}

LevelInPlay::~LevelInPlay() {
    m_work.EndAll();
    m_subscriptions.clear();
    m_rules.reset();
    m_flights.reset();
    m_board.reset();
    if (m_place) m_place->Destroy();
}

Core::Levels::LevelDto LevelInPlay::CurrentState() const {
    namespace State = Core::Levels::LevelStateHandler;
    return State::ConvertFromSaveDto(
        State::CreateLevelSaveDtoFromState(m_level, m_logic.starterBooster, m_rules->World(), {}));
}

Engine::Task<> LevelInPlay::ShowResult(PlainGameWindow::Result result, std::string_view textKey) {
    co_await m_frame.Until([this] { return !m_rules->HasPlayingAnimations(); });
    m_around->ShowResult(result, textKey);
}

void LevelInPlay::PlaceJoker(Engine::Vector2 pixels) {
    const Board::BoardView& board = m_board->View();
    const float x = board.camera->ToWorld(pixels).x - board.playStacks->WorldPosition().x;
    Window().OnWildJokerUsed.Fire(static_cast<uint16_t>(std::lround(x / Board::BoardView::SlotDistance)));
}

}
