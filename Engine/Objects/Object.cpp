/*
 * Keeps the tree of objects, in which parents own their children, pass activity down to them and
 * supply the matrix that theirs builds on. A change of place only marks the object and those below
 * it, and `WorldMatrix` calculates the result when it is next asked for. Destroying has two
 * stages: callbacks run and handles are invalidated at once, while the memory waits in the world's
 * `m_destroyed` until the PostLateUpdate phase.
 */
#include "Engine/Objects/Object.h"

#include <algorithm>
#include <cassert>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Engine/Objects/WorldSpace.h"

namespace Engine {

World::World(Engine::Frame& frame)
    : m_frame(frame), m_endOfFrame(frame.OnPhase(FramePhase::PostLateUpdate, [this] { FreeDestroyedObjects(); })),
      m_root(std::make_unique<Object>(*this, "World")) {
    // The root has no parent, so `UpdateActivity` would find it inactive. It is switched on by
    // hand, and all activity below depends on it.
    m_root->m_isActive = true;
    m_root->m_lifetime.SetActive(true);
}

World::~World() {
    // Callbacks run while the tree still exists. The list is emptied last, because destructors
    // that run in `reset` can add to it.
    m_root->NotifyDestroyed();
    m_root.reset();
    FreeDestroyedObjects();
}

void World::FreeDestroyedObjects() {
    // Destructors of components may destroy further objects.
    while (!m_destroyed.empty()) {
        // The list is moved out first, so that a destructor that destroys another object appends
        // to `m_destroyed` and not to the vector being freed. The loop then takes another round.
        auto destroyed = std::move(m_destroyed);
        m_destroyed.clear();
    }
}

Object::Object(Engine::World& world, std::string name) : m_world(world), m_name(std::move(name)) {
    m_lifetime.SetActive(false);
}

Object::~Object() = default;

Object& Object::AddChild(std::string name) { return AddChild(std::make_unique<Object>(m_world, std::move(name))); }

Object& Object::AddChild(std::unique_ptr<Object> child) {
    Object& added = *child;
    added.m_parent = this;
    m_children.push_back(std::move(child));
    added.MovedInTree();
    NotifyChildrenChanged();
    return added;
}

// Returns null for an object without a parent. `m_isActive` is left as it was, so a move between
// two active parents causes no `OnDisable` and `OnEnable`.
std::unique_ptr<Object> Object::Detach() {
    if (!m_parent) return nullptr;
    auto& siblings = m_parent->m_children;
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<Object>::get);
    auto self = std::move(*place);
    siblings.erase(place);
    std::exchange(m_parent, nullptr)->NotifyChildrenChanged();
    return self;
}

void Object::SetParent(Object& parent, Keep keep) {
    if (m_parent == &parent) return;
    assert(&parent != this && !parent.IsBelow(*this) && "an object cannot hang below itself");
    // A copy, because the cached matrix behind the returned reference is recalculated after the
    // move.
    const Matrix3x2 before = WorldMatrix();
    auto self = Detach();
    parent.AddChild(std::move(self));
    if (keep == Keep::LocalPlace) return;

    const Matrix3x2 local = parent.WorldMatrix().Inverse() * before;
    // Splits the matrix into rotation and scale. With a = 0, b = 2 and a determinant of 6, the
    // width is 2, the rotation 90 degrees and the height 6 / 2 = 3. A mirrored matrix gives a
    // negative height.
    const float width = std::hypot(local.a, local.b);
    SetPosition(local.Position());
    SetRotation({0, 0, std::atan2(local.b, local.a) * 57.29577951f});
    SetScale({width, width > 0 ? local.Determinant() / width : 0, m_scale.z});
}

size_t Object::SiblingIndex() const {
    if (!m_parent) return 0;
    const auto& siblings = m_parent->m_children;
    return static_cast<size_t>(std::ranges::find(siblings, this, &std::unique_ptr<Object>::get) - siblings.begin());
}

void Object::SetSiblingIndex(size_t index) {
    if (!m_parent) return;
    auto& siblings = m_parent->m_children;
    const size_t from = SiblingIndex();
    const size_t to = std::min(index, siblings.size() - 1);
    if (from == to) return;
    const auto at = [&](size_t i) { return siblings.begin() + static_cast<std::ptrdiff_t>(i); };
    // Moving B from 1 to 3 in A B C D gives A C D B. The other branch, moving D from 3 to 1, gives
    // A D B C. The others keep their order.
    if (from < to) {
        std::rotate(at(from), at(from + 1), at(to + 1));
    } else {
        std::rotate(at(to), at(from), at(from + 1));
    }
    m_parent->NotifyChildrenChanged();
}

bool Object::IsBelow(const Object& ancestor) const {
    for (auto* object = m_parent; object; object = object->m_parent) {
        if (object == &ancestor) return true;
    }
    return false;
}

Object* Object::Find(std::string_view path) {
    if (path.empty()) return this;
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    const std::string_view rest = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    if (first == "..") return m_parent ? m_parent->Find(rest) : nullptr;
    // The rest is tried from here first. Then each child gets the whole path, still with its "**",
    // so the search goes depth first.
    if (first == "**") {
        if (auto* found = Find(rest)) return found;
        for (const auto& child : m_children) {
            if (auto* found = child->Find(path)) return found;
        }
        return nullptr;
    }
    for (const auto& child : m_children) {
        if (child->m_name != first) continue;
        // If the rest is not found, the next child of the same name is tried, so "Panel/Ok" also
        // finds an Ok in a second Panel.
        if (auto* found = child->Find(rest)) return found;
    }
    return nullptr;
}

