#pragma once

#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Game::Board {

struct CardTravel {
    float seconds = 0.18f;
    float delay = 0;              // seconds before the card starts
    bool isHiddenBefore = false;  // hides the card during the delay
    // If set, the card first moves to this position, to gather with the other cards of its group. The position is
    // relative to the card's own target. `delay` starts after the gathering.
    std::optional<Engine::Vector2> gathering = std::nullopt;
    float gatheringSeconds = 0.12f;
    bool leavesAbove = false;  // when the card leaves the gathering, it is drawn above those that still wait
    Engine::Ease ease = Engine::Ease::OutCubic;
    float height = 0.6f;  // how high the card rises: 1 is the height in the player's hand, 0 slides on the table
};

// Moves the visible part of a card, which is called its picture.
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

    void SetRestingOrder(uint16_t order);
    // While `isSuspended` is true, other code sets the drawing order of the resting card.
    void SuspendSorting(bool isSuspended);

    // Moves the picture from a world position to the card, and follows the card if it moves.
    Engine::Tween TravelFrom(Engine::Vector2 start, const CardTravel& travel);
    // Finish and Reset put the picture in its place at once. Finish completes the tween of the travel, Reset kills it.
    void Finish() { m_travel.Complete(); }
    void Reset();

    void Lift();
    // A released card stays up until TravelFrom or Reset is called.
    void Release();
    bool IsInHand() const { return m_isInHand; }
    bool IsTravelling() const { return m_isTravelling; }
    bool IsSliding() const { return m_isTravelling && m_isSliding; }

private:
    Engine::Tween Move(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Ease ease);
    void TakeOff();
    void ApplyRestingOrder();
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
    bool m_isSortingSuspended = false;

    Engine::Subscription m_leaning;
    Engine::Vector2 m_lastPlace;
    float m_speed = 0;  // sideways, positive to the right
    float m_lean = 0;   // degrees
};

}
