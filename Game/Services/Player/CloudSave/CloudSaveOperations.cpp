#include "Game/Services/Player/CloudSave/CloudSaveOperations.h"

#include <charconv>

#include "Engine/Compression/Gzip.h"
#include "Engine/Crypto/Base64.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Events/WaitAsync.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Connections/Device/ClientVersionProvider.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Login/InstallationTokenProvider.h"
#include "Modules/User/UserService.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;
using Storage::PlayerPrefsStorage;
using Velmora::CloudStorage::CloudProcessResult;
using Velmora::CloudStorage::CloudRetryConfig;
using Velmora::CloudStorage::ICloudStorage;

RECORD_MEMBERS_OF(UploadedMergeState, CloudMergeState, "Game.UploadedMergeState", givenOrders)
RECORD_MEMBERS(CloudUpdateDataRequest, "Game.CloudUpdateDataRequest", mergeState, progress)
RECORD_MEMBERS(CloudResponseData, "Game.CloudResponseData", mergeState, progress, timestamp)
RECORD_MEMBERS(CloudStateResponseData, "Game.CloudStateResponseData", timestamp, mergeState)

namespace {

constexpr const char* SyncPointKey = "cloudSave.syncPoint";
constexpr const char* UploadIdKey = "cloudSave.uploadId";
constexpr const char* UserIdKey = "cloudSave.userId";
constexpr const char* FallbackKey = "cloudSave.saveIdentifier";
// In bytes. Protects against decompression bombs.
constexpr size_t LargestProgress = 64 << 20;

struct SavedAt {
    int64_t timestamp = 0;
    RECORD(SavedAt);
};
RECORD_MEMBERS(SavedAt, "Game.CloudUpdateDataResponse", timestamp)

std::string NewId() {
    std::string id = Engine::Crypto::NewGuid();
    std::erase(id, '-');
    return id;
}

int64_t ParseTime(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n+"), text.size()));
    int64_t time = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), time);
    const bool hasMore =
        std::string_view(end, text.data() + text.size()).find_first_not_of(" \t\r\n") != std::string_view::npos;
    return error == std::errc() && !hasMore ? time : 0;
}

}

std::string Pack(std::string_view progressJson) {
    return Engine::Crypto::ToBase64(Engine::Compression::Gzip(progressJson, Engine::Compression::Smallest::Yes));
}

std::optional<std::string> Unpack(std::string_view payload) {
    const auto compressed = Engine::Crypto::FromBase64(payload);
    return compressed ? Engine::Compression::Gunzip(*compressed, LargestProgress) : std::nullopt;
}

CloudSaveOperations::CloudSaveOperations(Engine::Container& services) : ServiceUser(services), m_logger(Get()) {
    const auto& preferences = Get<PlayerPrefsStorage>();
    m_syncPoint = ParseTime(preferences.Load<std::string>(SyncPointKey));
    m_uploadId = preferences.Load<std::string>(UploadIdKey);
    m_userId = preferences.Load<int32_t>(UserIdKey);
}

void CloudSaveOperations::SetSyncPoint(int64_t timestamp) {
    Remember(timestamp, BelongToAnotherAccount() ? std::string() : m_uploadId);
    m_logger.Debug("{0} SetSyncPoint - '{1}'", LogTag, timestamp);
}

void CloudSaveOperations::SetUploadId(std::string uploadId) {
    Remember(BelongToAnotherAccount() ? 0 : m_syncPoint, std::move(uploadId));
    m_logger.Debug("{0} SetUploadId - '{1}'", LogTag, m_uploadId);
}

void CloudSaveOperations::Forget() {
    if (m_syncPoint != 0 || !m_uploadId.empty()) Remember(0, {});
}

Task<> CloudSaveOperations::OnNewGameAsync() {
    Forget();
    co_return;
}

// Saves the sync point, the upload id and their account together, so that they always match.
void CloudSaveOperations::Remember(int64_t syncPoint, std::string uploadId) {
    m_syncPoint = syncPoint;
    m_uploadId = std::move(uploadId);
    if (UserId() != 0) m_userId = UserId();
    auto& preferences = Get<Engine::Files::Preferences>();
    preferences.SetText(SyncPointKey, std::to_string(m_syncPoint));
    preferences.SetText(UploadIdKey, m_uploadId);
    preferences.SetInt(UserIdKey, m_userId);
    preferences.Save();
}

CloudSavePoint CloudSaveOperations::LocalPoint() {
    if (BelongToAnotherAccount()) return CloudSavePoint::Readable(SaveIdentifier(), {}, 0);
    return CloudSavePoint::Readable(SaveIdentifier(), m_uploadId, m_syncPoint);
}

const std::string& CloudSaveOperations::SaveIdentifier() {
    if (!m_saveIdentifier.empty()) return m_saveIdentifier;
    auto& preferences = Get<PlayerPrefsStorage>();
    // Other devices can read the merge state, but the installation token is a secret. So the id is a hash of the token.
    const std::string token = Get<Velmora::Login::InstallationTokenProvider>().GetToken();
    m_saveIdentifier =
        token.empty() ? preferences.Load<std::string>(FallbackKey) : Engine::Crypto::Sha256(token).substr(0, 32);
    if (m_saveIdentifier.empty()) {
        m_saveIdentifier = NewId();
        preferences.Save(FallbackKey, m_saveIdentifier);
    }
    return m_saveIdentifier;
}

