#pragma once

#include "Engine/Frame/Worker.h"
#include "Modules/FileStorage/IFileStorage.h"

namespace Velmora::FileStorage {

// Saves each value as a file. Beside it there may be files with these endings:
//   .tmp      a new version that is being written or waits to be confirmed; the next load uses or deletes it
//   .copy     a copy of the current version, in case the file is damaged
//   .last     the previous version, in case the game cannot read the current one
//   .damaged  a version that could not be parsed
//   .refused  a version that the disk failed to read twice; an empty .refused file marks the first failure
// The file "together" in the same folder names the values that are being saved together. It is written when all their
// .tmp files are complete. If the save is interrupted afterwards, the next load or save in the folder finishes it.
// All files are read and written by one thread, in the order of the calls.
class FileStorageService : public IFileStorage {
public:
    explicit FileStorageService(Engine::Worker& worker) : m_worker(worker) {}

    Engine::Task<> SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                             Engine::CancellationToken token = {}) override;
    Engine::Task<> SaveTogetherAsync(std::vector<ValueToSave> values) override;
    Engine::Task<std::unique_ptr<IPendingWrite>> SaveDeferredAsync(std::string filePath, uint32_t contentType,
                                                                   std::string payload,
                                                                   Engine::CancellationToken token = {}) override;
    Engine::Task<LoadResult> LoadAsync(std::string filePath, uint32_t contentType, LoadOptions options = LoadOptions::None,
                                       Engine::CancellationToken token = {}) override;
    Engine::Task<> DeleteAsync(std::string filePath, Engine::CancellationToken token = {}) override;
    Engine::Task<bool> RestoreAsync(std::string filePath) override;

private:
    Engine::Worker& m_worker;
};

}
