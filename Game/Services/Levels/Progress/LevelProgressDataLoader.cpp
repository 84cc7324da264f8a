#include "Game/Services/Levels/Progress/LevelProgressDataLoader.h"

#include "Engine/Records/Migrate.h"
#include "Game/Services/Levels/Progress/FormerLevelProgress.h"

namespace Game::Services::Levels::Progress {

LevelProgressDataLoader::LevelProgressDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                                                 Storage::RecordMigration::SetCustomKey setCustomKey)
    : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                    .versionKey = "levelProgressMigrationVersion",
                                                    .name = "level progress data",
                                                    .reportName = "level_progress_data"},
                                                   storage, logger, std::move(setCustomKey))),
      m_storage(storage) {}

Engine::Task<std::optional<LevelProgressData>> LevelProgressDataLoader::LoadFormer() {
    std::exception_ptr error;
    // The second is a copy of the first.
    for (const char* key : {"playerLevelProgress", "playerLevelProgress__bak"}) {
        const auto read = co_await m_storage.ReadAsync<_1_13_0::LevelProgressData>(key, Storage::FormatType::MemoryPack, {},
                                                                                   Storage::LoadOptions::NoHeader);
        if (read.data && read.data->isPresent) co_return Engine::Migrate<LevelProgressData>(*read.data);
        if (!error) error = read.exception;
    }
    if (error) std::rethrow_exception(error);
    co_return std::nullopt;
}

}
