#pragma once

#include <stdexcept>

#include "Game/Services/Player/CloudSave/CloudMergeState.h"

// How a device and an account find out which of their saves is the player's: functions without any memory.
namespace Game::Services::CloudSave {

// What stands between the save of a device and that of an account.
enum class CloudSaveFlow : int32_t {
    CloudIsEmpty,
    CloudIsUnreadable,
    CloudMatchesDevice,
    CloudHasOurNewerSave,     // our own last upload has arrived, and nobody told us
    CloudNeedsSilentRestore,  // ours and newer, but not what is here
    CloudHasOurOlderSave,     // from before this device began anew
    CloudMissedOurFirstPush,
    CloudHasAnotherDeviceSave,
    CloudIsOlderThanDevice
};
ENUM_NAMES(CloudSaveFlow, CloudIsEmpty, CloudIsUnreadable, CloudMatchesDevice, CloudHasOurNewerSave, CloudNeedsSilentRestore,
           CloudHasOurOlderSave, CloudMissedOurFirstPush, CloudHasAnotherDeviceSave, CloudIsOlderThanDevice)

// One side of the comparison.
struct CloudSavePoint {
    std::string saveId;
    std::string uploadId;
    int64_t timestamp = 0;  // of the backend; for a device that of the last save on which both agree
    bool isReadable = false;
    bool hasRecord = false;

    static CloudSavePoint Readable(std::string saveId, std::string uploadId, int64_t timestamp) {
        return {std::move(saveId), std::move(uploadId), timestamp, true, true};
    }
    static CloudSavePoint Unreadable() { return {.hasRecord = true}; }
    static CloudSavePoint Missing() { return {}; }
};
CloudSaveFlow Resolve(const CloudSavePoint& local, const CloudSavePoint& cloud);

// The save of one account; without a time there is none.
struct AccountSaveInfo {
    std::optional<CloudMergeState> mergeState;
    int64_t timestamp = 0;
    bool HasSave() const { return mergeState && timestamp > 0; }
};

// Which of two accounts holds what this device wrote: 0 is the first. The other one is the cloud's. Throws a
// CloudSaveUnexpectedStateException if there is no telling.
int32_t FindLocalSide(const AccountSaveInfo& first, const AccountSaveInfo& second, const CloudSavePoint& local);

// Texts that are there and the same.
inline bool IsSame(const std::string& one, const std::string& other) { return !one.empty() && one == other; }

// What ends a step of the cloud save.
class CloudSaveException : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};
// The player went on elsewhere.
class CloudSaveSessionException : public CloudSaveException {
public:
    explicit CloudSaveSessionException(const std::string& operation)
        : CloudSaveException("the account session belongs to another device now (" + operation + ")") {}
};
class CloudSaveUnexpectedStateException : public CloudSaveException {
public:
    using CloudSaveException::CloudSaveException;
};
class CloudSaveNewerVersionException : public CloudSaveException {
public:
    using CloudSaveException::CloudSaveException;
};
class CloudSaveApplyException : public CloudSaveException {
public:
    using CloudSaveException::CloudSaveException;
};
class CloudSaveUploadBlockedException : public CloudSaveException {
public:
    CloudSaveUploadBlockedException()
        : CloudSaveException(
              "the server refused every allowed send of the same snapshot, uploads are off until the next login") {}
};

}
