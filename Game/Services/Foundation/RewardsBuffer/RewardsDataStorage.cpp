#include "Game/Services/Foundation/RewardsBuffer/RewardsDataStorage.h"

#include "Game/Services/Foundation/Storage/FormerRecord.h"

namespace Game::Services::RewardsBuffer {

RewardsDataLoader::RewardsDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                                     Storage::CrashNotes crashNotes)
    : MigratingDataLoader(Storage::RecordMigration({.storageKey = StorageKey,
                                                    .versionKey = "rewardsMigrationVersion",
                                                    .name = "rewards data",
                                                    .reportName = "rewards_data"},
                                                   storage, logger, std::move(crashNotes))),
      m_storage(storage) {}

// Older versions saved the same members in another file and in another format.
Engine::Task<std::optional<PendingRewardsData>> RewardsDataLoader::LoadFormer() {
    return Storage::LoadFormerRecord<PendingRewardsData>(m_storage, "pending_rewards");
}

}
