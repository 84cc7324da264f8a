#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Scene/Colliders.h"
#include "Engine/Scene/TextRenderer.h"
#include "Game/Board/Cards/CardMotion.h"
#include "Game/Board/Cards/CardSide.h"
#include "Game/Core/Entities/LockerEntity.h"

namespace Game::Board {

class CardPart;

struct CardFace {
    std::string word;
    const Engine::Drawing::Sprite* picture = nullptr;
    const Engine::Drawing::Sprite* smallPicture = nullptr;  // for CardSide::Strip
};

class Card;

class IDragListener {
public:
    // Called as soon as the player touches a card. `isDragging` is false if the card cannot be dragged.
    virtual void OnBeginDrag(Card& card, bool isDragging) = 0;
    virtual void OnDrag(Card& card, Engine::Vector2 place) = 0;
    // `isDropped` is false if the card was only tapped or the touch was cancelled.
    virtual void OnEndDrag(Card& card, bool isDropped) = 0;

protected:
    ~IDragListener() = default;
};

// A card as the player sees and touches it. It does not know the rules: it shows the state that it is given, lies where
// it is put, and reports touches to its `dragListener`.
// While a card moves, its object is already at the target, and only its `picture` is still on the way.
class Card : public Engine::Component, public Engine::IPointerPress, public Engine::IPointerDrag {
public:
    static constexpr Engine::Vector2 Size{2.95f, 4};

    Card(Engine::Tweens& tweens, Engine::Colliders& colliders);

    // ---- Content

    Core::CardHandle cardID;

    void Print(const CardFace& face);
    // Category cards only.
    void SetCount(int wordsCollected, int wordsRequired, bool isShown = true);
    void BounceCount(float delay);
    void CopyCount(const Card& other) { SetCount(other.m_words, other.m_wordsRequired, other.m_isCountShown); }
    void SetLock(Core::LockerType colour, int keysCollected, int keysRequired);
    // Shows the lock even if the card's state is no longer Locked. Set for every locked card until the last key has
    // reached it.
    void KeepLockVisible(bool isKept);
    bool KeepsLockVisible() const { return m_keepsLockVisible; }
    void SetKey(Core::LockerType colour);
    // Shows a golden frame with one stone for each health point. 0 removes the frame.
    void SetGolden(int health);
    // On the top card of a dragged group, shows a badge with the number of cards in the group. 0 and 1 hide the badge.
    // On a category card, the badge shows the numbers of dragged and required words instead, such as "2/5".
    void SetBadge(int cards);

    // ---- Appearance

    // ChangeState shows a state at once. TurnTo plays an animation if the card has to be turned over.
    void ChangeState(Core::CardState state);
    void TurnTo(Core::CardState state);
    // Names of the clips that turn the card face up and face down.
    std::string turnUp = "Turn";
    std::string turnDown = "Turn";
    // Plays a clip, and changes to `state` when the clip fires its "Turned" event.
    void PlayAndChangeState(Core::CardState state, std::string_view clip);
    Core::CardState State() const { return m_turningTo.value_or(m_state); }
    // True while the card turns over, but not while it disappears.
    bool IsTurning() const { return IsVisible() && m_turningTo && SideOf(*m_turningTo) != CardSide::None; }
    bool IsVisible() const { return SideOf(m_state) != CardSide::None; }
    void SetFacade(CardFacade facade, bool isOn);
    bool HasFacade(CardFacade facade) const { return Core::HasFlag(m_facade, facade); }

    // ---- Position

    // `position` is relative to `place`.
    void PlaceOn(Engine::Object& place, Engine::Vector2 position, uint16_t order);
    Engine::Tween TravelTo(Engine::Object& place, Engine::Vector2 position, uint16_t order, const CardTravel& travel = {});
    // Moves `picture` from a world position to the place where the card already lies.
    Engine::Tween TravelFrom(Engine::Vector2 start, const CardTravel& travel) { return m_motion->TravelFrom(start, travel); }
    bool IsTravelling() const { return m_motion->IsTravelling(); }
    bool IsSliding() const { return m_motion->IsSliding(); }
    void FinishTravel() { m_motion->Finish(); }
    void SetOrder(uint16_t drawingOrder);
    // Call this with true before the player selects a stack for a joker, and with false afterwards. In between, the
    // popup of the selection sets the card's drawing order.
    void SetSortedForJoker(bool isSorted) { m_motion->SuspendSorting(isSorted); }

    // The clips are in Assets/Clips/Board/Card.xml.
    void Play(std::string_view clip);

    // ---- In the player's hand

    // If false, the listener only gets OnBeginDrag.
    bool isDraggable = false;

    IDragListener* dragListener = nullptr;

    // Moves the card to a world position in the player's hand. The first call picks the card up: `picture` then moves
    // there as `travel` describes.
    void HoldAt(Engine::Vector2 worldPosition, const CardTravel& travel);
    bool IsInHand() const { return m_motion->IsInHand(); }
    void Release() { m_motion->Release(); }

    // Touches pass through a card that is not touchable.
    void SetTouchable(bool isTouchable);

    void OnPointerDown(const Engine::Pointer& pointer) override;
    void OnPointerUp(const Engine::Pointer&) override { EndDrag(!m_isTap); }
    void OnPointerCancel(const Engine::Pointer&) override { EndDrag(false); }
    float DragThreshold() const override { return 0; }
    void OnBeginDrag(const Engine::Pointer&) override {}
    void OnDrag(const Engine::Pointer& pointer) override;
    void OnEndDrag(const Engine::Pointer&) override {}

    // ---- Parts of the template

    Engine::Reference<Engine::Object> picture;  // moves when the card travels
    Engine::Reference<Engine::Animator> body;
    Engine::Reference<Engine::SpriteRenderer> shadow;
    Engine::Reference<Engine::SpriteRenderer> liftedShadow;
    Engine::Reference<Engine::TextRenderer> word;
    Engine::Reference<Engine::TextRenderer> stripWord;
    Engine::Reference<Engine::SpriteRenderer> icon;
    Engine::Reference<Engine::SpriteRenderer> stripIcon;
    Engine::Reference<Engine::TextRenderer> count;
    Engine::Reference<Engine::TextRenderer> badge;
    Engine::Reference<Engine::SpriteRenderer> lock;
    Engine::Reference<Engine::SpriteRenderer> padlock;
    Engine::Reference<Engine::SpriteRenderer> smallPadlock;
    Engine::Reference<Engine::TextRenderer> keys;
    Engine::Reference<Engine::SpriteRenderer> key;
    Engine::Reference<Engine::SpriteRenderer> golden;

    RECORD(Card);

    void AfterLoad();

private:
    void Show(Core::CardState state);
    void ShowParts();
    void FitWord(float width);
    Engine::Object* PrintedObject(CardSide side) const;
    void SlidePrint(CardSide from, CardSide to);
    void EndDrag(bool isDropped);

    Engine::Tweens& m_tweens;
    Engine::Colliders& m_colliders;
    std::vector<CardPart*> m_parts;
    std::unique_ptr<CardMotion> m_motion;
    Engine::Subscription m_bodyEvents;
    Engine::Tween m_slide;
    Engine::Tween m_countBounce;

    Core::CardState m_state = Core::CardState::Invisible;
    std::optional<Core::CardState> m_turningTo;
    CardFacade m_facade = CardFacade::None;
    bool m_keepsLockVisible = false;
    int m_words = 0;
    int m_wordsRequired = 0;
    bool m_isCountShown = true;

    bool m_isDragged = false;
    bool m_isTap = false;
    Engine::Vector2 m_fingerToCard;
};

}
