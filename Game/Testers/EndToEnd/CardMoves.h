#pragma once

#include "Game/Core/Entities/MoveData.h"
#include "Game/Session/PlayedLevel.h"

namespace Game::Testers::EndToEnd {

// Reports each card that the player drops on another place, even if the rules reject the move.
class CardMoves : Engine::ServiceUser {
public:
    explicit CardMoves(Engine::Container& services);

    // Fires with a text such as "card 12 from 3 to 5": the ids of the card and of both places in the level.
    Engine::Signal<const std::string&> moved;
    static std::optional<Core::MoveData> Read(const std::string& text);

private:
    struct Held {
        Core::MoveData move;
        bool isOverPlace;
    };

    void UpdateTarget();
    void UpdateHeldCards();

    const Session::CurrentLevel& m_table = Get();
    std::optional<Held> m_held;
    Engine::Subscription m_aim;
    Engine::Subscription m_look;
};

}
