#include "Game/Services/Foundation/Saves/UserDataService.h"

#include <cassert>

#include "Game/Services/Foundation/Saves/UserDataLoader.h"

namespace Game::Services::Saves {

UserDataService::UserDataService(Storage::IStorageService& storage, UserDataLoader& loader,
                                 Velmora::Lifecycle::ApplicationEventsInvoker& events, Engine::Frame& frame)
    : DataServiceBase({.storageKey = UserDataLoader::StorageKey}, storage, loader, frame), m_frame(frame), m_events(events) {
}

UserDataService::~UserDataService() = default;

void* UserDataService::Find(const Engine::RecordType& part) {
    for (const Engine::RecordMember& member : UserData::Describe().members) {
        if (member.type->record && &member.type->record() == &part) return member.In(&Data());
    }
    assert(false && "the save has no such part");
    return nullptr;
}

Engine::OtherMembers& UserDataService::Others() { return Data().others; }

int32_t UserDataService::LevelNumber() const { return Data().userProgress.currentLevel + 1; }

Engine::Task<> UserDataService::Initialize() {
    co_await InitializeAsync();
    m_listening = m_events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> UserDataService::DeleteSaveData() { return ResetSavedToDefault(); }

Engine::Task<> UserDataService::OnFocus(bool hasFocus) {
    if (!hasFocus) SavePlayerData();
    co_return;
}

bool IsCurrentLevelTutorial(const UserData& data) { return IsTutorial(data.userProgress.currentLevel); }

UserData UserDataService::CreateDefault() { return NewUserData(Engine::ToLocal(m_frame.Clock().UtcNow())); }

}
