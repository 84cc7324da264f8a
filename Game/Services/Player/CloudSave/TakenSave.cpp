#include "Game/Services/Player/CloudSave/TakenSave.h"

namespace Game::Services::CloudSave {

static constexpr const char* StorageKey = "takenSave";

RECORD_MEMBERS(TakenSaveData, "Game.Services.CloudSave.TakenSaveData", uploadId)

TakenSave::TakenSave(Storage::IStorageService& storage, Engine::Frame& frame)
    : m_storage(storage), m_saver({.storageKey = StorageKey}, TakenSaveData::Describe(), &m_data, storage, frame) {}

Engine::Task<bool> TakenSave::IsOf(std::string uploadId) {
    const auto taken = co_await m_storage.ReadAsync<TakenSaveData>(StorageKey, Storage::FormatType::EncryptedJson);
    co_return !uploadId.empty() && taken.data && taken.data->uploadId == uploadId;
}

Engine::Task<> TakenSave::OnNewGameAsync() { return m_saver.Delete(); }

}
