#include "Game/Services/Player/CloudSave/CloudSaveLoginFlow.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Records/RecordJson.h"
#include "Engine/Tasks/TaskSource.h"
#include "Engine/Tasks/Together.h"
#include "Modules/Login/InstallationTokenProvider.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;

static constexpr double DownloadRetryDelay = 0.5;  // seconds
static constexpr int DownloadAttempts = 3;

struct UnreadableSaveException : CloudSaveUnexpectedStateException {
    UnreadableSaveException() : CloudSaveUnexpectedStateException("the save of the account could not be read") {}
};

// Waits for the player's answer. Cancelling the token closes the question.
template <class T>
static Task<T> Ask(Task<T> question, CancellationToken token) {
    auto cancelled = [](Engine::TaskSource<> never, CancellationToken leave) -> Task<> {
        co_await never.Wait(std::move(leave));
    }(Engine::TaskSource<>(), std::move(token));
    if (co_await Engine::FirstOf(question, cancelled) == 1) throw Engine::Cancelled{};
    co_return question.Take();
}

Task<Velmora::User::UserProgress> CloudSaveLoginFlow::AskForProgress() {
    const auto last = co_await m_operations.GetLastServerSaveAsync();
    if (!last) throw UnreadableSaveException();
    co_return {last->mergeState, last->timestamp};
}

Task<LoginResolution> CloudSaveLoginFlow::ResolveLocalOrAccountAsync(UserInfo account, CancellationToken token) {
    if (!account.progress) account.progress = co_await AskForProgress();
    const auto [mergeState, timestamp] = account.Progress();
    const Cloud cloud{mergeState, m_operations.ReadCloudState(mergeState), timestamp};
    CloudSaveFlow flow = m_operations.ResolveFlow(mergeState, timestamp);
    if (flow == CloudSaveFlow::CloudIsEmpty && (cloud.state || timestamp < 0)) throw UnreadableSaveException();
    // A download writes first the save and then the sync point. If the application was killed in between, the saves
    // look different, although the device already has the save from the cloud. All enum values after
    // CloudHasOurNewerSave mean that the saves are different.
    if (flow > CloudSaveFlow::CloudHasOurNewerSave && co_await m_taken.IsFromUpload(cloud.state->uploadId)) {
        flow = CloudSaveFlow::CloudHasOurNewerSave;
    }
    m_analytics.ReportCloudStateRead(cloud.state ? std::optional(cloud.state->level) : std::nullopt, m_data.IsOnboarding());
    m_analytics.ReportPreviousRunUpload(cloud.state && IsSame(m_operations.UploadId(), cloud.state->uploadId));
    m_analytics.ReportCheck(flow);

    switch (flow) {
        case CloudSaveFlow::CloudIsEmpty:
        case CloudSaveFlow::CloudMatchesDevice:
            co_return LoginResolution::Done;
        case CloudSaveFlow::CloudIsUnreadable:
            co_return co_await ReplaceUnusableCloud(std::move(token));
        case CloudSaveFlow::CloudHasOurNewerSave:
            m_operations.SetSyncPoint(cloud.timestamp);
            m_logger.Debug("{0} ResolveLocalOrAccountAsync - our own upload is confirmed at '{1}'", LogTag, cloud.timestamp);
            co_return LoginResolution::Done;
        case CloudSaveFlow::CloudNeedsSilentRestore:
            if (m_operations.NeedsNewerApp(cloud.state)) {
                m_analytics.ReportVersionBlocked();
                co_await RefuseNewerApp("the cloud save needs a newer app, and there was no choice to offer the player",
                                        token);
            }
            // If the save in the cloud has a lower level than the one on the device, an old upload may have arrived
            // late and replaced a newer one. So the player decides.
            if (cloud.state->level < m_data.GetMergeStateProgress().level) break;
            m_logger.Debug("{0} RestoreSilentlyAsync - our device wrote a newer save we do not hold, restoring it", LogTag);
            co_return co_await ApplyCloudAsync(std::move(token));
        case CloudSaveFlow::CloudMissedOurFirstPush:
            if (m_operations.NeedsNewerApp(cloud.state)) {
                co_await RefuseNewerApp("the cloud save needs a newer app, and there was no choice to offer the player",
                                        token);
            }
            m_logger.Debug("{0} FinishTheMissedPushAsync - our push never landed, sending the device save again", LogTag);
            co_return LoginResolution::UploadNeeded;
        case CloudSaveFlow::CloudHasOurOlderSave:
            co_return co_await ResolveConflictAsync(cloud, CloudSaveChoicePopupType::OlderSaveFound, std::move(token));
        case CloudSaveFlow::CloudIsOlderThanDevice:
            m_errors.Report(CloudSaveUnexpectedStateException("cloud timestamp " + std::to_string(cloud.timestamp) +
                                                              " is older than the confirmed sync point " +
                                                              std::to_string(m_operations.SyncPoint())));
            [[fallthrough]];
        case CloudSaveFlow::CloudHasAnotherDeviceSave:
            break;
    }
    co_return co_await ResolveConflictAsync(cloud, CloudSaveChoicePopupType::AccountConflict, std::move(token));
}

