#pragma once

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Saves/INewGameListener.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

namespace Game::Services::Saves {

class UserDataLoader : public Storage::MigratingDataLoader<UserData> {
public:
    static constexpr const char* StorageKey = "playerSaveData2";

    using FindListeners = std::function<std::vector<INewGameListener*>()>;

    UserDataLoader(Storage::IStorageService& storage, const Engine::Clock& clock, Velmora::Logging::ILogger& logger,
                   Storage::CrashNotes crashNotes, FindListeners findListeners = {});

protected:
    Engine::Task<std::optional<UserData>> LoadFormer() override;
    void Repair(UserData& data) override;

private:
    Engine::Task<std::optional<UserData>> FindFormer();

    Storage::IStorageService& m_storage;
    const Engine::Clock& m_clock;
    Velmora::Logging::ILogger& m_logger;
    const FindListeners m_findListeners;
};

}
