#include "Engine/Interface/RecyclingList.h"

#include <algorithm>

namespace Engine {

RECORD_MEMBERS(RecyclingList, "RecyclingList", itemSize, spacing, view)

void RecyclingList::Show(size_t count, std::function<Object&(Object&)> make, std::function<void(Object&, size_t)> fill) {
    for (auto& item : m_items) {
        if (item.object) item.object->Destroy();
    }
    m_items.clear();
    m_make = std::move(make);
    m_fill = std::move(fill);
    m_moved = view->moved.Subscribe([this] { Update(); });
    Show(count);
}

void RecyclingList::Show(size_t count) {
    m_count = count;
    for (auto& item : m_items) item.shown = Nothing;
    auto& area = *Owner().Get<Area>();
    const float length = std::max(0.0f, static_cast<float>(count) * (itemSize + spacing) - spacing);
    (view->direction == Direction::Vertical ? area.size.y : area.size.x) = length;
    Update();
}

void RecyclingList::ScrollTo(size_t index) {
    view->SetPosition(static_cast<float>(index) * (itemSize + spacing) - (view->WindowLength() - itemSize) / 2);
}

void RecyclingList::Update() {
    // Before the first layout nothing is seen; the view tells when that has changed.
    if (view->WindowLength() <= 0) return;
    const float step = std::max(1.0f, itemSize + spacing);
    const auto first = static_cast<size_t>(std::max(0.0f, view->Position() / step));
    const size_t end = std::min(m_count, first + static_cast<size_t>(view->WindowLength() / step) + 2);

    std::erase_if(m_items, [](const Item& item) { return !item.object; });
    for (auto& item : m_items) {
        if (item.shown < first || item.shown >= end) item.shown = Nothing;
    }
    for (size_t index = first; index < end; ++index) {
        if (std::ranges::find(m_items, index, &Item::shown) != m_items.end()) continue;
        Item& item = FreeItem();
        item.shown = index;
        Object& object = *item.object;
        Put(*object.Get<Area>(), index);
        object.SetActive(true);
        m_fill(object, index);
    }
    for (const auto& item : m_items) {
        if (item.shown == Nothing) item.object->SetActive(false);
    }
}

RecyclingList::Item& RecyclingList::FreeItem() {
    const auto free = std::ranges::find(m_items, Nothing, &Item::shown);
    return free != m_items.end() ? *free : m_items.emplace_back(Item{.object = m_make(Owner())});
}

void RecyclingList::Put(Area& item, size_t index) const {
    const float at = static_cast<float>(index) * (itemSize + spacing);
    if (view->direction == Direction::Vertical) {
        item.anchor = {{0, 1}, {1, 1}};
        item.pivot = {0.5f, 1};
        item.offset = {0, -at};
        item.size = {0, itemSize};
    } else {
        item.anchor = {{0, 0}, {0, 1}};
        item.pivot = {0, 0.5f};
        item.offset = {at, 0};
        item.size = {itemSize, 0};
    }
}

}
