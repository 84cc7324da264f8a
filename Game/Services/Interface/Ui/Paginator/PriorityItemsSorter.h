#pragma once

#include <algorithm>
#include <vector>

namespace Game::Services::Ui {

// Sorts by priority, highest first. Items of equal priority keep their order.
template <class Item>
std::vector<Item> SortByPriority(std::vector<Item> items) {
    std::ranges::stable_sort(items, std::greater(), &Item::priority);
    return items;
}

}
