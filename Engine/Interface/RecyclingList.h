#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Engine/Interface/ScrollView.h"

namespace Engine {

// Shows any number of items in a scroll view with only as many objects as are seen at once. It stands on the scroll view's
// content.
class RecyclingList : public Component {
public:
    static constexpr bool NeedsPlace = true;

    float itemSize = 100;
    float spacing = 0;
    // So far from being seen, items are there already: before the view, and after it.
    float aheadBefore = 0;
    float aheadAfter = 0;
    Reference<ScrollView> view;

    // Equal items. `make` gives a new one below `parent`; `fill` has an item show the entry of an index, again and again.
    void Show(size_t count, std::function<Object&(Object& parent)> make,
              std::function<void(Object& item, size_t index)> fill);
    // The same items for other entries: more, fewer, or changed ones.
    void Show(size_t count);

    // What a list shows whose items are of several kinds and sizes.
    class Items {
    public:
        virtual ~Items() = default;
        virtual size_t Count() const = 0;
        virtual float SizeOf(size_t index) const = 0;
        // Items of one kind take each other's places.
        virtual size_t KindOf(size_t index) const = 0;
        virtual Object& Make(Object& parent, size_t kind) = 0;
        virtual void Fill(Object& item, size_t index) = 0;
        // It is out of sight, and may be filled anew.
        virtual void Leave(Object& item) {}
    };
    // `items` outlives this, or until `Clear`.
    void Show(Items& items);
    void Clear();

    // Fills every item anew.
    void Reload();
    // Some items have another size. All show what they showed.
    void Rearrange();

    // Has this entry in the middle, as far as the ends allow it.
    void ScrollTo(size_t index) { view->SetPosition(MiddleOf(index)); }
    // Where the view stands then.
    float MiddleOf(size_t index) const;

    // What shows this entry now. Null if it is too far from being seen.
    Object* Find(size_t index) const;

    RECORD(RecyclingList);

private:
    static constexpr size_t Nothing = SIZE_MAX;
    struct Item {
        Handle<Object> object;
        size_t kind = 0;
        size_t shown = Nothing;
    };
    class EqualItems;

    void Measure();
    void Update();
    void Free(Item& item);
    Item& FreeItem(size_t kind);
    float SizeOf(size_t index) const { return m_starts[index + 1] - m_starts[index] - spacing; }
    void Put(Area& item, size_t index) const;

    std::shared_ptr<EqualItems> m_equal;
    Items* m_content = nullptr;
    std::vector<float> m_starts{0};  // of each item, and where one more would begin
    std::vector<Item> m_items;
    Subscription m_moved;
};

}
