#pragma once

#include <memory>

#include "Engine/Application/Application.h"
#include "Game/Board/GameplayBoard.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Audio/AudioSourceManager.h"
#include "Game/SingleLevel/PlainGameWindow.h"

namespace Game::SingleLevel {

// One level on the screen, from the deal to its end, with nothing of the game around it.
class LevelInPlay {
public:
    LevelInPlay(Engine::Application& application, Services::Audio::AudioSourceManager& audio, Core::Levels::LevelDto level,
                std::shared_ptr<const Engine::ISpriteSource> pictures, Board::Look look);
    ~LevelInPlay();

    Board::GameplayBoard& Board() { return *m_board; }
    Core::CoreGameplayController& Rules() { return *m_rules; }
    PlainGameWindow& Window() { return *m_window; }

private:
    void PlaceJoker(Engine::Vector2 pixels);

    Core::Levels::LevelDto m_level;
    std::shared_ptr<const Engine::ISpriteSource> m_pictures;
    Core::LogicDataContext m_logic;
    Engine::Handle<PlainGameWindow> m_window;
    Board::GameplaySignals m_signals;
    std::unique_ptr<Board::GameplayBoard> m_board;
    std::unique_ptr<Core::CoreGameplayController> m_rules;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
