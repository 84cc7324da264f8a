#include "Game/Board/Moves/DropTarget.h"

#include "Game/Board/Table/Slot.h"

namespace Game::Board {

static std::optional<Core::ContainerHandle> ContainerOf(const Engine::Object& object, const Core::LogicWorld& world) {
    if (const auto* slot = object.Get<Slot>()) return slot->containerID;
    const auto* card = object.Get<Card>();
    if (!card || card->IsInHand()) return std::nullopt;
    return world.cardEntities[card->cardID].containerID;
}

std::optional<Core::ContainerHandle> FindDropTarget(const Engine::Colliders& colliders, const Core::LogicWorld& world,
                                                    const Card& card) {
    const Engine::Vector2 place = card.Owner().WorldPosition();
    std::optional<Core::ContainerHandle> nearest;
    float nearestDistance = 0;
    for (const auto* box : colliders.Overlapping(*card.Owner().Get<Engine::BoxCollider>(), ~0u)) {
        const auto containerID = ContainerOf(box->Owner(), world);
        const float distance = Engine::Math::Distance(box->ClosestPoint(place), place);
        if (containerID && (!nearest || distance < nearestDistance)) {
            nearest = containerID;
            nearestDistance = distance;
        }
    }
    return nearest;
}

}