Task<std::optional<int64_t>> CloudSaveOperations::SaveToCloudAsync(CloudUpdateDataRequest request) {
    const auto answer =
        co_await Get<ICloudStorage>().TrySave<SavedAt>("api/user-progress/update", std::move(request), CloudRetryConfig());
    if (answer.result == CloudProcessResult::SessionError) throw CloudSaveSessionException("upload");
    if (answer.result != CloudProcessResult::Success || !answer.data || answer.data->timestamp < 1) co_return std::nullopt;
    co_return answer.data->timestamp;
}

Task<CloudStorageResult<CloudResponseData>> CloudSaveOperations::LoadCloudDataAsync(CancellationToken token) {
    auto answer = co_await Get<ICloudStorage>().TryLoad<CloudResponseData>("api/user-progress/get", CloudRetryConfig(),
                                                                           std::move(token));
    if (answer.result == CloudProcessResult::SessionError) throw CloudSaveSessionException("download");
    co_return answer;
}

Task<std::optional<CloudStateResponseData>> CloudSaveOperations::GetLastServerSaveAsync() {
    auto answer =
        co_await Get<ICloudStorage>().TryLoad<CloudStateResponseData>("api/user-progress/get-state", CloudRetryConfig());
    if (answer.result == CloudProcessResult::SessionError) throw CloudSaveSessionException("state request");
    co_return answer.result == CloudProcessResult::Success ? std::move(answer.data) : std::nullopt;
}

int32_t CloudSaveOperations::UserId() const {
    const auto& account = Get<Velmora::User::UserService>().Account();
    return account ? account->userId : 0;
}

bool CloudSaveOperations::IsReachable() const {
    return Get<InternetReachability::IInternetReachabilityProvider>().IsReachable();
}

Task<> CloudSaveOperations::WaitForConnectivityAsync(CancellationToken token) {
    token.ThrowIfCancelled();
    if (IsReachable()) co_return;
    m_logger.Debug("{0} WaitForConnectivityAsync - offline, waiting for the network", LogTag);
    co_await Get<Engine::Frame>().Until([this] { return IsReachable(); }, std::move(token));
    m_logger.Debug("{0} WaitForConnectivityAsync - the network is back", LogTag);
}

std::optional<CloudMergeState> CloudSaveOperations::ReadCloudState(const std::string& mergeStateJson) {
    if (mergeStateJson.empty()) return std::nullopt;
    auto state = Engine::FromJson<CloudMergeState>(mergeStateJson);
    if (!state) {
        m_logger.Debug("{0} ReadCloudState - cannot read the cloud merge state, treating it as missing", LogTag);
        Get<ICloudSaveErrorReporter>().Report(
            CloudSaveUnexpectedStateException("[CloudSave] the merge state is not a JSON object"));
    } else if (IsSame(state->saveId, Get<Velmora::Login::InstallationTokenProvider>().GetToken())) {
        state->saveId = SaveIdentifier();  // older versions wrote the token itself
    }
    return state;
}

CloudSaveFlow CloudSaveOperations::ResolveFlow(const std::string& mergeStateJson, int64_t cloudTimestamp) {
    const auto state = ReadCloudState(mergeStateJson);
    const CloudSavePoint cloud = state ? CloudSavePoint::Readable(state->saveId, state->uploadId, cloudTimestamp)
                                 : mergeStateJson.empty() ? CloudSavePoint::Missing()
                                                          : CloudSavePoint::Unreadable();
    const CloudSavePoint local = LocalPoint();
    const CloudSaveFlow flow = Resolve(local, cloud);
    m_logger.Debug("{0} ResolveFlow - sync point '{1}', cloud '{2}', flow '{3}'", LogTag, local.timestamp, cloud.timestamp,
                   flow);
    return flow;
}

CloudMergeState CloudSaveOperations::BuildLocalState(std::string uploadId) {
    const auto [level, coins] = Get<ICloudSaveClientDataProvider>().GetMergeStateProgress();
    return {.level = level,
            .coins = coins,
            .clientVersion = Get<Device::ClientVersionProvider>().RawClientVersion(),
            .saveId = SaveIdentifier(),
            .uploadId = std::move(uploadId)};
}

bool CloudSaveOperations::NeedsNewerApp(const std::optional<CloudMergeState>& cloudState) {
    if (!cloudState) return false;
    const auto& versions = Get<Device::ClientVersionProvider>();
    const auto cloud = versions.TryParseVersion(cloudState->clientVersion);
    const auto ours = versions.TryGetClientVersion();
    if (!cloud || !ours) {
        m_logger.Warning(!cloud ? "{0} NeedsNewerApp - cannot parse the cloud version '{1}', treating it as not newer"
                                : "{0} NeedsNewerApp - cannot read the device version, treating the cloud as not newer",
                         LogTag, cloudState->clientVersion);
        return false;
    }
    if (*ours >= *cloud) return false;
    m_logger.Warning("{0} NeedsNewerApp - the cloud save comes from version '{1}', the device runs '{2}'", LogTag,
                     cloudState->clientVersion, versions.RawClientVersion());
    return true;
}

}
