#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Sound/Speaker.h"
#include "Game/Services/Levels/ShippedLevels.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/TouchPlayer.h"

namespace Game::SingleLevel {

// The levels of a language one after another, without the rest of the game: to play them, or to see them played.
class LevelSeries {
public:
    enum class PlayedBy { Player, Solver };

    LevelSeries(Engine::Application& application, std::string language, Board::Look look, PlayedBy playedBy);

    void Start(std::string_view levelId);

private:
    void Start(size_t place);
    void PlayOn();
    std::optional<Core::MoveData> NextMove();

    Engine::Application& m_application;
    Services::Levels::ShippedLevels m_levels;
    Board::Look m_look;
    PlayedBy m_playedBy;

    Engine::Sound::Mixer m_mixer;
    Engine::Sound::Speaker m_speaker{m_mixer};
    Services::Audio::AudioSourceManager m_audio;

    size_t m_place = 0;
    std::unique_ptr<LevelInPlay> m_level;
    std::vector<Engine::Subscription> m_wishes;

    std::optional<TouchPlayer> m_player;
    std::vector<Core::MoveData> m_moves;
    size_t m_nextMove = 0;
    bool m_isMoveDone = false;
    int m_lastSteps = 0;
    Engine::Subscription m_update;
};

}
