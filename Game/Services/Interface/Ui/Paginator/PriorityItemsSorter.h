#pragma once

#include <algorithm>
#include <vector>

namespace Game::Services::Ui {

template <class Item>
std::vector<Item> SortByPriority(std::vector<Item> items) {
    std::ranges::stable_sort(items, std::greater(), &Item::priority);
    return items;
}

}
