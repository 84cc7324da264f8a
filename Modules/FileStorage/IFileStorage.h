#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Modules/FileStorage/FileHeader.h"

namespace Velmora::FileStorage {

enum class LoadOptions : int32_t {
    None = 0,
    NoHeader = 1,  // the whole file is the payload, as early versions of the game wrote it
};

struct LoadResult {
    LoadStatus status = LoadStatus::Ok;
    std::string payload;
};

struct ValueToSave {
    std::string filePath;
    uint32_t contentType = 0;
    std::string payload;
};

// A value that was written next to the current one. `Confirm` replaces the current value with it, `Discard` deletes it.
// Both wait for the disk. They throw a std::logic_error if the value was already confirmed. `Confirm` also throws it if
// the value was discarded, or if its path was loaded, saved or deleted meanwhile.
class IPendingWrite {
public:
    virtual ~IPendingWrite() = default;
    virtual void Confirm() = 0;
    virtual void Discard() = 0;
};

// If a write is interrupted, either the old or the new value can still be loaded. Disk errors are thrown by the tasks.
// A token does not stop a save or deletion that has begun.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    virtual Engine::Task<> SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                                     Engine::CancellationToken token = {}) = 0;

    // Saves several values, whose files must be in the same folder. If the program ends during the save, either all of
    // them are saved or none.
    virtual Engine::Task<> SaveTogetherAsync(std::vector<ValueToSave> values) = 0;

    // Writes a value next to the current one, and ends when it is on the disk. Loading, saving or deleting the same
    // path deletes this pending value.
    virtual Engine::Task<std::unique_ptr<IPendingWrite>> SaveDeferredAsync(std::string filePath, uint32_t contentType,
                                                                           std::string payload,
                                                                           Engine::CancellationToken token = {}) = 0;

    virtual Engine::Task<LoadResult> LoadAsync(std::string filePath, uint32_t contentType,
                                               LoadOptions options = LoadOptions::None,
                                               Engine::CancellationToken token = {}) = 0;

    virtual Engine::Task<> DeleteAsync(std::string filePath, Engine::CancellationToken token = {}) = 0;

    // Call this if the game cannot read a loaded value. Replaces the value with its backup copy, or else with the
    // previous version, and keeps the unreadable file under another name. Call it again if the replacement cannot be
    // read either. Returns false if no replacement is left.
    virtual Engine::Task<bool> RestoreAsync(std::string filePath) = 0;
};

}
