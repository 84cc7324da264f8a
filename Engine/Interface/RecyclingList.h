#pragma once

#include <functional>
#include <vector>

#include "Engine/Interface/ScrollView.h"

namespace Engine {

// Shows any number of equal items in a scroll view with only as many objects as are seen at once. It stands on the
// scroll view's content.
class RecyclingList : public Component {
public:
    static constexpr bool NeedsPlace = true;

    float itemSize = 100;
    float spacing = 0;
    Reference<ScrollView> view;

    // `make` gives a new item below `parent`; `fill` has an item show the entry of an index, again and again.
    void Show(size_t count, std::function<Object&(Object& parent)> make,
              std::function<void(Object& item, size_t index)> fill);
    // The same items for other entries: more, fewer, or changed ones.
    void Show(size_t count);

    // Has this entry in the middle, as far as the ends allow it.
    void ScrollTo(size_t index);

    RECORD(RecyclingList);

private:
    static constexpr size_t Nothing = SIZE_MAX;
    struct Item {
        Handle<Object> object;
        size_t shown = Nothing;
    };

    void Update();
    Item& FreeItem();
    void Put(Area& item, size_t index) const;

    size_t m_count = 0;
    std::function<Object&(Object&)> m_make;
    std::function<void(Object&, size_t)> m_fill;
    std::vector<Item> m_items;
    Subscription m_moved;
};

}
