#include "Game/Services/Saves/UserDataService.h"

namespace Game::Services::Saves {

UserDataService::UserDataService(Storage::IStorageService& storage, UserDataLoader& loader,
                                 Velmora::Lifecycle::ApplicationEventsInvoker& events, Engine::Frame& frame)
    : DataServiceBase({.storageKey = UserDataLoader::StorageKey}, storage, loader, frame), m_frame(frame), m_events(events) {
}

Engine::Task<> UserDataService::Initialize() {
    co_await InitializeAsync();
    m_listening = m_events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> UserDataService::OnFocus(bool hasFocus) {
    if (!hasFocus) SavePlayerData();
    co_return;
}

UserData UserDataService::CreateDefault() { return NewUserData(Engine::ToLocal(m_frame.Clock().UtcNow())); }

}
