#include "Game/Board/Cards/CardMotion.h"

#include <algorithm>
#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Game::Board {

using Engine::Ease;
using Engine::Tween;
using Engine::Vector2;
using Engine::Vector3;

namespace {

constexpr float ScaleInHand = 1.06f;
constexpr float SecondsToLift = 0.12f;
constexpr float SecondsToSettle = 0.1f;

// Leaning angle in degrees for each board unit per second of sideways speed.
constexpr float LeanPerSpeed = 0.4f;
constexpr float MostLean = 7;
// How fast a card's angle follows its speed.
constexpr float Stiffness = 16;

constexpr int32_t InHandOrder = 1 << 30;
// Each frame has its own range of drawing orders, so a card that takes off later is drawn above earlier cards.
constexpr int32_t OrdersInFrame = 64;

}

CardMotion::CardMotion(Engine::Tweens& tweens, Engine::Frame& frame, Parts parts)
    : m_tweens(tweens), m_frame(frame), m_parts(parts) {}

void CardMotion::SetRestingOrder(uint16_t order) {
    m_restingOrder = order;
    if (!m_isInAir) ApplyRestingOrder();
}

void CardMotion::SuspendSorting(bool isSuspended) {
    m_isSortingSuspended = isSuspended;
    if (!m_isInAir) ApplyRestingOrder();
}

void CardMotion::ApplyRestingOrder() {
    if (m_isSortingSuspended) return;
    m_parts.sorting.SetLayer("Default");
    m_parts.sorting.order = m_restingOrder;
}

Tween CardMotion::TravelFrom(Vector2 start, const CardTravel& travel) {
    m_travel.Kill();
    m_isTravelling = true;
    m_isSliding = travel.height <= 0;
    m_parts.picture.SetActive(!travel.isHiddenBefore);
    m_parts.picture.SetWorldPosition(start);

    Vector3 from = m_parts.picture.Position();
    float delay = travel.delay;
    Engine::Sequence way = m_tweens.NewSequence(m_parts.card);
    if (travel.gathering) {
        const Vector3 meeting(*travel.gathering, 0);
        way.Append(Move(from, meeting, travel.gatheringSeconds, Ease::OutSine)).Wait(std::exchange(delay, 0.0f));
        if (travel.leavesAbove) way.Call([this] { TakeOff(); });
        from = meeting;
    }
    way.Append(Move(from, {}, travel.seconds, travel.ease));
    m_travel = way.Delayed(delay)
                   .WhileActive()
                   .OnStart([this, travel] {
                       m_parts.picture.SetActive(true);
                       const bool waitsInAir = m_isInAir && travel.gathering;
                       if (!m_isSliding && !waitsInAir) TakeOff();
                       m_rise.Play();
                   })
                   .OnComplete([this] { Land(); });
    if (m_isInHand) return m_travel;
    const float seconds = m_travel.Length();
    m_rise.Kill();
    m_rise = m_tweens.NewSequence(m_parts.card)
                 .Append(HeightTo(std::max(travel.height, m_height), 0.3f * seconds, Ease::OutSine))
                 .Append(HeightTo(0, 0.7f * seconds + SecondsToSettle, Ease::OutBack));
    m_rise.Pause();
    return m_travel;
}

Tween CardMotion::Move(Vector3 from, Vector3 to, float seconds, Ease ease) {
    const auto follow = [this, from, to](float part) { m_parts.picture.SetPosition(from + (to - from) * part); };
    return m_tweens.Run(m_parts.card, 0.0f, 1.0f, seconds, follow).Eased(ease);
}

void CardMotion::Reset() {
    m_travel.Kill();
    m_rise.Kill();
    m_leaning.End();
    m_speed = m_lean = 0;
    m_parts.picture.SetActive(true);
    m_parts.picture.SetPosition(Vector3());
    m_parts.picture.SetRotation(Vector3());
    SetHeight(0);
    Land();
}

void CardMotion::Lift() {
    m_isInHand = true;
    TakeOff();
    m_rise.Kill();
    m_rise = HeightTo(1, SecondsToLift, Ease::OutBack);
}

// Cards that were in the hand together keep their order among each other until they begin to travel.
void CardMotion::Release() {
    if (std::exchange(m_isInHand, false))
        m_parts.sorting.order = OrderInAir(std::min<int>(m_restingOrder, OrdersInFrame - 2));
}

int32_t CardMotion::OrderInAir(int place) const { return static_cast<int32_t>(m_frame.Count()) * OrdersInFrame + place; }

void CardMotion::TakeOff() {
    m_isInAir = true;
    m_parts.sorting.SetLayer("GroupCard");
    m_parts.sorting.order = m_isInHand ? InHandOrder + m_restingOrder : OrderInAir(OrdersInFrame - 1);
    m_lastPlace = m_parts.picture.WorldPosition();
    m_leaning = m_frame.OnPhase(Engine::FramePhase::LateUpdate, [this] { Lean(); });
}

void CardMotion::Land() {
    m_isTravelling = false;
    if (m_isInHand) return;
    m_isInAir = false;
    ApplyRestingOrder();
}

void CardMotion::SetHeight(float height) {
    m_height = height;
    m_parts.picture.SetScale(1 + (ScaleInHand - 1) * height);
    const float lifted = std::clamp(height, 0.0f, 1.0f);
    m_parts.shadow.color.a = 1 - lifted;
    m_parts.liftedShadow.color.a = lifted;
}

Tween CardMotion::HeightTo(float height, float seconds, Engine::Movement::Easing easing) {
    const Engine::Property<float> ownHeight(
        m_parts.card, [this] { return m_height; }, [this](float value) { SetHeight(value); });
    return m_tweens.To(ownHeight, height, seconds).Eased(std::move(easing));
}

void CardMotion::Lean() {
    const float seconds = static_cast<float>(m_frame.Delta());
    if (seconds <= 0) return;
    const Vector2 place = m_parts.picture.WorldPosition();
    const float speed = (place.x - m_lastPlace.x) / seconds;
    m_lastPlace = place;
    const float follow = 1 - std::exp(-Stiffness * seconds);
    m_speed = Engine::Math::Lerp(m_speed, speed, follow);
    m_lean = Engine::Math::Lerp(m_lean, std::clamp(-LeanPerSpeed * m_speed, -MostLean, MostLean), follow);
    if (!m_isInAir && std::abs(m_lean) < 0.05f) {
        m_lean = m_speed = 0;
        m_leaning.End();
    }
    m_parts.picture.SetRotation({0, 0, m_lean});
}

}