void Object::Destroy() {
    if (!IsAlive()) return;
    // Comes before `Detach`, so that callbacks still see the parent. An object without a parent,
    // such as the root, is notified but not queued.
    NotifyDestroyed();
    if (auto self = Detach()) m_world.m_destroyed.push_back(std::move(self));
}

void Object::NotifyDestroyed() {
    m_isActive = false;
    m_lifetime.End();
    // Callbacks may still add components and children, and remove the child that is being notified.
    for (size_t i = 0; i < m_components.size(); ++i) m_components[i]->UpdateActivity();
    for (size_t i = 0; i < m_children.size();) {
        Object* child = m_children[i].get();
        child->NotifyDestroyed();
        // If the child was removed, the next one has moved into its slot, so `i` must stay.
        if (i < m_children.size() && m_children[i].get() == child) ++i;
    }
    for (size_t i = 0; i < m_components.size(); ++i) {
        Component& component = *m_components[i];
        if (!component.IsAlive()) continue;
        if (component.m_isAwake) component.OnDestroy();
        component.InvalidateHandles();
    }
    InvalidateHandles();
}

void Object::SetActive(bool isActive) {
    if (m_isActiveSelf == isActive) return;
    m_isActiveSelf = isActive;
    UpdateActivity();
}

void Object::UpdateActivity() {
    const bool isActive = IsAlive() && m_isActiveSelf && m_parent && m_parent->m_isActive;
    if (m_isActive == isActive) return;
    m_isActive = isActive;
    m_lifetime.SetActive(isActive);
    // Loop by index, because callbacks of components may add components and children. A callback may also switch this
    // object on or off again. The nested call of `UpdateActivity` has then already updated the children, so the outer
    // call skips them.
    for (size_t i = 0; i < m_components.size(); ++i) m_components[i]->UpdateActivity();
    for (size_t i = 0; i < m_children.size() && m_isActive == isActive; ++i) m_children[i]->UpdateActivity();
}

void Object::MovedInTree() {
    m_hasMoved = false;  // otherwise SetPosition would not mark the children as moved
    SetPosition(m_position);
    UpdateActivity();
    NotifyParentChanged();
}

void Object::NotifyParentChanged() {
    for (size_t i = 0; i < m_components.size(); ++i) m_components[i]->OnParentChanged();
    for (size_t i = 0; i < m_children.size(); ++i) m_children[i]->NotifyParentChanged();
}

void Object::NotifyChildrenChanged() {
    for (size_t i = 0; i < m_components.size(); ++i) m_components[i]->OnChildrenChanged();
}

void Object::Add(std::unique_ptr<Component> component) {
    component->m_object = this;
    m_components.push_back(std::move(component));
    m_components.back()->UpdateActivity();
}

namespace {

bool IsTilted(const Object& object) { return object.Rotation().x != 0 || object.Rotation().y != 0; }

bool HangsTilted(const Object& object) {
    const Object* parent = object.Parent();
    return parent && (IsTilted(*parent) || HangsTilted(*parent));
}

// Stops at an object that is marked already, because everything below it is marked too:
// `WorldMatrix` clears the mark of a parent before that of its child.
void MarkMoved(const Object& object, auto&& mark) {
    if (!mark(object)) return;
    for (const auto& child : object.Children()) MarkMoved(*child, mark);
}

}

void Object::SetPosition(Vector3 position) {
    m_position = position;
    MarkMoved(*this, [](const Object& object) { return !std::exchange(object.m_hasMoved, true); });
}

void Object::SetRotation(Vector3 degrees) {
    m_rotation = degrees;
    SetPosition(m_position);
}

void Object::SetScale(Vector3 scale) {
    m_scale = scale;
    SetPosition(m_position);
}

const Matrix3x2& Object::WorldMatrix() const {
    if (m_hasMoved) {
        const auto local = Matrix3x2::Place(m_position.Flat(), m_rotation, m_scale.Flat());
        m_worldMatrix = m_parent ? m_parent->WorldMatrix() * local : local;
        // A tilted parent can be seen edge-on, and its flat matrix then has no width. If a child is rotated back towards
        // the viewer, its matrix must be calculated in 3D.
        if (IsTilted(*this) && HangsTilted(*this)) m_worldMatrix = WorldSpaceOf(*this).Flat();
        m_hasMoved = false;
    }
    return m_worldMatrix;
}

void Object::SetWorldPosition(Vector2 position) {
    SetPosition(m_parent ? m_parent->WorldMatrix().Inverse() * position : position);
}

Engine::World& Component::World() const { return m_object->World(); }
Component::operator Lifetime&() const { return *m_object; }

void Component::SetEnabled(bool isEnabled) {
    m_isEnabled = isEnabled;
    if (m_object) UpdateActivity();
}

void Component::UpdateActivity() {
    // `OnAwake` runs once, when the object is first active, even if the component is disabled. The
    // flag is set before the call, so that a nested `UpdateActivity` does not repeat it.
    if (m_object->IsActive() && !m_isAwake) {
        m_isAwake = true;
        OnAwake();
    }
    // Read after `OnAwake`, which may have switched the component or its object off. `OnEnable` is
    // then left out.
    const bool isActive = IsAlive() && m_isEnabled && m_object->IsActive();
    if (m_isActive == isActive) return;
    m_isActive = isActive;
    if (isActive) {
        OnEnable();
    } else {
        OnDisable();
    }
}

}
