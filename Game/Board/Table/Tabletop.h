#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Game/Board/Animations/AnimationBuilders.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Board/Table/CardFactory.h"
#include "Game/Board/Table/InputBlock.h"
#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

struct TravelParty;

// The cards of a level on the table. Whenever the rules have moved cards, these are laid out anew: each one that belongs
// elsewhere now travels there from wherever it is seen, and all others stay as they are. So the board always shows what is
// true, however fast one move follows another.
class Tabletop final : public IDragListener {
public:
    Tabletop(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, BoardView& view, CardFactory& factory,
             AnimationScope animations, Engine::Frame& frame, IGameWindowView& window, Look look);

    // Puts every card in its place, with nothing to be seen of it.
    void SetUp();
    // Takes all cards off the table.
    void Clear();

    void LayOut(Core::ContainerHandle containerID);
    void LayOutAll();
    // The same for a category whose cards the rules have already taken off the board.
    void LayOutCompleted(Core::CardHandle categoryCardID, Core::ContainerHandle homeID);

    Card& CardOf(Core::CardHandle cardID);
    // Another one that looks the same and that nobody can touch, to be shown around.
    Card& MakeCopy(Core::CardHandle cardID, Engine::Object& parent);

    // Whether cards are still on their way to a container, or turning over there. It takes none until then.
    bool IsMoving(Core::ContainerHandle containerID) const;
    // Whether the player can take a card from there. One that is just being drawn can be caught.
    bool CanGive(Core::ContainerHandle containerID) const {
        return containerID == Core::LogicWorld::WasteID || !IsMoving(containerID);
    }
    // Lets them jump to their places.
    void FinishMoving(Core::ContainerHandle containerID);

    // Whether the player can touch any card at all.
    void SetTouchable(bool isTouchable);

    // Something has to be seen before the player can do anything: see InputBlock.
    void BlockWhile(std::function<bool()> isBusy) { m_block.While(std::move(isBusy)); }
    bool IsBlocked() const { return m_block.IsOn(); }

    // A tutorial leaves the player one move: from one container to another.
    struct Guidance {
        Core::ContainerHandle source;
        Core::ContainerHandle target;
    };
    void Guide(std::optional<Guidance> guidance);
    const std::optional<Guidance>& GuidedMove() const { return m_guidance; }

    // From now on somebody else shows what becomes of the card, until it is released.
    void HoldBack(Core::CardHandle cardID);
    void Release(Core::CardHandle cardID);
    // Sends a card that is held back to a place of the world.
    Engine::Tween SendTo(Core::CardHandle cardID, Engine::Vector2 place, const CardTravel& travel = {});
    // Lets a card that is nowhere yet appear at a place of the world. It goes to its own place when that is laid out.
    void BringFrom(Core::CardHandle cardID, Engine::Vector2 place);

    // Lets a card that lies in its place come there from somewhere else, face down, and turn over when it has landed.
    void Deal(Core::CardHandle cardID, Engine::Vector2 from, const CardTravel& travel);

    // Cards that are still seen although the rules have taken them off the board.
    std::vector<Core::CardHandle> FindGone() const;

    // Where a card of a stack or home slot lies, or the next one will, in the world.
    Engine::Vector2 PositionOf(Core::ContainerHandle containerID, int position) const;

    BoardView& View() const { return m_view; }
    Look Appearance() const { return m_look; }
    Slot& SlotOf(const Core::ContainerEntity& container) const;

private:
    // Where a card is to lie, and how it is to look on the way and there.
    struct Place {
        Engine::Object& on;
        Engine::Vector2 position;
        uint16_t order;
        Core::CardState onTheWay;
        Core::CardState there;
    };

    void LayOut(Core::ContainerHandle containerID, std::span<const Core::CardHandle> cards);
    Place PlaceIn(const Core::ContainerEntity& container, Core::CardHandle cardID, int position, int count) const;
    bool IsWaitingForCover(const Core::ContainerEntity& container, int position) const;
    void Send(Core::CardHandle cardID, Core::ContainerHandle targetID, const Place& place, const TravelParty& party);
    void Arrive(Core::CardHandle cardID, Core::ContainerHandle sourceID);
    void UpdateTouchability(Core::CardHandle cardID);
    void ShowStock();
    void ShowCounts();
    int CountOf(Core::CardHandle categoryCardID) const;
    bool IsOnItsWay(Core::CardHandle cardID) const;

    void OnBeginDrag(Card& card, bool isDragging) override;
    void OnDrag(Card& card, Engine::Vector2 place) override;
    void OnEndDrag(Card& card, bool isDropped) override;

    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    BoardView& m_view;
    CardFactory& m_factory;
    AnimationScope m_animations;
    InputBlock m_block;
    Look m_look;
    bool m_isSetUp = false;
    bool m_isTouchable = true;
    std::optional<Guidance> m_guidance;
};

}
