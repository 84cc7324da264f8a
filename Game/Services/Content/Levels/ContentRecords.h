#pragma once

#include "Engine/Records/Record.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Game::Services::Levels {

// An entry in the list of levels, with settings that can be changed without changing the level's own file.
struct LevelMapElement {
    std::string id;          // also the name of the level's bundle
    std::string type;        // its difficulty, as a number
    int32_t accuracy = 0;    // above 0: the solver's moves for a deal may differ from the limit by half this percentage
    int32_t penalty = 0;     // percentage added to the moves limit, see LevelGameplayConfig
    int32_t movesLimit = 0;  // above 0: replaces the level's own limit
    int32_t lockerPattern = 0;
    std::vector<int32_t> lockerSeeds;
    bool forceUpdate = false;  // asks the server for a newer bundle even if one is stored
    std::vector<int32_t> paywallSeeds;
    RECORD(LevelMapElement);
};

struct LevelMapData {
    std::vector<LevelMapElement> levels;  // in the order of play
    RECORD(LevelMapData);
};

struct FileData {
    std::string filename;
    std::string hash;
    RECORD(FileData);
};

struct FilesManifest {
    std::vector<FileData> files;
    RECORD(FilesManifest);

    // Names are case-insensitive.
    FileData* Find(std::string_view name);
    bool Remove(std::string_view name);
};

struct FilesManifestHash {
    std::string hash;
    RECORD(FilesManifestHash);
};

}
