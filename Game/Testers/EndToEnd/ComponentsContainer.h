#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Testers/EndToEnd/CardMoves.h"

namespace Game::Testers::EndToEnd {

// Something that a player can touch. Its id is the same in every run of the game, so that a recorded test finds it
// again.
class MonoUniqueContainer {
public:
    virtual ~MonoUniqueContainer() = default;

    // Descriptions for the report: the window with the element, and all known details.
    virtual std::string GetUIPath() const = 0;
    virtual std::string GetElementInfo() const = 0;

    virtual bool IsActive() const = 0;
    // Returns whether a touch would reach the element. Scrolls to the element first.
    virtual bool IsUIObjectClickable(const std::string& payload) = 0;

    virtual Engine::Task<> PlayHighlightAnimation() = 0;
    virtual Engine::Task<bool> TryMakeUserInteraction(std::string payload) = 0;
};

// Finds everything that can be touched: buttons, switches, and the cards of a level. The id of a control is the path of
// object names down to it, with a number where siblings have the same name.
class ComponentsContainer : Engine::ServiceUser {
public:
    explicit ComponentsContainer(Engine::Container& services) : ServiceUser(services) {}
    ~ComponentsContainer();

    // All cards share this id. The payload says which card was moved.
    static constexpr const char* CardsId = "Cards";

    struct InteractionPayload {
        std::string containerId;
        std::optional<std::string> payload;
    };
    // After `Listen`, fires when the player touches something, except for the testers' own buttons.
    Engine::Signal<const InteractionPayload&> Interacted;
    void Listen();

    std::unique_ptr<MonoUniqueContainer> TryGetContainer(const std::string& id) const;
    std::string GetUIPath(const std::string& id) const;
    std::string GetElementInfo(const std::string& id) const;

private:
    void ReportTouch(Engine::Object& touched);

    std::optional<CardMoves> m_moves;
    Engine::Subscription m_moved;
};

}
