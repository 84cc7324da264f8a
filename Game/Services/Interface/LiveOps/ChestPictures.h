#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace Game::Services::LiveOps {

// The sprite of a chest with an id from the configuration, such as "chest1". Append "-open" for the open chest and
// "-large" for the large version, in this order.
inline std::string ChestPicture(std::string_view chestId) {
    static constexpr std::pair<std::string_view, const char*> Chests[] = {{"chest1", "chest-wood"},
                                                                          {"chest2", "chest-emerald"},
                                                                          {"chest3", "chest-silver"},
                                                                          {"chest4", "chest-golden"},
                                                                          {"chest5", "chest-amethyst"}};
    const auto* chest = std::ranges::find(Chests, chestId, [](const auto& row) { return row.first; });
    return chest == std::end(Chests) ? Chests[0].second : chest->second;
}

}
