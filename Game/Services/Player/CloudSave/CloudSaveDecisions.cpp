#include "Game/Services/Player/CloudSave/CloudSaveDecisions.h"

namespace Game::Services::CloudSave {

RECORD_MEMBERS(CloudMergeState, "Game.CloudMergeState", level, coins, clientVersion, saveId, uploadId)

CloudSaveFlow Resolve(const CloudSavePoint& local, const CloudSavePoint& cloud) {
    using enum CloudSaveFlow;
    if (!cloud.isReadable) return cloud.hasRecord ? CloudIsUnreadable : CloudIsEmpty;
    if (cloud.timestamp < 1) return CloudIsEmpty;
    if (cloud.timestamp == local.timestamp) return CloudMatchesDevice;
    if (cloud.timestamp < local.timestamp) return CloudIsOlderThanDevice;
    if (!IsSame(local.saveId, cloud.saveId)) return CloudHasAnotherDeviceSave;
    if (IsSame(local.uploadId, cloud.uploadId)) return CloudHasOurNewerSave;
    if (local.timestamp > 0) return CloudNeedsSilentRestore;
    return local.uploadId.empty() ? CloudHasOurOlderSave : CloudMissedOurFirstPush;
}

int32_t FindLocalSide(const AccountSaveInfo& first, const AccountSaveInfo& second, const CloudSavePoint& local) {
    const auto isOurDevice = [&](const AccountSaveInfo& save) { return IsSame(save.mergeState->saveId, local.saveId); };
    const auto isOurUpload = [&](const AccountSaveInfo& save) { return IsSame(save.mergeState->uploadId, local.uploadId); };

    if (!first.HasSave() && !second.HasSave()) {
        throw CloudSaveUnexpectedStateException("neither account has a save, there is nothing to tell them apart by");
    }
    if (!second.HasSave()) return isOurDevice(first) ? 0 : 1;
    if (!first.HasSave()) return isOurDevice(second) ? 1 : 0;
    if (!isOurDevice(first) && !isOurDevice(second)) {
        throw CloudSaveUnexpectedStateException("neither account was written by this device");
    }
    if (isOurDevice(first) != isOurDevice(second)) return isOurDevice(first) ? 0 : 1;
    if (isOurUpload(first) != isOurUpload(second)) return isOurUpload(first) ? 0 : 1;
    if (first.timestamp == second.timestamp) {
        throw CloudSaveUnexpectedStateException(
            "both accounts were written by this device with the same timestamp and no matching upload id");
    }
    if (first.timestamp == local.timestamp) return 0;
    if (second.timestamp == local.timestamp) return 1;
    return first.timestamp < second.timestamp ? 0 : 1;
}

}
