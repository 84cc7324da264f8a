#pragma once

#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Levels::Progress {

class LevelProgressDataLoader : public Storage::MigratingDataLoader<LevelProgressData> {
public:
    static constexpr const char* StorageKey = "playerLevelProgress2";

    LevelProgressDataLoader(Storage::IStorageService& storage, Velmora::Logging::ILogger& logger,
                            Storage::CrashNotes crashNotes);

protected:
    Engine::Task<std::optional<LevelProgressData>> LoadFormer() override;

private:
    Storage::IStorageService& m_storage;
};

}
