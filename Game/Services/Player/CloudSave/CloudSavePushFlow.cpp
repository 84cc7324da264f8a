#include "Game/Services/Player/CloudSave/CloudSavePushFlow.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"

#include "Engine/Crypto/Hash.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/User/UserService.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;

Task<PushOutcome> CloudSavePushFlow::PushAsync(CloudSaveSessionContext& context, CancellationToken loginToken) {
    try {
        co_return co_await Push(context, std::move(loginToken));
    } catch (const CloudSaveSessionException&) {
        m_analytics.ReportUploadFailed(CloudSaveUploadFailure::Session);
        throw;
    } catch (const CloudSaveUnexpectedStateException&) {
        m_analytics.ReportUploadFailed(CloudSaveUploadFailure::UnexpectedState);
        throw;
    }
}

Task<PushOutcome> CloudSavePushFlow::Push(CloudSaveSessionContext& context, CancellationToken loginToken) {
    loginToken.ThrowIfCancelled();
    if (!m_operations.IsReachable()) m_analytics.ReportWaitedForNetwork();
    co_await m_operations.WaitForConnectivityAsync(loginToken);

    if (!m_pending) {
        const std::string progress = Get<ICloudSaveClientDataProvider>().CaptureProgress();
        if (progress.empty()) throw CloudSaveUnexpectedStateException("the game returned no progress to upload");
        std::string hash = Engine::Crypto::Sha256(progress);
        if (hash == context.lastConfirmedHash) {
            m_logger.Debug("{0} PushAsync - the snapshot matches the last confirmed upload, nothing to send", LogTag);
            co_return PushOutcome::NothingChanged;
        }
        m_pending = BuildUpload(progress, std::move(hash));
    }
    // If another account has been signed in meanwhile, the upload must not overwrite its save.
    if (m_operations.UserId() != context.userId) throw CloudSaveSessionException("upload");
    if (const auto time = co_await m_operations.SaveToCloudAsync(m_pending->request)) {
        co_return ConfirmUpload(context, *time);
    }
    co_return co_await CheckUploadOnServerAsync(context);
}

CloudSavePushFlow::PendingUpload CloudSavePushFlow::BuildUpload(const std::string& progressJson, std::string progressHash) {
    std::string id = Engine::Crypto::NewGuid();
    std::erase(id, '-');
    const UploadedMergeState state{m_operations.BuildLocalState(id), Get<ICloudSaveClientDataProvider>().GivenOrders()};
    PendingUpload upload{.request = {.mergeState = Engine::ToJson(state), .progress = Pack(progressJson)},
                         .progressHash = std::move(progressHash)};
    // The id is saved before the request, so that the next start of the game recognises the upload in the cloud.
    m_operations.SetUploadId(std::move(id));
    return upload;
}

PushOutcome CloudSavePushFlow::ConfirmUpload(CloudSaveSessionContext& context, int64_t timestamp) {
    context.lastConfirmedHash = m_pending->progressHash;
    context.refusedUploads = 0;
    context.uploadStatePoll.Reset();
    // Updates the account's merge state for the next comparison. Otherwise it would be as old as the last sign-in.
    auto& user = Get<Velmora::User::UserService>();
    if (auto account = user.Account(); account && account->userId == context.userId) {
        account->progress = {m_pending->request.mergeState, timestamp};
        user.UpdateAccount(std::move(account));
    }
    m_pending.reset();
    m_operations.SetSyncPoint(timestamp);
    m_logger.Debug("{0} PushAsync Success at '{1}'", LogTag, timestamp);
    m_analytics.ReportUploadConfirmed();
    return PushOutcome::Done;
}

Task<PushOutcome> CloudSavePushFlow::CheckUploadOnServerAsync(CloudSaveSessionContext& context) {
    while (true) {
        co_await m_operations.WaitForConnectivityAsync({});
        const auto last = co_await m_operations.GetLastServerSaveAsync();
        if (!last) {
            m_logger.Debug("{0} CheckUploadOnServerAsync - no answer yet, uploads stay blocked", LogTag);
            co_await Get<Engine::Frame>().Seconds(context.uploadStatePoll.NextDelay());
            continue;
        }
        const CloudSaveFlow flow = m_operations.ResolveFlow(last->mergeState, last->timestamp);
        switch (flow) {
            case CloudSaveFlow::CloudHasOurNewerSave:
                m_logger.Debug("{0} CheckUploadOnServerAsync - the save did arrive, confirmed at '{1}'", LogTag,
                               last->timestamp);
                co_return ConfirmUpload(context, last->timestamp);
            case CloudSaveFlow::CloudIsEmpty:
            case CloudSaveFlow::CloudIsUnreadable:
            case CloudSaveFlow::CloudMatchesDevice:
            case CloudSaveFlow::CloudMissedOurFirstPush:
                co_return RegisterRefusedUpload(context);
            default:
                throw CloudSaveUnexpectedStateException("the state request answered '" + std::string(Engine::NameOf(flow)) +
                                                        "' while an upload was still unconfirmed");
        }
    }
}

PushOutcome CloudSavePushFlow::RegisterRefusedUpload(CloudSaveSessionContext& context) {
    const int32_t most = std::max(1, Get<Configuration::SocialLoginConfig>().maxUploadAttempts);
    if (++context.refusedUploads < most) {
        m_logger.Debug("{0} CheckUploadOnServerAsync - the upload did not arrive, asking for a retry", LogTag);
        m_analytics.ReportUploadRejected();
        return PushOutcome::RetryNeeded;
    }
    m_logger.Warning("{0} BlockUploads - the upload limit is spent, uploads are off until the next login", LogTag);
    Get<ICloudSaveErrorReporter>().Report(CloudSaveUploadBlockedException());
    context.uploadsBlocked = true;
    context.uploadsBlockedRaised.Fire();
    return PushOutcome::Blocked;
}

}
