#include "Game/SingleLevel/LevelSeries.h"

#include "Game/SingleLevel/SolverMoves.h"

namespace Game::SingleLevel {

LevelSeries::LevelSeries(Engine::Application& application, std::string language, Board::Look look, PlayedBy playedBy)
    : m_application(application), m_levels(std::move(language)), m_look(look), m_playedBy(playedBy),
      m_audio(m_mixer, "build/default/assets/sounds") {
    m_audio.SetAudioEnabled(true);
}

void LevelSeries::Start(std::string_view levelId) {
    Start(static_cast<size_t>(&m_levels.Find(levelId) - m_levels.Map().data()));
}

void LevelSeries::Start(size_t place) {
    m_place = place % m_levels.Map().size();
    const auto& entry = m_levels.Map()[m_place];
    auto [level, pictures] = m_levels.Read(entry);
    const Core::Levels::LevelDto prepared = m_levels.Prepare(level, entry);
    m_update.End();
    m_player.reset();
    m_level.reset();
    m_level = std::make_unique<LevelInPlay>(m_application, m_audio, prepared, std::move(pictures), m_look);

    // The next one begins once the button has been left in peace.
    const auto startLater = [this](size_t next) { m_application.frame.Post([this, next] { Start(next); }); };
    m_wishes.clear();
    m_wishes.push_back(m_level->Around().againPressed.Subscribe([=, this] { startLater(m_place); }));
    m_wishes.push_back(m_level->Around().nextPressed.Subscribe([=, this] { startLater(m_place + 1); }));

    if (m_playedBy == PlayedBy::Player) return;
    m_moves.clear();
    m_nextMove = 0;
    m_player.emplace(m_application.touches, m_level->Board(), m_level->Rules().World());
    m_update = m_application.frame.OnPhase(Engine::FramePhase::EarlyUpdate, [this] { PlayOn(); });
}

void LevelSeries::PlayOn() {
    // The rules answer a move before the next one is chosen.
    const bool wasDone = std::exchange(m_isMoveDone, m_player->Advance(m_application.frame.Delta()));
    if (!wasDone || !m_isMoveDone) return;
    if (m_level->Rules().World().gameState.currentState != Core::GameplayState::Game) return;
    const int steps = m_level->Rules().CurrentStepsCount();
    if (std::exchange(m_lastSteps, steps) == steps) {
        // It was refused: cards were still moving there.
        m_moves.clear();
        m_nextMove = 0;
    }
    if (const auto move = NextMove()) m_player->Begin(*move, {});
}

// What a tutorial asks for; else the next one on the way to a win, which is sought anew when it has led elsewhere.
std::optional<Core::MoveData> LevelSeries::NextMove() {
    if (const auto& guided = m_level->Board().Table().GuidedMove()) {
        m_moves.clear();
        m_nextMove = 0;
        const auto& source = m_level->Rules().World().containerEntities[guided->source].cardList;
        if (guided->source == guided->target || source.empty() || m_level->Rules().HasPlayingAnimations())
            return std::nullopt;
        const bool isDrawn = guided->source == Core::LogicWorld::StockID;
        return Core::MoveData{.cardID = source.back(),
                              .sourceContainerID = guided->source,
                              .targetContainerID = guided->target,
                              .moveType = isDrawn ? Core::MoveType::StockCard : Core::MoveType::PlaceToPlayStack};
    }
    if (m_nextMove == m_moves.size()) {
        if (m_level->Rules().HasPlayingAnimations()) return std::nullopt;
        m_moves = FindWinningMoves(m_level->Now());
        m_nextMove = 0;
    }
    return m_moves.empty() ? std::nullopt : std::optional(m_moves[m_nextMove++]);
}

}