Task<LoginResolution> CloudSaveLoginFlow::ResolveAccountAsync(CancellationToken token) {
    m_logger.Debug("{0} ResolveAccountAsync - the player picked this account, applying its save", LogTag);
    return ApplyCloudAsync(std::move(token));
}

// The save in the cloud may be readable at the next sign-in, so it is replaced only if the player agrees.
Task<LoginResolution> CloudSaveLoginFlow::ReplaceUnusableCloud(CancellationToken token) {
    if (m_data.IsOnboarding() || !co_await Ask(m_player.RequestOverwriteCloudConfirmAsync(), std::move(token))) {
        throw UnreadableSaveException();
    }
    m_logger.Debug("{0} ReplaceUnusableCloud - the cloud record is unusable, sending the device save over it", LogTag);
    co_return LoginResolution::UploadNeeded;
}

Task<> CloudSaveLoginFlow::RefuseNewerApp(const char* reason, CancellationToken token) {
    co_await Ask(m_player.ShowCloudNewerThanDeviceAsync(), std::move(token));
    throw CloudSaveNewerVersionException(reason);
}

Task<LoginResolution> CloudSaveLoginFlow::ResolveConflictAsync(Cloud cloud, CloudSaveChoicePopupType type,
                                                               CancellationToken token) {
    const ConflictOutcome outcome = co_await AskAsync(cloud, type, token);
    m_analytics.ReportConflictResolved();
    if (outcome == ConflictOutcome::Cloud) co_return co_await ApplyCloudAsync(std::move(token));
    co_await ImportOrdersOf(std::move(cloud.mergeState));
    co_return LoginResolution::UploadNeeded;
}

Task<> CloudSaveLoginFlow::ImportOrdersOf(std::string mergeState) {
    auto state = Engine::FromJson<UploadedMergeState>(mergeState);
    if (state) co_await m_data.ImportOrdersAsync(std::move(state->givenOrders));
}

Task<ConflictOutcome> CloudSaveLoginFlow::AskAsync(Cloud cloud, CloudSaveChoicePopupType type, CancellationToken token) {
    const bool needsNewerApp = m_operations.NeedsNewerApp(cloud.state);
    if (m_data.IsOnboarding()) {
        if (needsNewerApp) {
            co_await RefuseNewerApp("the cloud save needs a newer app, and onboarding has no save to offer instead", token);
        }
        co_return ConflictOutcome::Cloud;
    }
    const CloudMergeState local = m_operations.BuildLocalState();
    while (true) {
        token.ThrowIfCancelled();
        if (co_await Ask(m_player.RequestUserChoiceAsync(local, *cloud.state, cloud.timestamp, type), token)) {
            if (!needsNewerApp) co_return ConflictOutcome::Cloud;
            m_logger.Warning("{0} ResolveAsync - the player chose a cloud save that needs a newer app, asking again",
                             LogTag);
            co_await Ask(m_player.ShowCloudNewerThanDeviceAsync(), token);
        } else if (co_await Ask(m_player.RequestOverwriteCloudConfirmAsync(), token)) {
            co_return ConflictOutcome::Device;
        }
    }
}

// ---- Downloading the save from the cloud

Task<LoginResolution> CloudSaveLoginFlow::ApplyCloudAsync(CancellationToken token) {
    if (!m_operations.IsReachable()) m_analytics.ReportWaitedForNetwork();
    auto work = DownloadAndApplyAsync(std::move(token));
    co_await work.Settled();
    co_await m_player.HideBlockingProgressAsync();
    co_return work.Take();
}

