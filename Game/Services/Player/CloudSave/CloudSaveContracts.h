#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Player/CloudSave/CloudSaveDecisions.h"
#include "Game/Services/Trade/Purchases/Orders/GivenOrders.h"

// What the cloud save asks of the game.
namespace Game::Services::CloudSave {

inline constexpr std::string_view LogTag = "[CloudSave]";

struct MergeStateProgress {
    int32_t level = 0;
    int32_t coins = 0;  // including those that are still flying to the counter
};

// How a progress from the cloud was taken.
enum class ApplyResult : uint8_t {
    Applied,
    Unusable,      // nobody can do anything with it
    TooNew,        // a later version of the game can
    DeviceFailed,  // it is good, but the device could not write it, and holds what it held before
};

// The player's progress on this device.
class ICloudSaveClientDataProvider {
public:
    virtual ~ICloudSaveClientDataProvider() = default;

    // Called after each save of any part, and once at the beginning for each that was saved before.
    virtual std::vector<Engine::Subscription> OnProgressChanged(std::function<void()> handler) = 0;
    virtual Engine::Task<> WaitUntilReadyAsync() = 0;
    virtual MergeStateProgress GetMergeStateProgress() const = 0;
    // Of a new player nothing is uploaded yet. Whoever has paid for something is none.
    virtual bool IsOnboarding() const = 0;
    virtual std::string CaptureProgress() const = 0;
    // For the next start: the game that runs has to end now. `state` is the merge state of the progress, if it is known.
    virtual Engine::Task<ApplyResult> ApplyProgressAsync(std::string progressJson, std::optional<CloudMergeState> state) = 0;
    virtual const std::vector<Purchases::GivenOrder>& GivenOrders() const = 0;
    // Adds the orders of a game that this one replaces. Their rewards are pending afterwards. Orders that this game knows
    // already bring nothing.
    virtual Engine::Task<> TakeOrdersAsync(std::vector<Purchases::GivenOrder> orders) = 0;
};

enum class CloudSaveChoicePopupType : int32_t { AccountConflict, OlderSaveFound };

// What the player is told and asked. A question that cannot be put is cancelled, never answered.
class ICloudSaveNotificationListener {
public:
    virtual ~ICloudSaveNotificationListener() = default;
    virtual Engine::Task<> ShowCloudNewerThanDeviceAsync() = 0;
    // True for the save of the cloud.
    virtual Engine::Task<bool> RequestUserChoiceAsync(CloudMergeState local, CloudMergeState cloud, int64_t cloudTimestamp,
                                                      CloudSaveChoicePopupType type) = 0;
    virtual Engine::Task<bool> RequestOverwriteCloudConfirmAsync() = 0;
    // Ends when the player wants to try again.
    virtual Engine::Task<> ShowNoInternetAsync() = 0;
    virtual Engine::Task<> ShowBlockingProgressAsync() = 0;
    virtual Engine::Task<> HideBlockingProgressAsync() = 0;
    virtual Engine::Task<> ShowHardRebootAsync() = 0;
    // The save of the cloud could not be taken over; it stays where it is.
    virtual Engine::Task<> ShowApplyFailedAsync() = 0;
};

enum class CloudSaveSyncSource : int32_t { AppStart, PeriodicSync, SaveConflictChoice, AppPause };
enum class CloudSaveUploadFailure : int32_t { Session, Serialization, UnexpectedState };
enum class ApplyOutcome : int32_t { Applied, CloudUnusable };

// Hears how it goes. Derive from it and override what you need.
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

// Errors that were dealt with and should be known.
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
