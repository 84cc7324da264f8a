#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Testers/EndToEnd/CardMoves.h"

namespace Game::Testers::EndToEnd {

// Something that a player can touch, under the name by which it is found again in another game.
class MonoUniqueContainer {
public:
    virtual ~MonoUniqueContainer() = default;

    // For people: in which window it is, and all that is known of it.
    virtual std::string GetUIPath() const = 0;
    virtual std::string GetElementInfo() const = 0;

    // Whether it is there, and whether a finger would reach it.
    virtual bool IsActive() const = 0;
    virtual bool IsUIObjectClickable(const std::string& payload) = 0;

    // Shows testers what is about to be touched.
    virtual Engine::Task<> PlayHighlightAnimation() = 0;
    // Touches it as the player did. False if that could not be done.
    virtual Engine::Task<bool> TryMakeUserInteraction(std::string payload) = 0;
};

// Everything that can be touched in the game: buttons and switches, wherever they stand, and the cards of a level. A control is
// known by the names of all that it stands in, and by its number if several beside it bear its name.
class ComponentsContainer : Engine::ServiceUser {
public:
    explicit ComponentsContainer(Engine::Container& services) : ServiceUser(services) {}
    ~ComponentsContainer();

    // The cards are one thing; what is done with them is in the payload.
    static constexpr const char* CardsId = "Cards";

    struct InteractionPayload {
        std::string containerId;
        std::optional<std::string> payload;
    };
    // The player has touched something. Testers' own buttons don't count.
    Engine::Signal<const InteractionPayload&> Interacted;
    void Listen();

    // Null if there is nothing of that name now.
    std::unique_ptr<MonoUniqueContainer> TryGetContainer(const std::string& id) const;
    std::string GetUIPath(const std::string& id) const;
    std::string GetElementInfo(const std::string& id) const;

private:
    void Hear(Engine::Object& touched);

    std::optional<CardMoves> m_moves;
    Engine::Subscription m_moved;
};

}
