#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Objects/WorldService.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Audio {

class AudioService : public IAudioService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<> Initialize() override;

    bool IsSoundEnabled() const override { return Settings().soundEnabled; }
    bool IsMusicEnabled() const override { return Settings().musicEnabled; }
    void ChangeSoundState(bool isOn) override;
    void ChangeMusicState(bool isOn) override;

private:
    Saves::UserSettingsData& Settings() const { return m_user.Data<Saves::UserSettingsData>(); }

    AudioSourceManager& m_audio = Get();
    std::optional<Engine::WorldService<AudioSourceManager>> m_worldService;
    Saves::UserDataService& m_user = Get();
    Velmora::Assets::AssetsLoaderService& m_assets = Get();
    Velmora::Memory::MemoryContextRoot& m_memory = Get();
};

}
