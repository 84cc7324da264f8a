#pragma once

#include "Engine/Records/Record.h"

// What is said of a saved game to a player who has to choose between two.
namespace Game::Services::CloudSave {

// It lies beside the progress with the backend, and tells one save from another.
struct CloudMergeState {
    int32_t level = 0;  // counted from 0
    int32_t coins = 0;
    std::string clientVersion;
    std::string saveId;    // of the device that wrote it
    std::string uploadId;  // of the upload that brought it
    RECORD(CloudMergeState);
};

struct AccountSaveDetails {
    int32_t level = 0;
    int32_t coins = 0;
    std::optional<double> timeSinceSave;  // seconds
};

}
