#pragma once

#include "Game/Services/Foundation/Saves/INewGameListener.h"
#include "Game/Services/Foundation/Storage/RecordSaver.h"

namespace Game::Services::CloudSave {

struct DownloadedSaveData {
    std::string uploadId;  // empty if the save on this device was not downloaded
    RECORD(DownloadedSaveData);
};

// Remembers from which upload the save on this device was downloaded, so that the same upload is not downloaded twice.
// The id always matches the save, even if the application is killed.
class DownloadedSave : public Saves::INewGameListener {
public:
    DownloadedSave(Storage::IStorageService& storage, Engine::Frame& frame);

    // For RecordSaver::ReplaceTogether, which writes the save and the id in one step.
    Storage::RecordSaver& Saver() { return m_saver; }
    Engine::Task<bool> IsFromUpload(std::string uploadId);
    Engine::Task<> OnNewGameAsync() override;

private:
    Storage::IStorageService& m_storage;
    DownloadedSaveData m_data;
    Storage::RecordSaver m_saver;
};

}
