#include "Game/Board/Cards/Card.h"

#include "Engine/Movement/Properties.h"
#include "Engine/Objects/World.h"
#include "Game/Board/Cards/CardPart.h"
#include "Game/Board/Lockers/LockerPictures.h"
#include "Game/Core/Collections/Flags.h"
#include "Game/Services/Foundation/Texts/Hyphenation.h"

namespace Game::Board {

using Core::CardState;
using Core::operator&;
using Core::operator|;
using Core::operator~;
using Engine::Vector2;
using Engine::Vector3;
using Services::Texts::CardLines;
using Services::Texts::Hyphenate;

RECORD_MEMBERS(Card, "Card", picture, body, shadow, liftedShadow, word, stripWord, icon, stripIcon, count, badge, lock,
               padlock, smallPadlock, keys, key, golden)

// In board units. A touch that moves less than this counts as a tap.
static constexpr float TapDistance = 0.3f;
static constexpr float WordWidth = 2.58f, WordWidthInGoldenFrame = 2.3f;

Card::Card(Engine::Tweens& tweens, Engine::Colliders& colliders) : m_tweens(tweens), m_colliders(colliders) {}

void Card::AfterLoad() {
    m_parts = Owner().GetAll<CardPart>();
    m_motion = std::make_unique<CardMotion>(
        m_tweens, World().Frame(),
        CardMotion::Parts{Owner(), *picture, *shadow, *liftedShadow, *Owner().Get<Engine::SortingGroup>()});
    m_bodyEvents = body->event.Subscribe([this](const Engine::ClipEvent& event) {
        if (event.name == "Turned" && m_turningTo) Show(*std::exchange(m_turningTo, std::nullopt));
    });
}

// ---- Content

void Card::Print(const CardFace& face) {
    if (word) word->SetText(face.picture ? "" : Hyphenate(face.word, CardLines::Broken));
    if (stripWord) stripWord->SetText(face.smallPicture ? "" : Hyphenate(face.word, CardLines::One));
    if (icon) icon->SetSprite(face.picture);
    if (stripIcon) stripIcon->SetSprite(face.smallPicture);
}

void Card::SetCount(int wordsCollected, int wordsRequired, bool isShown) {
    if (!count) return;
    m_words = wordsCollected;
    m_wordsRequired = wordsRequired;
    m_isCountShown = isShown;
    count->SetText(std::to_string(wordsCollected) + "/" + std::to_string(wordsRequired));
    count->Owner().Parent()->SetActive(isShown && !badge->Owner().IsActive());
}

void Card::BounceCount(float delay) {
    if (!count) return;
    m_countBounce.Complete();
    m_countBounce =
        m_tweens.Punch(Engine::ScaleOf(*count->Owner().Parent()), {0.35f, 0.35f, 0}, 0.3f, 5, 0.5f).Delayed(delay);
}

void Card::SetLock(Core::LockerType colour, int keysCollected, int keysRequired) {
    lock->SetSprite(NameOf(colour));
    padlock->SetSprite(NameOf(colour) + "Above");
    smallPadlock->SetSprite(NameOf(colour) + "Under");
    keys->SetText(std::to_string(keysCollected) + "/" + std::to_string(keysRequired));
}

void Card::KeepLockVisible(bool isKept) {
    m_keepsLockVisible = isKept;
    ShowParts();
}

void Card::SetKey(Core::LockerType colour) {
    key->SetSprite(NameOf(colour) + "Key");
    SetFacade(CardFacade::Key, true);
}

void Card::SetGolden(int health) {
    FitWord(health > 0 ? WordWidthInGoldenFrame : WordWidth);
    if (health > 0) golden->SetSprite((count ? "GoldenCardCategory" : "GoldenCardWord") + std::to_string(health));
    SetFacade(CardFacade::Golden, health > 0);
}

void Card::FitWord(float width) {
    if (!word || word->size.x == width) return;
    word->size.x = stripWord->size.x = width;
    word->Restyle();
    stripWord->Restyle();
}

void Card::SetBadge(int cards) {
    badge->Owner().Parent()->SetActive(cards > 1);
    badge->SetText(count ? std::to_string(cards - 1) + "/" + std::to_string(m_wordsRequired) : std::to_string(cards));
    if (count) count->Owner().Parent()->SetActive(m_isCountShown && cards <= 1);
}

// ---- Appearance

void Card::ChangeState(CardState state) {
    if (std::exchange(m_turningTo, std::nullopt)) body->Reset();
    Show(state);
}

void Card::Show(CardState state) {
    const CardSide before = SideOf(m_state);
    // The clip that made the card invisible may have shrunk or moved its body.
    if (before == CardSide::None) body->Reset();
    m_state = state;
    ShowParts();
    SlidePrint(before, SideOf(state));
}

void Card::TurnTo(CardState state) {
    const bool isFaceUp = IsFaceUp(SideOf(m_state));
    const bool willBeFaceUp = IsFaceUp(SideOf(state));
    const auto isSeenIn = [](CardState seenState) { return SideOf(seenState) != CardSide::None; };
    if (m_turningTo && IsFaceUp(SideOf(*m_turningTo)) == willBeFaceUp && isSeenIn(*m_turningTo) == isSeenIn(state)) {
        m_turningTo = state;
    } else if (isFaceUp == willBeFaceUp || SideOf(m_state) == CardSide::None || SideOf(state) == CardSide::None) {
        ChangeState(state);
    } else {
        PlayAndChangeState(state, willBeFaceUp ? turnUp : turnDown);
    }
}

void Card::PlayAndChangeState(CardState state, std::string_view clip) {
    Play(clip);
    m_turningTo = state;
}

void Card::SetFacade(CardFacade facade, bool isOn) {
    m_facade = isOn ? m_facade | facade : m_facade & ~facade;
    ShowParts();
}

void Card::ShowParts() {
    const bool isSeen = SideOf(m_state) != CardSide::None;
    const CardState state = m_keepsLockVisible && isSeen ? m_state | CardState::Locked : m_state;
    const CardSide side = SideOf(state);
    const bool isLocked = Core::HasFlag(state, CardState::Locked);
    const CardFacade facade = isLocked ? m_facade | CardFacade::Locked : m_facade;
    for (CardPart* part : m_parts) part->Owner().SetActive(part->ShowsOn(side, facade));
    if (side == CardSide::None) m_motion->Reset();
    Owner().SetActive(side != CardSide::None);
}

Engine::Object* Card::PrintedObject(CardSide side) const {
    if (!word || (side != CardSide::Front && side != CardSide::Strip)) return nullptr;
    const bool isFront = side == CardSide::Front;
    if ((isFront ? icon : stripIcon)->Picture()) return &(isFront ? icon : stripIcon)->Owner();
    return &(isFront ? word : stripWord)->Owner();
}

// When another card covers this one, its word or picture slides to the edge that stays visible.
void Card::SlidePrint(CardSide from, CardSide to) {
    Engine::Object* old = PrintedObject(from);
    Engine::Object* print = PrintedObject(to);
    if (!old || !print || old == print || !Owner().IsActive()) return;
    constexpr float largerOnFront = 1.25f;
    const float scale = to == CardSide::Strip ? largerOnFront : 1 / largerOnFront;
    m_slide.Complete();
    const Vector3 rest = print->Position();
    print->SetWorldPosition(old->WorldPosition());
    const Vector3 way = print->Position() - rest;
    const auto move = [print, rest, way, scale](float part) {
        print->SetPosition(rest + way * (1 - part));
        print->SetScale(Engine::Math::Lerp(scale, 1.0f, part));
    };
    m_slide = m_tweens.Run(*print, 0.0f, 1.0f, 0.16f, move).Eased(Engine::Ease::OutCubic);
    move(0);
}

void Card::Play(std::string_view clip) {
    if (m_turningTo) Show(*std::exchange(m_turningTo, std::nullopt));
    body->Reset();
    body->Play(clip);
}

// ---- Position

void Card::SetOrder(uint16_t drawingOrder) {
    Owner().SetPosition(Vector3(Owner().Position().Flat(), -static_cast<float>(drawingOrder)));
    m_motion->SetRestingOrder(drawingOrder);
}

void Card::PlaceOn(Engine::Object& place, Vector2 position, uint16_t order) {
    Owner().SetParent(place);
    Owner().SetPosition(position);
    SetOrder(order);
    m_motion->Release();
    m_motion->Reset();
}

Engine::Tween Card::TravelTo(Engine::Object& place, Vector2 position, uint16_t order, const CardTravel& travel) {
    const Vector2 start = picture->WorldPosition();
    Owner().SetParent(place);
    Owner().SetPosition(position);
    SetOrder(order);
    m_motion->Release();
    return m_motion->TravelFrom(start, travel);
}

// ---- In the player's hand

void Card::HoldAt(Vector2 worldPosition, const CardTravel& travel) {
    if (IsInHand()) {
        Owner().SetWorldPosition(worldPosition);
        return;
    }
    const Vector2 start = picture->WorldPosition();
    Owner().SetWorldPosition(worldPosition);
    m_motion->Lift();
    m_motion->TravelFrom(start, travel);
}

void Card::SetTouchable(bool isTouchable) { Owner().Get<Engine::BoxCollider>()->SetEnabled(isTouchable); }

void Card::OnPointerDown(const Engine::Pointer& pointer) {
    m_isDragged = isDraggable;
    m_isTap = true;
    m_fingerToCard = Owner().WorldPosition() - m_colliders.ToWorld(pointer.position);
    if (dragListener) dragListener->OnBeginDrag(*this, m_isDragged);
}

void Card::OnDrag(const Engine::Pointer& pointer) {
    const Vector2 finger = m_colliders.ToWorld(pointer.position);
    if (Engine::Math::Distance(finger, m_colliders.ToWorld(pointer.start)) > TapDistance) m_isTap = false;
    if (m_isDragged && dragListener) dragListener->OnDrag(*this, finger + m_fingerToCard);
}

void Card::EndDrag(bool isDropped) {
    if (std::exchange(m_isDragged, false) && dragListener) dragListener->OnEndDrag(*this, isDropped);
}

}
