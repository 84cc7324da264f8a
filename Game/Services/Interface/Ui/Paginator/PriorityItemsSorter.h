#pragma once

#include <algorithm>
#include <vector>

namespace Game::Services::Ui {

// Things that lie on pages: the highest priority first, and equal ones as they were.
template <class Item>
std::vector<Item> SortByPriority(std::vector<Item> items) {
    std::ranges::stable_sort(items, std::greater(), &Item::priority);
    return items;
}

}
