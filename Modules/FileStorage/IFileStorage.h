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

// A value that has been written beside the one in force. It takes its place with `Confirm`, or never. Both wait for the
// disk, and throw a std::logic_error when it is too late for them.
class IPendingWrite {
public:
    virtual ~IPendingWrite() = default;
    virtual void Confirm() = 0;
    virtual void Discard() = 0;
};

// Keeps one value for each path, whatever happens while it is written: there is always a whole one, the old or the new.
// The caller turns values into bytes and names their form with a content type, and reads only what bears that type.
//
// What the disk refuses is thrown by the task. A cancelled token ends it; what has begun on the disk is finished all the
// same.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    // Ends when the value is safe.
    virtual Engine::Task<> SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                                     Engine::CancellationToken token = {}) = 0;

    // The same for values that belong together and lie in one folder: all of them are in force afterwards or none, whenever the
    // program ends.
    virtual Engine::Task<> SaveTogetherAsync(std::vector<ValueToSave> values) = 0;

    // Ends when the value is safe beside the one in force. A load of the path, and any other save, drops it.
    virtual Engine::Task<std::unique_ptr<IPendingWrite>> SaveDeferredAsync(std::string filePath, uint32_t contentType,
                                                                           std::string payload,
                                                                           Engine::CancellationToken token = {}) = 0;

    // A file that is missing, foreign or damaged is a status and no error.
    virtual Engine::Task<LoadResult> LoadAsync(std::string filePath, uint32_t contentType,
                                               LoadOptions options = LoadOptions::None,
                                               Engine::CancellationToken token = {}) = 0;

    virtual Engine::Task<> DeleteAsync(std::string filePath, Engine::CancellationToken token = {}) = 0;

    // For a value that turned out to be unreadable: keeps it under another name, and puts a copy in its place, or else the value
    // saved before it. False if there is none. If that one cannot be read either, the next call looks for another.
    virtual Engine::Task<bool> RestoreAsync(std::string filePath) = 0;
};

}
