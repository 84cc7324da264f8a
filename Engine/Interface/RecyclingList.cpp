/*
 * Shows a long list with objects only for the items in and near the window. Measure computes where
 * each item starts. Update, which also runs whenever the view moves, frees the objects of items
 * that left the range and reuses them for items that entered it. An entry whose `shown` is Nothing
 * is free and waits for an item of its kind. The content must be set through Show before anything
 * is measured or updated.
 */
#include "Engine/Interface/RecyclingList.h"

#include <algorithm>

namespace Engine {

RECORD_MEMBERS(RecyclingList, "RecyclingList", itemSize, spacing, aheadBefore, aheadAfter, view)

class RecyclingList::EqualItems : public Items {
public:
    size_t count = 0;
    float size = 0;
    std::function<Object&(Object&)> make;
    std::function<void(Object&, size_t)> fill;

    size_t Count() const override { return count; }
    float SizeOf(size_t) const override { return size; }
    // With a single kind, a free object can be reused for any index.
    size_t KindOf(size_t) const override { return 0; }
    Object& Make(Object& parent, size_t) override { return make(parent); }
    void Fill(Object& item, size_t index) override { fill(item, index); }
};

void RecyclingList::Show(size_t count, std::function<Object&(Object&)> make, std::function<void(Object&, size_t)> fill) {
    auto items = std::make_shared<EqualItems>();
    items->count = count;
    items->size = itemSize;
    items->make = std::move(make);
    items->fill = std::move(fill);
    Show(*items);
    // Stored only after Show, whose call to Clear resets `m_equal`.
    m_equal = std::move(items);
}

// Needs an earlier Show with functions, which creates `m_equal`.
void RecyclingList::Show(size_t count) {
    m_equal->count = count;
    Reload();
}

void RecyclingList::Show(Items& items) {
    Clear();
    m_content = &items;
    m_moved = view->moved.Subscribe([this] { Update(); });
    Reload();
}

void RecyclingList::Clear() {
    m_moved.End();
    for (auto& item : std::exchange(m_items, {})) {
        if (!item.object) continue;
        Free(item);
        item.object->Destroy();
    }
    // Must stay set until here, because Free calls Leave on it.
    m_content = nullptr;
    m_equal.reset();
}

// Frees every item first, so that Update fills the visible ones anew. Rearrange alone moves them
// but keeps their content.
void RecyclingList::Reload() {
    for (auto& item : m_items) Free(item);
    Rearrange();
}

void RecyclingList::Rearrange() {
    Measure();
    for (const auto& item : m_items) {
        if (item.object && item.shown != Nothing) Put(*item.object->Get<Area>(), item.shown);
    }
    Update();
}

// `m_starts` gets one entry more than there are items. Sizes of 100 and 50 with a spacing of 10
// give 0, 110 and 170, and a length of 160.
void RecyclingList::Measure() {
    m_starts.assign(1, 0);
    for (size_t i = 0; i < m_content->Count(); ++i) m_starts.push_back(m_starts.back() + m_content->SizeOf(i) + spacing);
    auto& area = *Owner().Get<Area>();
    const float length = std::max(0.0f, m_starts.back() - spacing);
    (view->direction == Direction::Vertical ? area.size.y : area.size.x) = length;
}

// An item of 100 that starts at 500 is in the middle of a window of 300 at position 500 - (300 -
// 100) / 2 = 400.
float RecyclingList::MiddleOf(size_t index) const { return m_starts[index] - (view->WindowLength() - SizeOf(index)) / 2; }

Object* RecyclingList::Find(size_t index) const {
    const auto item = std::ranges::find(m_items, index, &Item::shown);
    return item != m_items.end() ? item->object.Get() : nullptr;
}

void RecyclingList::Update() {
    // The view has no length before the first layout. It fires `moved` as soon as it has one.
    if (view->WindowLength() <= 0) return;
    // Finds the last item that starts at or before the position, or 0 if there is none. The final
    // entry of `m_starts` is left out, because no item starts there.
    const auto indexAt = [&](float position) {
        const auto next = std::ranges::upper_bound(m_starts.begin(), m_starts.end() - 1, position);
        return static_cast<size_t>(std::max<ptrdiff_t>(next - m_starts.begin(), 1) - 1);
    };
    const size_t first = indexAt(view->Position() - aheadBefore);
    // In an empty list this is 0, so nothing is shown.
    const size_t end = std::min(m_starts.size() - 1, indexAt(view->Position() + view->WindowLength() + aheadAfter) + 1);

    // Entries whose object is gone must be dropped first, because the loops below use the objects
    // unchecked.
    std::erase_if(m_items, [](const Item& item) { return !item.object; });
    for (auto& item : m_items) {
        if (item.shown < first || item.shown >= end) Free(item);
    }
    for (size_t index = first; index < end; ++index) {
        if (Find(index)) continue;
        Item& item = AcquireItem(m_content->KindOf(index));
        item.shown = index;
        Object& object = *item.object;
        Put(*object.Get<Area>(), index);
        object.SetActive(true);
        m_content->Fill(object, index);
    }
    // Hidden only now, so that an object reused in this update isn't switched off and on again.
    for (const auto& item : m_items) {
        if (item.shown == Nothing) item.object->SetActive(false);
    }
}

void RecyclingList::Free(Item& item) {
    if (std::exchange(item.shown, Nothing) != Nothing && item.object) m_content->Leave(*item.object);
}

RecyclingList::Item& RecyclingList::AcquireItem(size_t kind) {
    const auto free = std::ranges::find_if(m_items, [&](const Item& i) { return i.shown == Nothing && i.kind == kind; });
    return free != m_items.end() ? *free : m_items.emplace_back(Item{m_content->Make(Owner(), kind), kind});
}

void RecyclingList::Put(Area& item, size_t index) const {
    const float at = m_starts[index];
    if (view->direction == Direction::Vertical) {
        item.anchor = {{0, 1}, {1, 1}};
        item.pivot = {0.5f, 1};
        // Starts are counted from the top, while y grows upwards.
        item.offset = {0, -at};
        item.size = {0, SizeOf(index)};
    } else {
        item.anchor = {{0, 0}, {0, 1}};
        item.pivot = {0, 0.5f};
        item.offset = {at, 0};
        item.size = {SizeOf(index), 0};
    }
}

}
