#pragma once

#include "Engine/Frame/Worker.h"
#include "Modules/FileStorage/IFileStorage.h"

namespace Velmora::FileStorage {

// The values as files. Beside the file of a path there may be
//   .tmp      one that is being written, or waits to be confirmed; the next load cleans up after an interrupted write
//   .copy     the same once more, for the day on which a disk damages it: it comes back as it was, and with it all that was
//             saved together still belongs together
//   .last     the one before the last save, for the day on which the game itself cannot read the last one
//   .damaged  one that could not be read
//   .refused  one that the disk refused at two starts in a row; an empty file marks the first refusal
// and in their folder "together", which names the finished .tmp of values that are saved together. From the moment at which it
// is there, all of them count: whatever comes next, also after a new start, first puts into place those that are not yet.
// All work on files is done by one thread, in the order in which it was asked for.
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
