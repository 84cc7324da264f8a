#pragma once

#include "Engine/Records/Record.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// What lies beside the levels of a language: the order in which they are played, and lists of all files.
namespace Game::Services::Levels {

// One level in the order of play, with what may be tuned without touching the level itself.
struct LevelMapElement {
    std::string id;    // also the name of the level's bundle
    std::string type;  // its difficulty, as a number
    int32_t accuracy = 0;
    int32_t penalty = 0;
    int32_t movesLimit = 0;  // above 0: instead of the level's own
    int32_t lockerPattern = 0;
    std::vector<int32_t> lockerSeeds;
    bool forceUpdate = false;
    std::vector<int32_t> paywallSeeds;
    RECORD(LevelMapElement);
};

struct LevelMapData {
    std::vector<LevelMapElement> levels;
    RECORD(LevelMapData);
};

struct FileData {
    std::string filename;
    std::string hash;  // changes with the content, and is never looked into
    RECORD(FileData);
};

struct FilesManifest {
    std::vector<FileData> files;
    RECORD(FilesManifest);

    // Null if there is no file of that name. Small and capital letters are the same.
    FileData* Find(std::string_view name);
    bool Remove(std::string_view name);
};

struct FilesManifestHash {
    std::string hash;
    RECORD(FilesManifestHash);
};

}
