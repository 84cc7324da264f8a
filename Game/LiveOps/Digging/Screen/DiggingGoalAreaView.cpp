#include "Game/LiveOps/Digging/Screen/DiggingGoalAreaView.h"

#include <algorithm>
#include <map>

namespace Game::LiveOps::Digging::inline Screen {

std::string FindPicture(const DiggingPlacedHiddenObject& object) {
    return "find-" + std::to_string(object.shapeWidth) + "x" + std::to_string(object.shapeHeight);
}

void DiggingGoalSilhouetteView::Bind(const DiggingPlacedHiddenObject& object) {
    constexpr float Place = 70, Highest = 136;
    const Engine::Vector2 size =
        Engine::Vector2(static_cast<float>(object.shapeWidth), static_cast<float>(object.shapeHeight)) * Place;
    Owner().Get<Engine::Area>()->size =
        size * std::min(1.0f, Highest / size.y) * (object.cellIndices.size() == 1 ? 1.4f : 1.0f);
    m_shadow->SetSprite(FindPicture(object));
    m_found->SetSprite(FindPicture(object));
    m_animator->Play(object.isFound ? "there" : "missing");
}

void DiggingGoalSilhouetteView::ApplySlot(const DiggingGoalSlot& slot) {
    auto& area = *Owner().Get<Engine::Area>();
    area.offset = slot.position;
    area.size = slot.size;
    // Only the pictures are rotated, not the tick that marks a found object.
    m_shadow->Owner().SetRotation({0, 0, slot.rotation});
    m_found->Owner().SetRotation({0, 0, slot.rotation});
}

void DiggingGoalAreaView::Build(const std::vector<DiggingPlacedHiddenObject>& objects,
                                const DiggingGoalLayoutEntry& layout) {
    Clear();
    std::map<Services::Saves::DiggingShapeType, size_t> taken;
    for (const auto& object : objects) {
        const auto* slot = layout.SlotOf(object.shapeType, taken[object.shapeType]++);
        auto& silhouette = Add<DiggingGoalSilhouetteView>(slot ? *m_slots : *m_row, "LiveOps/Digging/Goal");
        silhouette.Bind(object);
        if (slot) silhouette.ApplySlot(*slot);
        m_silhouettes.push_back(&silhouette);
    }
}

void DiggingGoalAreaView::Clear() {
    for (auto* silhouette : m_silhouettes) silhouette->Owner().Destroy();
    m_silhouettes.clear();
}

void DiggingGoalAreaView::MarkObjectFound(size_t object) {
    if (object < m_silhouettes.size()) m_silhouettes[object]->MarkFound();
}

Object* DiggingGoalAreaView::Silhouette(size_t object) const {
    return object < m_silhouettes.size() ? &m_silhouettes[object]->Owner() : nullptr;
}

}
