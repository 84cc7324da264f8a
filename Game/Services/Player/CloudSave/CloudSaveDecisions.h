#pragma once

#include <stdexcept>

#include "Game/Services/Player/CloudSave/CloudMergeState.h"

namespace Game::Services::CloudSave {

// The result of comparing the save of the device with that of the cloud.
enum class CloudSaveFlow : int32_t {
    CloudIsEmpty,
    CloudIsUnreadable,
    CloudMatchesDevice,
    CloudHasOurNewerSave,     // our last upload has arrived, but was not confirmed
    CloudNeedsSilentRestore,  // this device uploaded a newer save and then lost it
    CloudHasOurOlderSave,     // uploaded by this device before its game was reset
    CloudMissedOurFirstPush,  // as CloudHasOurOlderSave, and the first upload since the reset did not arrive
    CloudHasAnotherDeviceSave,
    CloudIsOlderThanDevice
};
ENUM_NAMES(CloudSaveFlow, CloudIsEmpty, CloudIsUnreadable, CloudMatchesDevice, CloudHasOurNewerSave, CloudNeedsSilentRestore,
           CloudHasOurOlderSave, CloudMissedOurFirstPush, CloudHasAnotherDeviceSave, CloudIsOlderThanDevice)

// One side of the comparison: the device or the cloud.
struct CloudSavePoint {
    std::string saveId;
    std::string uploadId;
    int64_t timestamp = 0;  // backend time of the save; for the device, CloudSaveOperations::SyncPoint
    bool isReadable = false;
    bool hasRecord = false;

    static CloudSavePoint Readable(std::string saveId, std::string uploadId, int64_t timestamp) {
        return {std::move(saveId), std::move(uploadId), timestamp, true, true};
    }
    static CloudSavePoint Unreadable() { return {.hasRecord = true}; }
    static CloudSavePoint Missing() { return {}; }
};
CloudSaveFlow Resolve(const CloudSavePoint& local, const CloudSavePoint& cloud);

struct AccountSaveInfo {
    std::optional<CloudMergeState> mergeState;
    int64_t timestamp = 0;
    bool HasSave() const { return mergeState && timestamp > 0; }
};

// The index of the account that belongs to this device, 0 or 1. Throws a CloudSaveUnexpectedStateException if that is
// unclear.
int32_t FindLocalSide(const AccountSaveInfo& first, const AccountSaveInfo& second, const CloudSavePoint& local);

inline bool IsSame(const std::string& one, const std::string& other) { return !one.empty() && one == other; }

class CloudSaveException : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};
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
