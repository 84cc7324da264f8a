#pragma once

#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Game::Board {

// How a card gets to its place.
struct CardTravel {
    float seconds = 0.18f;
    float delay = 0;              // it waits where it is seen ...
    bool isHiddenBefore = false;  // ... or appears only as it sets off
    // With others: they first come together, each at this place as seen from its own, and the delay counts from then.
    std::optional<Engine::Vector2> gathering = std::nullopt;
    float gatheringSeconds = 0.12f;
    bool leavesAbove = false;  // when its turn comes, it flies over those that still wait
    Engine::Ease ease = Engine::Ease::OutCubic;
    float height = 0.6f;  // how high it rises on the way; 1 is as high as a hand lifts it, 0 slides on the table
};

// The movement of a card's picture. The card stands where the rules have it, while its picture is still on the way: it
// rises over the others, leans into the direction in which it goes, and settles softly.
class CardMotion {
public:
    struct Parts {
        Engine::Object& card;
        Engine::Object& picture;
        Engine::SpriteRenderer& shadow;
        Engine::SpriteRenderer& liftedShadow;
        Engine::SortingGroup& sorting;
    };

    CardMotion(Engine::Tweens& tweens, Engine::Frame& frame, Parts parts);

    // The card's place in the order of drawing once it lies.
    void SetRestingOrder(uint16_t order);
    // Leaves its order to somebody else, or takes it back.
    void LendOrder(bool isLent);

    // The picture goes from a place of the world to the card, wherever that moves meanwhile. Gives the way without the
    // settling at its end.
    Engine::Tween TravelFrom(Engine::Vector2 start, const CardTravel& travel);
    // At its place, at once: as the end of its way, or as if there had been none.
    void Finish() { m_travel.Complete(); }
    void Rest();

    // Into the player's hand, and out of it. What is in the hand stays up until it is told where to go.
    void Lift();
    void Release();
    bool IsInHand() const { return m_isInHand; }
    bool IsTravelling() const { return m_isTravelling; }
    // It moves on the table, and does not rise from it.
    bool IsSliding() const { return m_isTravelling && m_isSliding; }

private:
    Engine::Tween Move(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Ease ease);
    void TakeOff();
    void TakeRestingOrder();
    int32_t OrderInAir(int place) const;
    void Land();
    void SetHeight(float height);
    Engine::Tween HeightTo(float height, float seconds, Engine::Movement::Easing easing);
    void Lean();

    Engine::Tweens& m_tweens;
    Engine::Frame& m_frame;
    Parts m_parts;
    uint16_t m_restingOrder = 0;

    Engine::Tween m_travel;
    Engine::Tween m_rise;
    float m_height = 0;
    bool m_isTravelling = false;
    bool m_isSliding = false;
    bool m_isInAir = false;
    bool m_isInHand = false;
    bool m_isOrderLent = false;

    Engine::Subscription m_leaning;
    Engine::Vector2 m_lastPlace;
    float m_speed = 0;  // to the right
    float m_lean = 0;   // degrees
};

}
