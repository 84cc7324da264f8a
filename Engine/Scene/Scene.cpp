#include "Engine/Scene/Scene.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Drawing/Painter.h"
#include "Engine/Objects/Object.h"
#include "Engine/Scene/Camera.h"

namespace Engine {

RECORD_MEMBERS(Sorted, "Sorted", layer, order)
RECORD_MEMBERS_OF(SortingGroup, Sorted, "SortingGroup", sortAtRoot)

int Scene::Layer(std::string_view name) const {
    const auto found = std::ranges::find(m_layers, name);
    if (found == m_layers.end()) throw std::logic_error("there is no sorting layer '" + std::string(name) + "'");
    return static_cast<int>(found - m_layers.begin());
}

void Scene::Draw(Drawing::Painter& painter, const Camera& camera) {
    painter.SetView(camera.View());
    Sort();
    Draw(painter, m_outermost);
}

void Scene::Draw(Drawing::Painter& painter, const std::vector<Sorted*>& members) {
    for (auto* member : members) {
        if (auto* group = dynamic_cast<SortingGroup*>(member)) {
            Draw(painter, group->m_members);
        } else {
            static_cast<SceneRenderer*>(member)->Draw(painter);
        }
    }
}

void Scene::Sort() {
    if (m_hasTreeChanged) {
        m_hasTreeChanged = false;
        m_outermost.clear();
        for (const auto& [object, group] : m_groups) group->m_members.clear();
        for (auto* sorted : m_all) {
            SortingGroup* around = nullptr;
            const auto own = m_groups.find(&sorted->Owner());
            const bool isGroup = own != m_groups.end() && own->second == sorted;
            if (!isGroup || !own->second->sortAtRoot) {
                for (auto* object = isGroup ? sorted->Owner().Parent() : &sorted->Owner(); object && !around;
                     object = object->Parent()) {
                    if (const auto found = m_groups.find(object); found != m_groups.end()) around = found->second;
                }
            }
            (around ? around->m_members : m_outermost).push_back(sorted);
        }
    }
    Sort(m_outermost);
    for (const auto& [object, group] : m_groups) Sort(group->m_members);
}

void Scene::Sort(std::vector<Sorted*>& members) {
    const auto isBehind = [](const Sorted* a, const Sorted* b) {
        if (a->m_layer != b->m_layer) return a->m_layer < b->m_layer;
        if (a->order != b->order) return a->order < b->order;
        const float depthA = a->Owner().Position().z;
        const float depthB = b->Owner().Position().z;
        if (depthA != depthB) return depthA > depthB;
        return a->m_age < b->m_age;
    };
    if (!std::ranges::is_sorted(members, isBehind)) std::ranges::sort(members, isBehind);
}

void Sorted::SetLayer(std::string_view name) {
    m_layer = m_scene.Layer(name);
    layer = name;
}

void Sorted::OnEnable() {
    SetLayer(std::string(layer));
    m_scene.m_all.push_back(this);
    m_scene.m_hasTreeChanged = true;
}

void Sorted::OnDisable() {
    std::erase(m_scene.m_all, this);
    m_scene.m_hasTreeChanged = true;
}

void SortingGroup::OnEnable() {
    Sorted::OnEnable();
    Scene().m_groups[&Owner()] = this;
}

void SortingGroup::OnDisable() {
    Sorted::OnDisable();
    Scene().m_groups.erase(&Owner());
}

}
