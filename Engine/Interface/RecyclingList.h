#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Engine/Interface/ScrollView.h"

namespace Engine {

// Only entries in the view or close to it have objects, which are reused while scrolling. This component belongs on the
// scroll view's content.
class RecyclingList : public Component {
public:
    static constexpr bool NeedsPlace = true;

    float itemSize = 100;
    float spacing = 0;
    // Entries up to this far before the start of the view, or after its end, already have objects.
    float aheadBefore = 0;
    float aheadAfter = 0;
    Reference<ScrollView> view;

    // `fill` is called again whenever an item is reused.
    void Show(size_t count, std::function<Object&(Object& parent)> make,
              std::function<void(Object& item, size_t index)> fill);
    // Changes the number of entries and fills all items again. `make` and `fill` stay the same.
    void Show(size_t count);

    // The content of a list whose entries have different kinds or sizes.
    class Items {
    public:
        virtual ~Items() = default;
        virtual size_t Count() const = 0;
        virtual float SizeOf(size_t index) const = 0;
        // Items are only reused for entries of the same kind.
        virtual size_t KindOf(size_t index) const = 0;
        virtual Object& Make(Object& parent, size_t kind) = 0;
        virtual void Fill(Object& item, size_t index) = 0;
        // Called when the item no longer shows its entry.
        virtual void Leave(Object& item) {}
    };
    // `items` must stay alive until `Clear` is called or this list is destroyed.
    void Show(Items& items);
    void Clear();

    // Call this after entries were added, removed or changed.
    void Reload();
    // Call this after sizes of entries have changed.
    void Rearrange();

    void ScrollTo(size_t index) { view->SetPosition(MiddleOf(index)); }
    // The scroll position at which this entry is in the middle of the view.
    float MiddleOf(size_t index) const;

    // Null if the entry is too far outside the view.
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
    Item& AcquireItem(size_t kind);
    float SizeOf(size_t index) const { return m_starts[index + 1] - m_starts[index] - spacing; }
    void Put(Area& item, size_t index) const;

    std::shared_ptr<EqualItems> m_equal;
    Items* m_content = nullptr;
    std::vector<float> m_starts{0};  // start position of each entry, and of one more after the last
    std::vector<Item> m_items;
    Subscription m_moved;
};

}
