#pragma once

#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::RewardsBuffer {

class RewardsDataLoader : public Storage::MigratingDataLoader<PendingRewardsData> {
public:
    static constexpr const char* StorageKey = "pending_rewards2";

    RewardsDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger, Storage::CrashNotes crashNotes);

protected:
    Engine::Task<std::optional<PendingRewardsData>> LoadFormer() override;

private:
    Storage::IStorageService& m_storage;
};

class RewardsDataStorage : public Storage::DataServiceBase<PendingRewardsData>, public Deletion::IDeletionDataListener {
public:
    RewardsDataStorage(Storage::IStorageService& storage, RewardsDataLoader& loader, Engine::Frame& frame)
        : DataServiceBase({.storageKey = RewardsDataLoader::StorageKey}, storage, loader, frame) {}

    Engine::Task<> DeleteDataAsync() override { return ResetSavedToDefault(); }
};

}
