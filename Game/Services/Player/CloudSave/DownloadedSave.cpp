#include "Game/Services/Player/CloudSave/DownloadedSave.h"

namespace Game::Services::CloudSave {

static constexpr const char* StorageKey = "takenSave";

RECORD_MEMBERS(DownloadedSaveData, "Game.Services.CloudSave.DownloadedSaveData", uploadId)

DownloadedSave::DownloadedSave(Storage::IStorageService& storage, Engine::Frame& frame)
    : m_storage(storage), m_saver({.storageKey = StorageKey}, DownloadedSaveData::Describe(), &m_data, storage, frame) {}

Engine::Task<bool> DownloadedSave::IsFromUpload(std::string uploadId) {
    const auto taken = co_await m_storage.ReadAsync<DownloadedSaveData>(StorageKey, Storage::FormatType::EncryptedJson);
    co_return !uploadId.empty() && taken.data && taken.data->uploadId == uploadId;
}

Engine::Task<> DownloadedSave::OnNewGameAsync() { return m_saver.Delete(); }

}
