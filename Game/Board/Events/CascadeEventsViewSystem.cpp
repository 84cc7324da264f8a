#include "Game/Board/Events/CascadeEventsViewSystem.h"

#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Board {

using Core::CardHandle;
using Core::ContainerHandle;

void CascadeEventsViewSystem::ProcessQueue() {
    const auto active = m_event.GetActiveEventContext();
    if (active.activeEventType == CascadeEventType::CategoryChallenge && active.canClaimEventTokens) {
        for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
            const bool isCompleted = event == Core::CardEvent::OnCategoryCompleted && payload.isActionSuccessful;
            if (isCompleted) ShowCrownForCategory(payload.targetContainerID, active.activeEventTokenPerUnit);
        }
    }
    if (active.activeEventType == CascadeEventType::GoldRush) {
        for (const auto& [event, payload] : m_world.goldenCardSwapEventQueue) {
            if (event == Core::GoldenCardEvent::OnGoldenCardBonusActivated)
                ShowCrownForGoldenCard(payload.cardID, active.activeEventTokenPerUnit);
        }
    }
}

void CascadeEventsViewSystem::ShowCrownForCategory(ContainerHandle homeID, int tokens) {
    m_signals.onCategoryCompleted.Fire();
    ShowCrown(m_table.PositionOf(homeID, 0), tokens);
}

void CascadeEventsViewSystem::ShowCrownForGoldenCard(CardHandle cardID, int tokens) {
    m_signals.onGoldenCardBonusActivated.Fire();
    const Core::CardEntity& card = m_world.cardEntities[cardID];
    const auto key = card.containerType == Core::ContainerType::Home ? ToAnimKey(card.containerID) : ToAnimKey(cardID);
    m_animations.Chain(key)
        .AppendCallback([this, cardID, tokens] { ShowCrown(m_table.CardOf(cardID).Owner().WorldPosition(), tokens); })
        .After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
}

void CascadeEventsViewSystem::ShowCrown(Engine::Vector2 place, int tokens) {
    m_templates.Create("Board/Events/Crown", m_table.View().Owner(), {{"text", "+" + std::to_string(tokens)}})
        .SetWorldPosition(place);
}

}
