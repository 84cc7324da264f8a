#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Player/CloudSave/CloudSaveDecisions.h"
#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"

namespace Game::Services::CloudSave {

inline constexpr std::string_view LogTag = "[CloudSave]";
inline constexpr std::string_view ClientTag = "[CloudSaveClient]";

struct MergeStateProgress {
    int32_t level = 0;
    int32_t coins = 0;  // including pending ones, which are not in the balance yet
};

// The result of replacing the save on this device with a downloaded one.
enum class ApplyResult : uint8_t {
    Applied,
    Unusable,      // damaged
    TooNew,        // needs a newer version of the game
    DeviceFailed,  // the device could not write it and keeps its old save
};

// The player's progress on this device.
class ICloudSaveClientDataProvider {
public:
    virtual ~ICloudSaveClientDataProvider() = default;

    // Calls `handler` after each save of a part of the progress, and at once for each part that has been saved since
    // the game started.
    virtual std::vector<Engine::Subscription> OnProgressChanged(std::function<void()> handler) = 0;
    virtual Engine::Task<> WaitUntilReadyAsync() = 0;
    virtual MergeStateProgress GetMergeStateProgress() const = 0;
    // New players upload nothing yet, and get the save from the cloud without a question. A player who has paid is not
    // new.
    virtual bool IsOnboarding() const = 0;
    virtual std::string CaptureProgress() const = 0;
    // Writes the downloaded save for the next start. The running game has to end afterwards. `state` is the merge state
    // of the progress, if it is known.
    virtual Engine::Task<ApplyResult> ApplyProgressAsync(std::string progressJson, std::optional<CloudMergeState> state) = 0;
    virtual const std::vector<Purchases::GivenOrder>& GivenOrders() const = 0;
    // Adds the orders of another save to the save on this device, except those that it already contains. The rewards of
    // the added orders become pending rewards. Call this before the other save is deleted or replaced.
    virtual Engine::Task<> ImportOrdersAsync(std::vector<Purchases::GivenOrder> orders) = 0;
};

enum class CloudSaveChoicePopupType : int32_t { AccountConflict, OlderSaveFound };

// Notices and questions for the player. A question that cannot be shown is cancelled, never answered.
class ICloudSaveNotificationListener {
public:
    virtual ~ICloudSaveNotificationListener() = default;
    virtual Engine::Task<> ShowCloudNewerThanDeviceAsync() = 0;
    // True if the player keeps the save from the cloud.
    virtual Engine::Task<bool> RequestUserChoiceAsync(CloudMergeState local, CloudMergeState cloud, int64_t cloudTimestamp,
                                                      CloudSaveChoicePopupType type) = 0;
    virtual Engine::Task<bool> RequestOverwriteCloudConfirmAsync() = 0;
    // Ends when the player presses "Retry".
    virtual Engine::Task<> ShowNoInternetAsync() = 0;
    virtual Engine::Task<> ShowBlockingProgressAsync() = 0;
    virtual Engine::Task<> HideBlockingProgressAsync() = 0;
    virtual Engine::Task<> ShowHardRebootAsync() = 0;
    virtual Engine::Task<> ShowApplyFailedAsync() = 0;
};

enum class CloudSaveSyncSource : int32_t { AppStart, PeriodicSync, SaveConflictChoice, AppPause };
enum class CloudSaveUploadFailure : int32_t { Session, Serialization, UnexpectedState };
enum class ApplyOutcome : int32_t { Applied, CloudUnusable };

class ICloudSaveAnalytics {
public:
    virtual ~ICloudSaveAnalytics() = default;
    virtual void ReportSessionBegan(CloudSaveSyncSource) {}
    virtual void ReportCloudStateRead(std::optional<int32_t> /*cloudLevel*/, bool /*isOnboarding*/) {}
    virtual void ReportWaitedForNetwork() {}
    virtual void ReportCheck(CloudSaveFlow) {}
    virtual void ReportVersionBlocked() {}
    virtual void ReportConflictResolved() {}
    virtual void ReportDownloadFailed(bool /*isReachable*/) {}
    virtual void ReportDownloadSucceeded() {}
    virtual void ReportApply(ApplyOutcome, int32_t /*deviceLevel*/) {}
    virtual void ReportUploadConfirmed() {}
    virtual void ReportUploadRejected() {}
    virtual void ReportUploadFailed(CloudSaveUploadFailure) {}
    virtual void ReportBackgroundSyncStarted() {}
    virtual void ReportReturnedFromBackground() {}
    virtual void ReportPreviousRunUpload(bool /*isUploadDelivered*/) {}
};

class ICloudSaveErrorReporter {
public:
    virtual ~ICloudSaveErrorReporter() = default;
    virtual void Report(std::exception_ptr error) = 0;
    template <class Error>
    void Report(const Error& error) {
        Report(std::make_exception_ptr(error));
    }
};

}
