#include "Game/Board/NewLook/CardStackAnimationOrchestrator.h"

#include <cmath>
#include <numbers>

#include "Engine/Application/Application.h"
#include "Game/Board/Moves/DropTarget.h"

namespace Game::Board::NewLook {

using Core::CardEvent;
using Core::ContainerHandle;
using Core::ContainerType;

namespace {

// A card that only passes by does not stir a stack, nor light up an empty place.
constexpr double SecondsToGiveWay = 0.06;
constexpr double HighlightHoldDuration = 0.2;

constexpr float SecondsToLand = 0.11f;
constexpr float RippleStep = 2 / 60.0f;  // from card to card
constexpr float RippleSeconds = 0.4f;
constexpr float RippleHeight = 0.13f;    // of the first card; each further one moves less
constexpr float RippleLoss = 0.8f;

// Up, a little less down, and at rest again.
float RippleAt(float part) { return std::sin(2 * std::numbers::pi_v<float> * part) * (1 - part); }

}

void CardStackAnimationOrchestrator::ProcessQueue() {
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        if (event == CardViewEvent::OnBeginDrag) m_touchedCard = payload.cardID;
    }
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event != CardEvent::OnCardPlaced) continue;
        HoverOver(std::nullopt);
        if (payload.isActionSuccessful) {
            Ripple(payload);
        } else if (Slot* slot = FindEmptySlot(payload.targetContainerID)) {
            slot->light->SetTrigger("Refused");
        }
    }
}

void CardStackAnimationOrchestrator::ProcessFrame() {
    const auto hovered = FindHovered();
    if (hovered != m_hovered) HoverOver(hovered);
    if (!m_hovered) return;
    const double seconds = m_context.application.frame.Time() - m_hoveredSince;
    if (Slot* slot = FindEmptySlot(*m_hovered)) {
        slot->light->SetFlag("Lit", seconds >= HighlightHoldDuration);
    } else if (seconds >= SecondsToGiveWay) {
        m_table.LetGiveWay(m_hovered);
    }
}

void CardStackAnimationOrchestrator::HoverOver(std::optional<ContainerHandle> containerID) {
    m_table.LetGiveWay(std::nullopt);
    if (Slot* slot = m_hovered ? FindSlot(*m_hovered) : nullptr) slot->light->SetFlag("Lit", false);
    m_hovered = containerID;
    m_hoveredSince = m_context.application.frame.Time();
}

Slot* CardStackAnimationOrchestrator::FindSlot(ContainerHandle containerID) const {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    const bool hasSlot = container.containerType == ContainerType::PlayStack || container.containerType == ContainerType::Home;
    return hasSlot ? &m_table.SlotOf(container) : nullptr;
}

Slot* CardStackAnimationOrchestrator::FindEmptySlot(ContainerHandle containerID) const {
    return m_world.containerEntities[containerID].IsEmpty() ? FindSlot(containerID) : nullptr;
}

std::optional<ContainerHandle> CardStackAnimationOrchestrator::FindHovered() const {
    if (m_viewWorld.cardsToMove.empty()) return std::nullopt;
    const auto target = FindDropTarget(m_context.application.colliders, m_world, m_table.CardOf(m_touchedCard));
    const bool isSource = target == m_world.cardEntities[m_touchedCard].containerID;
    return isSource ? std::nullopt : target;
}

void CardStackAnimationOrchestrator::Ripple(const Core::CardEventData& placement) {
    const Core::ContainerEntity& target = m_world.containerEntities[placement.targetContainerID];
    if (target.containerType != ContainerType::PlayStack) return;
    float delay = SecondsToLand;
    float height = RippleHeight;
    for (int i = m_world.cardEntities[placement.cardID].positionInContainer - 1; i >= 0; --i) {
        Engine::Object& body = m_table.CardOf(target.cardList[static_cast<size_t>(i)]).body->Owner();
        m_context.application.tweens
            .Run(body, 0.0f, 1.0f, RippleSeconds,
                 [&body, height](float part) { body.SetPosition(Engine::Vector2{0, height * RippleAt(part)}); })
            .Eased(Engine::Ease::OutSine)
            .Delayed(delay)
            .WhileActive();
        delay += RippleStep;
        height *= RippleLoss;
    }
}

}