Task<LoginResolution> CloudSaveLoginFlow::DownloadAndApplyAsync(CancellationToken token) {
    const int32_t deviceLevel = m_data.GetMergeStateProgress().level;
    ApplyResult result = ApplyResult::Unusable;
    for (int attempts = 0; result == ApplyResult::Unusable && attempts < DownloadAttempts; ++attempts) {
        if (attempts > 0) co_await Get<Engine::Frame>().Seconds(DownloadRetryDelay, token);
        auto cloud = co_await DownloadWithRetryAsync(token);
        if (!cloud) continue;
        m_analytics.ReportDownloadSucceeded();
        const int64_t timestamp = cloud->timestamp;
        result = co_await ApplyAsync(std::move(*cloud));
        if (result != ApplyResult::Applied) continue;
        m_operations.SetSyncPoint(timestamp);
        m_logger.Debug("{0} ApplyCloudAsync Success - the cloud save is on the device, a restart is needed", LogTag);
        m_analytics.ReportApply(ApplyOutcome::Applied, deviceLevel);
        co_return LoginResolution::HardRebootNeeded;
    }

    co_await m_player.HideBlockingProgressAsync();
    if (result == ApplyResult::TooNew) co_await RefuseNewerApp("the cloud save comes from a newer version", token);
    if (result == ApplyResult::Unusable) {
        m_analytics.ReportApply(ApplyOutcome::CloudUnusable, deviceLevel);
        // After this, the next sign-in asks the player instead of downloading the same save again.
        m_operations.Forget();
    }
    co_await m_player.ShowApplyFailedAsync();
    throw CloudSaveApplyException(result == ApplyResult::Unusable ? "the cloud progress is unusable"
                                                                  : "the device could not write the cloud progress");
}

// Replaces the save on this device with the download.
Task<ApplyResult> CloudSaveLoginFlow::ApplyAsync(CloudResponseData cloud) {
    if (cloud.timestamp < 1) {
        m_errors.Report(CloudSaveUnexpectedStateException(
            "[CloudSave] the cloud returned an empty save although a cloud save was resolved"));
        co_return ApplyResult::Unusable;
    }
    auto state = m_operations.ReadCloudState(cloud.mergeState);
    // Another phone with a newer version may have uploaded since the player was asked.
    if (m_operations.NeedsNewerApp(state)) co_return ApplyResult::TooNew;
    if (!state) {  // the download has no readable merge state: use the one from the sign-in
        const auto& account = Get<Velmora::User::UserService>().Account();
        if (account) state = m_operations.ReadCloudState(account->Progress().mergeState);
    }
    auto progress = Unpack(cloud.progress);
    const bool isThere = progress && !progress->empty();
    const ApplyResult result =
        isThere ? co_await m_data.ApplyProgressAsync(std::move(*progress), std::move(state)) : ApplyResult::Unusable;
    if (result == ApplyResult::Unusable) {
        m_errors.Report(CloudSaveUnexpectedStateException(!progress ? "[CloudSave] the cloud progress could not be unpacked"
                                                          : !isThere
                                                              ? "[CloudSave] the cloud progress unpacked to nothing"
                                                              : "[CloudSave] the game did not accept the cloud progress"));
    }
    co_return result;
}

// Asks the player to retry until the backend answers. Returns nullopt if the answer is not a save.
Task<std::optional<CloudResponseData>> CloudSaveLoginFlow::DownloadWithRetryAsync(CancellationToken token) {
    while (true) {
        token.ThrowIfCancelled();
        co_await m_player.ShowBlockingProgressAsync();
        if (m_operations.IsReachable()) {
            auto answer = co_await m_operations.LoadCloudDataAsync(token);
            if (answer.data) co_return std::move(answer.data);
            token.ThrowIfCancelled();
            m_errors.Report(CloudSaveApplyException(answer.wasAnswered ? "the answer of the cloud is not a save"
                                                                       : "cloud download failed, retrying after the popup"));
            m_analytics.ReportDownloadFailed(m_operations.IsReachable());
            if (answer.wasAnswered) co_return std::nullopt;
        }
        if (!m_operations.IsReachable()) {
            m_logger.Debug("{0} DownloadWithRetryAsync - offline, asking the player to try again", LogTag);
        }
        co_await Ask(m_player.ShowNoInternetAsync(), token);
        co_await Get<Engine::Frame>().Seconds(DownloadRetryDelay, token);
    }
}

// ---- Two accounts

AccountSaveInfo CloudSaveLoginFlow::ReadSave(const UserInfo& account) {
    const auto [mergeState, timestamp] = account.Progress();
    if (mergeState.empty() && timestamp == 0) return {};
    AccountSaveInfo save{m_operations.ReadCloudState(mergeState), timestamp};
    if (!save.HasSave()) throw UnreadableSaveException();
    return save;
}

