#pragma once

#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Configuration {

// Tells whether this is the player's first session on this device. Earlier sessions without a sign-in do not count.
class FirstRunSessionGate : public Deletion::IDeletionDataListener {
public:
    explicit FirstRunSessionGate(Storage::PlayerPrefsStorage& storage)
        : m_storage(storage), m_isFirstSession(!storage.Load<bool>(Key)) {}

    bool IsFirstSession() const { return m_isFirstSession; }

    // From the next start on, IsFirstSession returns false.
    void MarkAsCompleted() { m_storage.Save(Key, true); }

    Engine::Task<> DeleteDataAsync() override {
        m_storage.Delete(Key);
        co_return;
    }

private:
    static constexpr const char* Key = "first_session_completed";

    Storage::PlayerPrefsStorage& m_storage;
    const bool m_isFirstSession;
};

}
