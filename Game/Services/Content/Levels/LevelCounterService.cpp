#include "Game/Services/Content/Levels/LevelCounterService.h"

namespace Game::Services::Levels {

using Engine::Task;

RECORD_MEMBERS(LevelCount, "Game.Service.Level.Api.LevelInfo", levelNum, levelTryAmount, playLimitLeft)

static constexpr const char* StorageKey = "level_info";
// UaAnalytics saves under this key that it has reported the first finished level.
static constexpr const char* FinishLevelOneSentKey = "ua_finish_level_1_sent";

Task<bool> LevelCounterService::InitializeAsync() {
    const auto read = co_await m_storage.ReadAsync<LevelCount>(StorageKey, Storage::FormatType::MemoryPack);
    m_count = read.data.value_or(LevelCount());
    co_return read.isSuccess;
}

void LevelCounterService::StartLevel(std::string placement) {
    if (!m_count) return;
    ++m_count->levelTryAmount;
    m_saves.Run(SaveUnsavedChanges());
    levelStarted.Fire({m_count->levelNum, m_count->levelTryAmount, std::move(placement)});
}

void LevelCounterService::CompleteLevel(int32_t playLimitLeft, std::string result) {
    if (!m_count) return;
    const LevelCount before = std::exchange(*m_count, {.levelNum = m_count->levelNum + 1, .playLimitLeft = playLimitLeft});
    m_coreUserData.SetLevel(m_count->levelNum);
    m_saves.Run(m_coreUserData.SaveAsync());
    m_saves.Run(SaveUnsavedChanges());
    levelFinished.Fire({before.levelNum, before.levelTryAmount, "game", playLimitLeft, std::move(result)});
}

void LevelCounterService::LevelInterrupted(int32_t playLimitLeft, std::string result, std::string reason) {
    if (!m_count) return;
    m_count->playLimitLeft = playLimitLeft;
    m_saves.Run(SaveUnsavedChanges());
    levelFinished.Fire(
        {m_count->levelNum, m_count->levelTryAmount, "game", playLimitLeft, std::move(result), std::move(reason)});
}

Task<> LevelCounterService::SaveUnsavedChanges() {
    if (m_count) co_await m_storage.WriteAsync(StorageKey, *m_count, Storage::FormatType::MemoryPack);
}

Task<> LevelCounterService::DeleteDataAsync() {
    m_count.reset();
    m_preferences.Delete(FinishLevelOneSentKey);
    co_await m_storage.DeleteAsync(StorageKey);
}

}
