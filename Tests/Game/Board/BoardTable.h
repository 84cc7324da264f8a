#pragma once

#include <gtest/gtest.h>

#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/TouchPlayer.h"
#include "Tests/Game/Board/BoardApplication.h"
#include "Tests/Game/Board/ExpectBoardMatchesRules.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Board {

// A level on a board, for tests. `layout` has the format of TestTable.
class BoardTable : private Engine::ISpriteSource {
public:
    explicit BoardTable(std::string_view layout, SingleLevel::LevelExtras extras = {}, int movesLimit = 100,
                        Look look = Look::Classic, int width = 1080, int height = 1920)
        : game(width, height),
          m_level(game.application, m_audio, Core::ReadLevel(layout, movesLimit),
                  std::shared_ptr<const ISpriteSource>(static_cast<const ISpriteSource*>(this), [](const auto*) {}), look,
                  std::move(extras)) {
        haptics =
            m_level.Signals().hapticSignal.Subscribe([this](Platform::VibrationType type) { vibrations.push_back(type); });
    }

    Core::LogicWorld& World() { return m_level.Rules().World(); }
    GameplayBoard& Board() { return m_level.Board(); }
    Services::Windows::IGameWindowView& Window() { return m_level.Window(); }
    std::string TextOf(std::string_view label) { return m_level.GameWindow().TextOf(label); }
    bool HasEnded() { return m_level.GameWindow().result->IsActive(); }

    Core::CardHandle Find(std::string_view card) { return World().cardMap.Find(card).value(); }
    Card& Show(std::string_view card) { return Board().Table().CardOf(Find(card)); }

    void Run(double seconds) { game.Run(seconds); }
    // Runs until no animation is playing, and returns the seconds. Until then, boosters ignore taps.
    double RunUntilStill() {
        constexpr double frameTime = 1.0 / 60;
        double seconds = 0;
        for (; m_level.Rules().HasPlayingAnimations() && seconds < 10; seconds += frameTime) game.Run(frameTime, frameTime);
        return seconds;
    }

    // Drags the card, and the cards on top of it, to a container. The drag takes 0.3 seconds.
    void Move(std::string_view card, Core::ContainerType type, int index) {
        const Core::CardHandle cardID = Find(card);
        Play({.cardID = cardID,
              .sourceContainerID = World().cardEntities[cardID].containerID,
              .targetContainerID = *World().FindContainer(type, index)});
    }
    void ToStack(std::string_view card, int index) { Move(card, Core::ContainerType::PlayStack, index); }
    void ToHome(std::string_view card, int index) { Move(card, Core::ContainerType::Home, index); }
    void Draw() { Play({.moveType = Core::MoveType::StockCard}); }
    void Undo() { Window().OnUndoUsed.Fire(); }

    void ExpectMatchesRules(const std::string& when) { ExpectBoardMatchesRules(m_level, when); }

    BoardApplication game;
    std::vector<Platform::VibrationType> vibrations;

private:
    void Play(const Core::MoveData& move) {
        constexpr double frameTime = 1.0 / 60;
        m_player.Begin(move, {.drag = 0.3, .pause = 0});
        do game.Run(frameTime, frameTime);
        while (!m_player.Advance(frameTime));
        game.Run(frameTime, frameTime);
    }

    const Engine::Drawing::Sprite* FindSprite(std::string_view) const override { return nullptr; }

    Engine::Sound::Mixer m_mixer;
    Services::Audio::AudioSourceManager m_audio{m_mixer};
    SingleLevel::LevelInPlay m_level;
    SingleLevel::TouchPlayer m_player{game.application.touches, m_level.Board(), m_level.Rules().World()};
    Engine::Subscription haptics;
};

}
