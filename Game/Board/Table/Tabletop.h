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

struct TravelGroup;

// Shows the cards of a level on the table. When the rules have moved cards, their containers are laid out again: each
// card that has a new place flies there from its current position, and all other cards stay.
class Tabletop final : public IDragListener {
public:
    Tabletop(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, BoardView& view, CardFactory& factory,
             AnimationScope animations, Engine::Frame& frame, IGameWindowView& window, Look look);

    // Puts every card in its place without an animation.
    void SetUp();
    void Clear();

    void LayOut(Core::ContainerHandle containerID);
    void LayOutAll();
    // Like LayOut, for a completed category whose cards the rules have already removed from the board.
    void LayOutCompleted(Core::CardHandle categoryCardID, Core::ContainerHandle homeID);

    Card& CardOf(Core::CardHandle cardID);
    // The copy ignores touches.
    Card& MakeCopy(Core::CardHandle cardID, Engine::Object& parent);

    // Whether cards are still moving to the container or turning over in it.
    bool IsMoving(Core::ContainerHandle containerID) const;
    // The player can take a card from the waste even while the card is being drawn.
    bool CanTakeFrom(Core::ContainerHandle containerID) const {
        return containerID == Core::LogicWorld::WasteID || !IsMoving(containerID);
    }
    // Moves the container's cards to their places at once.
    void FinishMoving(Core::ContainerHandle containerID);

    void SetTouchable(bool isTouchable);

    // Blocks the player's input while `isBusy` returns true. See InputBlock.
    void BlockWhile(std::function<bool()> isBusy) { m_block.BlockWhile(std::move(isBusy)); }
    bool IsBlocked() const { return m_block.IsOn(); }

    // The only move that a tutorial allows, from one container to another.
    struct Guidance {
        Core::ContainerHandle source;
        Core::ContainerHandle target;
    };
    void Guide(std::optional<Guidance> guidance);
    const std::optional<Guidance>& GuidedMove() const { return m_guidance; }

    // While a card is held back, LayOut does not move it, because another system animates it. Release moves the card to
    // its place, or hides it if the rules have removed it from the board.
    void HoldBack(Core::CardHandle cardID);
    void Release(Core::CardHandle cardID);
    // Moves a held-back card to a world position.
    Engine::Tween SendTo(Core::CardHandle cardID, Engine::Vector2 place, const CardTravel& travel = {});
    // Makes a new card appear at a world position. The next LayOut moves it to its own place.
    void ShowNewCardAt(Core::CardHandle cardID, Engine::Vector2 place);

    // Lets a card fly face down from a world position to its place on the table. If the card must lie face up there, it
    // turns over after landing. The card must have been laid out before.
    void Deal(Core::CardHandle cardID, Engine::Vector2 from, const CardTravel& travel);
    // Deals several cards, which all land at the same moment. Currently not used.
    void DealTogether(std::span<const Core::CardHandle> cards, Engine::Vector2 from);

    // Cards that rest on the table although the rules have removed them from the board.
    std::vector<Core::CardHandle> FindRemovedCards() const;

    // World position of a card in a play stack or home slot. To get the place of the next card that will arrive, pass
    // the number of cards as `position`.
    Engine::Vector2 PositionOf(Core::ContainerHandle containerID, int position) const;

    BoardView& View() const { return m_view; }
    Look Appearance() const { return m_look; }
    Slot& SlotOf(const Core::ContainerEntity& container) const;

private:
    // Target of a card, and the state that it shows on the way and after its arrival.
    struct Place {
        Engine::Object& on;
        Engine::Vector2 position;
        uint16_t order;
        Core::CardState onTheWay;
        Core::CardState there;
    };

    void LayOut(Core::ContainerHandle containerID, std::span<const Core::CardHandle> cards);
    Place PlaceIn(const Core::ContainerEntity& container, Core::CardHandle cardID, int position, int count) const;
    float OffsetInStack(int position, int count) const;
    bool IsWaitingForCover(const Core::ContainerEntity& container, int position) const;
    void Send(Core::CardHandle cardID, Core::ContainerHandle targetID, const Place& place, const TravelGroup& party);
    void OnCardArrived(Core::CardHandle cardID, Core::ContainerHandle sourceID);
    void UpdateTouchability(Core::CardHandle cardID);
    void ShowStock();
    void ShowCounts();
    int CountOf(Core::CardHandle categoryCardID) const;
    bool IsTravelling(Core::CardHandle cardID) const;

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
    bool m_isDealing = false;
    int m_stockArrivals = 0;  // cards that fly to the stock together, with those that have already landed
    std::optional<Guidance> m_guidance;
};

}
