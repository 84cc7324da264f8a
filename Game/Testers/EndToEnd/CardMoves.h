#pragma once

#include "Game/Core/Entities/MoveData.h"
#include "Game/Session/PlayedLevel.h"

namespace Game::Testers::EndToEnd {

// Hears which card the player lays where, whether the rules take it or not.
class CardMoves : Engine::ServiceUser {
public:
    explicit CardMoves(Engine::Container& services);

    // "card 12 from 3 to 5", by the numbers that cards and places have in their level.
    Engine::Signal<const std::string&> moved;
    static std::optional<Core::MoveData> Read(const std::string& text);

private:
    struct Held {
        Core::MoveData move;
        bool isOverPlace;
    };

    void Aim();
    void Look();

    const Session::LevelOnTable& m_table = Get();
    std::optional<Held> m_held;
    Engine::Subscription m_aim;
    Engine::Subscription m_look;
};

}
