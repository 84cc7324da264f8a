#pragma once

#include "Game/Services/Foundation/Saves/INewGameListener.h"
#include "Game/Services/Foundation/Storage/RecordSaver.h"

namespace Game::Services::CloudSave {

// By which upload the game on this device came into the cloud, if it was taken from there.
struct TakenSaveData {
    std::string uploadId;
    RECORD(TakenSaveData);
};

// Remembers from which save of the cloud the game on this device comes. That is written in one step with the game, so it is
// known whenever the takeover was cut short, and whatever time the backend gives the save: nothing is taken over twice.
class TakenSave : public Saves::INewGameListener {
public:
    TakenSave(Storage::IStorageService& storage, Engine::Frame& frame);

    // For RecordSaver::ReplaceTogether.
    Storage::RecordSaver& Saver() { return m_saver; }
    Engine::Task<bool> IsOf(std::string uploadId);
    Engine::Task<> OnNewGameAsync() override;

private:
    Storage::IStorageService& m_storage;
    TakenSaveData m_data;
    Storage::RecordSaver m_saver;
};

}
