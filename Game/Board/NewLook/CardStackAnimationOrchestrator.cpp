#include "Game/Board/NewLook/CardStackAnimationOrchestrator.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <ranges>

#include "Engine/Application/Application.h"
#include "Game/Board/Moves/DropTarget.h"

namespace Game::Board::NewLook {

using Core::CardEvent;
using Core::CardHandle;
using Core::ContainerHandle;
using Core::ContainerType;
using Engine::Vector2;

namespace {

// Seconds for which a card must hover over a slot before the slot lights up.
constexpr double HighlightHoldDuration = 0.2;

constexpr float SecondsToLand = 0.11f;
constexpr float RippleStep = 2 / 60.0f;  // seconds from one card to the next
constexpr float RippleSeconds = 0.4f;
constexpr float RippleHeight = 0.13f;
constexpr float RippleLoss = 0.8f;

// Offset of a card during the ripple: up, then down by a smaller distance, and back to 0. `part` goes from 0 to 1.
float RippleAt(float part) { return std::sin(2 * std::numbers::pi_v<float> * part) * (1 - part); }

}

void CardStackAnimationOrchestrator::ProcessQueue() {
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        if (event == CardViewEvent::OnAnimationEnded && payload.cardID == m_placedCard) {
            m_placedCard.reset();
            m_context.application.templates.Create("Board/NewLook/Placed", *m_table.CardOf(payload.cardID).picture);
        }
    }
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event != CardEvent::OnCardPlaced) continue;
        if (payload.isActionSuccessful) {
            ShowPlacement(payload);
        } else if (Slot* slot = FindLitSlot(payload.targetContainerID)) {
            slot->light->SetTrigger("Refused");
        }
    }
}

void CardStackAnimationOrchestrator::ProcessFrame() {
    const auto hovered = FindHovered();
    if (hovered != m_hovered) HoverOver(hovered);
    if (!m_hovered) return;
    const double seconds = m_context.application.frame.Time() - m_hoveredSince;
    if (Slot* slot = FindLitSlot(*m_hovered)) slot->light->SetFlag("Lit", seconds >= HighlightHoldDuration);
}

void CardStackAnimationOrchestrator::HoverOver(std::optional<ContainerHandle> containerID) {
    if (Slot* slot = m_hovered ? FindSlot(*m_hovered) : nullptr) slot->light->SetFlag("Lit", false);
    m_hovered = containerID;
    m_hoveredSince = m_context.application.frame.Time();
}

Slot* CardStackAnimationOrchestrator::FindSlot(ContainerHandle containerID) const {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    const bool hasSlot =
        container.containerType == ContainerType::PlayStack || container.containerType == ContainerType::Home;
    return hasSlot ? &m_table.SlotOf(container) : nullptr;
}

Slot* CardStackAnimationOrchestrator::FindLitSlot(ContainerHandle containerID) const {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    const bool isStack = container.containerType == ContainerType::PlayStack && !container.IsEmpty();
    return isStack ? nullptr : FindSlot(containerID);
}

std::optional<ContainerHandle> CardStackAnimationOrchestrator::FindHovered() const {
    if (m_viewWorld.cardsToMove.empty()) return std::nullopt;
    const auto target = FindDropTarget(m_context.application.colliders, m_world, m_table.CardOf(m_viewWorld.touchedCard));
    const bool isSource = target == m_world.cardEntities[m_viewWorld.touchedCard].containerID;
    return isSource ? std::nullopt : target;
}

void CardStackAnimationOrchestrator::ShowPlacement(const Core::CardEventData& placement) {
    const Core::ContainerEntity& target = m_world.containerEntities[placement.targetContainerID];
    const auto placed = std::ranges::find(target.cardList, placement.cardID);
    // A magnet or hammer disappears when it is placed.
    if (target.containerType != ContainerType::PlayStack || placed == target.cardList.end()) return;
    if (placement.cardID == target.cardList.back()) m_placedCard = placement.cardID;
    Ripple({target.cardList.begin(), placed});
}

void CardStackAnimationOrchestrator::Ripple(std::span<const CardHandle> cards) {
    float delay = SecondsToLand;
    float height = RippleHeight;
    for (const CardHandle cardID : cards | std::views::reverse) {
        Engine::Object& body = m_table.CardOf(cardID).body->Owner();
        const auto move = [&body, height](float part) { body.SetPosition(Vector2{0, height * RippleAt(part)}); };
        m_context.application.tweens.Run(body, 0.0f, 1.0f, RippleSeconds, move)
            .Eased(Engine::Ease::OutSine)
            .Delayed(delay)
            .WhileActive();
        delay += RippleStep;
        height *= RippleLoss;
    }
}

}