CloudSaveUserChoice CloudSaveLoginFlow::PickAutomatically(const UserInfo& account, const AccountSaveInfo& save,
                                                          std::string_view reason) {
    m_analytics.ReportCloudStateRead(save.HasSave() ? std::optional(save.mergeState->level) : std::nullopt, false);
    m_logger.Debug("{0} GetUserChoiceAsync - no popup, {1}", LogTag, reason);
    return {.account = account};
}

const UserInfo& CloudSaveLoginFlow::FindOurDeviceAccount(const UserInfo& first, const UserInfo& second) {
    const std::string token = Get<Velmora::Login::InstallationTokenProvider>().GetToken();
    for (const UserInfo* account : {&first, &second}) {
        if (IsSame(account->installationToken, token)) return *account;
    }
    m_logger.Warning("{0} GetUserChoiceAsync - neither empty account carries this installation token", LogTag);
    return first;
}

Task<CloudSaveUserChoice> CloudSaveLoginFlow::GetUserChoiceAsync(UserInfo first, UserInfo second, CancellationToken token) {
    const UserInfo* accounts[] = {&first, &second};
    const AccountSaveInfo saves[] = {ReadSave(first), ReadSave(second)};
    // The merge deletes the account that is not chosen. If it is unknown whether an account has a save, that account is
    // chosen, so that no save is lost. The account of this device can be deleted: the device still has its save.
    const auto isOfDevice = [&](const UserInfo& account) { return account.userId == m_operations.UserId(); };
    for (const int unknown : {0, 1}) {
        if (accounts[unknown]->progress || isOfDevice(*accounts[unknown])) continue;
        if (!isOfDevice(*accounts[1 - unknown])) throw UnreadableSaveException();
        co_return PickAutomatically(*accounts[unknown], {}, "it is unknown whether this account has a save");
    }
    if (!saves[0].HasSave() && !saves[1].HasSave()) {
        co_return PickAutomatically(FindOurDeviceAccount(first, second), {}, "neither account has a save");
    }
    if (!saves[1].HasSave()) co_return PickAutomatically(first, saves[0], "the second account has no save");
    if (!saves[0].HasSave()) co_return PickAutomatically(second, saves[1], "the first account has no save");

    int32_t local = 0;
    try {
        local = FindLocalSide(saves[0], saves[1], m_operations.LocalPoint());
    } catch (const CloudSaveUnexpectedStateException&) {
        // It is unclear which save belongs to this device. The question to the player shows the older one as the save
        // on this device.
        m_errors.Report(std::current_exception());
        local = saves[1].timestamp < saves[0].timestamp ? 1 : 0;
    }
    const int32_t cloud = 1 - local;
    const bool isTooNew[] = {m_operations.NeedsNewerApp(saves[0].mergeState),
                             m_operations.NeedsNewerApp(saves[1].mergeState)};
    if (isTooNew[0] && isTooNew[1]) {
        co_await RefuseNewerApp("both accounts were written by a newer app, there is nothing to choose", token);
    }
    // The player may have progressed since the last upload of this device.
    const bool isOurs = IsSame(saves[local].mergeState->saveId, m_operations.SaveIdentifier());
    const CloudMergeState here = isOurs ? m_operations.BuildLocalState() : *saves[local].mergeState;
    while (true) {
        token.ThrowIfCancelled();
        const bool takesCloud =
            co_await Ask(m_player.RequestUserChoiceAsync(here, *saves[cloud].mergeState, saves[cloud].timestamp,
                                                         CloudSaveChoicePopupType::AccountConflict),
                         token);
        const int32_t chosen = takesCloud ? cloud : local;
        if (!isTooNew[chosen]) {
            m_analytics.ReportCloudStateRead(saves[chosen].mergeState->level, false);
            // The merge deletes the account that is not chosen, so its purchases are added to the save on this device.
            // If the player chose the cloud, the later download keeps these purchases.
            co_await ImportOrdersOf(accounts[1 - chosen]->Progress().mergeState);
            co_return CloudSaveUserChoice{*accounts[chosen], takesCloud};
        }
        m_logger.Warning("{0} GetUserChoiceAsync - the chosen account needs a newer app, asking again", LogTag);
        co_await Ask(m_player.ShowCloudNewerThanDeviceAsync(), token);
    }
}

}
