#include "Game/Services/Content/Levels/Progress/LevelProgressDataLoader.h"

#include "Engine/Records/Migrate.h"
#include "Game/Services/Content/Levels/Progress/FormerLevelProgress.h"
#include "Game/Services/Foundation/Storage/FormerRecord.h"

namespace Game::Services::Levels::Progress {

LevelProgressDataLoader::LevelProgressDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                                                 Storage::CrashNotes crashNotes)
    : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                    .versionKey = "levelProgressMigrationVersion",
                                                    .name = "level progress data",
                                                    .reportName = "level_progress_data"},
                                                   storage, logger, std::move(crashNotes))),
      m_storage(storage) {}

Engine::Task<std::optional<LevelProgressData>> LevelProgressDataLoader::LoadFormer() {
    const auto former = co_await Storage::LoadFormerRecord<_1_13_0::LevelProgressData>(m_storage, "playerLevelProgress");
    co_return former ? std::optional(Engine::Migrate<LevelProgressData>(*former)) : std::nullopt;
}

}
