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

// What is printed on a card: a word, or a picture in its place.
struct CardFace {
    std::string word;
    const Engine::Drawing::Sprite* picture = nullptr;
    const Engine::Drawing::Sprite* smallPicture = nullptr;  // for the strip
};

class Card;

// Hears what a player does with a card.
class IDragListener {
public:
    virtual void OnBeginDrag(Card& card, bool isDragging) = 0;  // touched in vain when it may not be dragged
    virtual void OnDrag(Card& card, Engine::Vector2 place) = 0;
    // Not dropped: the card was only tapped, or the touch was taken from the player.
    virtual void OnEndDrag(Card& card, bool isDropped) = 0;

protected:
    ~IDragListener() = default;
};

// A card as the player sees and touches it. It knows no rules: it shows the state that it is given, lies where it is put,
// and tells when it is touched.
//
// The card itself always stands at the place that the rules have given it. Its picture may still be on the way there.
class Card : public Engine::Component, public Engine::IPointerPress, public Engine::IPointerDrag {
public:
    static constexpr Engine::Vector2 Size{2.95f, 4};

    Card(Engine::Tweens& tweens, Engine::Colliders& colliders);

    // ---- What it is

    Core::CardHandle cardID;

    void Print(const CardFace& face);
    // On category cards: how many of its words are there.
    void SetCount(int has, int required, bool isShown = true);
    void CopyCount(const Card& other) { SetCount(other.m_words, other.m_wordsRequired, other.m_isCountShown); }
    // The lock that shows while the card is locked, with the keys that are there and those that it wants.
    void SetLock(Core::LockerType colour, int has, int required);
    // Shows it although the card is free: the last key may still be on its way.
    void KeepLock(bool isKept);
    bool KeepsLock() const { return m_keepsLock; }
    // The key on its back.
    void SetKey(Core::LockerType colour);
    // A frame of gold with a stone for each of its lives; without one it is a plain card.
    void SetGolden(int health);
    // How many cards the player holds with this one on top. 0 and 1 say nothing. On a category card it stands for the count
    // of its words.
    void SetBadge(int cards);

    // ---- What is seen of it

    // Shows a state at once, or turns the card over to show it.
    void ChangeState(Core::CardState state);
    void TurnTo(Core::CardState state);
    // The clips with which it turns over.
    std::string turnUp = "Turn";
    std::string turnDown = "Turn";
    // Plays a clip that leads to a state: it shows when the clip says "Turned".
    void PlayTo(Core::CardState state, std::string_view clip);
    Core::CardState State() const { return m_turningTo.value_or(m_state); }
    // Over, and not away.
    bool IsTurning() const { return IsSeen() && m_turningTo && SideOf(*m_turningTo) != CardSide::None; }
    bool IsSeen() const { return SideOf(m_state) != CardSide::None; }
    void SetFacade(CardFacade facade, bool isOn);
    bool HasFacade(CardFacade facade) const { return Core::HasFlag(m_facade, facade); }

    // ---- Where it lies

    // Puts the card down on `place`, at once or by way of a travel from where it is seen now.
    void LieOn(Engine::Object& place, Engine::Vector2 position, uint16_t order);
    Engine::Tween TravelTo(Engine::Object& place, Engine::Vector2 position, uint16_t order, const CardTravel& travel = {});
    // To where it lies already, from a place of the world.
    Engine::Tween ComeFrom(Engine::Vector2 start, const CardTravel& travel) { return m_motion->TravelFrom(start, travel); }
    bool IsTravelling() const { return m_motion->IsTravelling(); }
    bool IsSliding() const { return m_motion->IsSliding(); }
    // Jumps to its place.
    void FinishTravel() { m_motion->Finish(); }
    // Moves it up or down among the cards around it.
    void SetOrder(uint16_t order);
    // Meanwhile somebody else decides where it is drawn.
    void SetSortedForJoker(bool isSorted) { m_motion->LendOrder(isSorted); }

    // One of its own movements: "Shake", "Vanish", ... See Assets/Clips/Board/Card.xml.
    void Play(std::string_view clip);

    // ---- In the player's hand

    // Whether it may be picked up. A card that may not still tells that it was touched.
    bool isDraggable = false;

    IDragListener* dragListener = nullptr;

    // Takes the card into the hand and keeps it at a place of the world. Its picture comes there from wherever it is.
    void HoldAt(Engine::Vector2 place, const CardTravel& travel);
    bool IsInHand() const { return m_motion->IsInHand(); }
    void LetGo() { m_motion->Release(); }

    // While it is not touchable, touches go through it.
    void SetTouchable(bool isTouchable);

    void OnPointerDown(const Engine::Pointer& pointer) override;
    void OnPointerUp(const Engine::Pointer&) override { EndDrag(!m_isTap); }
    void OnPointerCancel(const Engine::Pointer&) override { EndDrag(false); }
    float DragThreshold() const override { return 0; }
    void OnBeginDrag(const Engine::Pointer&) override {}
    void OnDrag(const Engine::Pointer& pointer) override;
    void OnEndDrag(const Engine::Pointer&) override {}

    // ---- Its parts, as the template names them

    Engine::Reference<Engine::Object> picture;  // travels
    Engine::Reference<Engine::Animator> body;   // turns, shakes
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
    Engine::Object* PrintOn(CardSide side) const;
    void SlidePrint(CardSide from, CardSide to);
    void EndDrag(bool isDropped);

    Engine::Tweens& m_tweens;
    Engine::Colliders& m_colliders;
    std::vector<CardPart*> m_parts;
    std::unique_ptr<CardMotion> m_motion;
    Engine::Subscription m_bodyEvents;
    Engine::Tween m_slide;

    Core::CardState m_state = Core::CardState::Invisible;
    std::optional<Core::CardState> m_turningTo;
    CardFacade m_facade = CardFacade::None;
    bool m_keepsLock = false;
    int m_words = 0;
    int m_wordsRequired = 0;
    bool m_isCountShown = true;

    bool m_isDragged = false;
    bool m_isTap = false;    // so far
    Engine::Vector2 m_grip;  // from the finger to the card
};

}
