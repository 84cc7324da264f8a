#include "Game/Services/Foundation/Saves/CoreUserDataService.h"

namespace Game::Services::Saves {

using Storage::FormatType;

static constexpr const char* UserDataKey = "core_data";

RECORD_MEMBERS(CoreUserData, "Game.Services.Saves.CoreUserData", userLevel)

Engine::Task<> CoreUserDataService::Load() {
    const auto read = co_await m_storage.ReadAsync<CoreUserData>(UserDataKey, FormatType::MemoryPack);
    m_userData = read.data.value_or(CoreUserData());
}

void CoreUserDataService::SetLevel(int32_t level) {
    if (!m_userData) m_userData.emplace();
    m_userData->userLevel = level;
}

Engine::Task<> CoreUserDataService::SaveAsync() {
    if (m_userData) co_await m_storage.WriteAsync(UserDataKey, *m_userData, FormatType::MemoryPack);
}

Engine::Task<> CoreUserDataService::ClearAsync() {
    m_userData.reset();
    co_await m_storage.DeleteAsync(UserDataKey);
}

}
