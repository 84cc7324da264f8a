#include "Game/Services/Content/Levels/ContentRecords.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Levels {

RECORD_MEMBERS(LevelMapElement, "Game.Common.RemoteConfigs.LevelMapElement", id, type, accuracy, penalty, movesLimit,
               lockerPattern, lockerSeeds, forceUpdate, paywallSeeds)
RECORD_MEMBERS(LevelMapData, "Game.Common.RemoteConfigs.LevelMapData", levels)
RECORD_MEMBERS(FileData, "Game.Services.Levels.FileData", filename, hash)
RECORD_MEMBERS(FilesManifest, "Game.Services.Levels.FilesManifest", files)
RECORD_MEMBERS(FilesManifestHash, "Game.Services.Levels.FilesManifestHash", hash)

FileData* FilesManifest::Find(std::string_view name) {
    const auto found =
        std::ranges::find_if(files, [name](const FileData& file) { return Texts::EqualIgnoringCase(file.filename, name); });
    return found == files.end() ? nullptr : &*found;
}

bool FilesManifest::Remove(std::string_view name) {
    return std::erase_if(files, [name](const FileData& file) { return Texts::EqualIgnoringCase(file.filename, name); }) > 0;
}

}
