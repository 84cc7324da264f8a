#pragma once

#include <cstdint>
#include <optional>
#include <string>

// What is said of a saved game to a player who has to choose between two.
namespace Game::Services::CloudSave {

struct CloudMergeState {
    int32_t level = 0;
    int32_t coins = 0;
    std::string clientVersion;
    std::string saveId;
    std::string uploadId;
};

struct AccountSaveDetails {
    int32_t level = 0;
    int32_t coins = 0;
    std::optional<double> timeSinceSave;  // seconds
};

}
