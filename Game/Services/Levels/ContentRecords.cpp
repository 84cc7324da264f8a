#include "Game/Services/Levels/ContentRecords.h"

namespace Game::Services::Levels {

RECORD_MEMBERS(LevelMapElement, "Game.Common.RemoteConfigs.LevelMapElement", id, type, accuracy, penalty, movesLimit,
               lockerPattern, lockerSeeds, forceUpdate, paywallSeeds)
RECORD_MEMBERS(LevelMapData, "Game.Common.RemoteConfigs.LevelMapData", levels)
RECORD_MEMBERS(FileData, "Game.Services.Levels.FileData", filename, hash)
RECORD_MEMBERS(FilesManifest, "Game.Services.Levels.FilesManifest", files)
RECORD_MEMBERS(FilesManifestHash, "Game.Services.Levels.FilesManifestHash", hash)

}
