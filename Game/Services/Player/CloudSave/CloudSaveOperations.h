#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Cancellation.h"
#include "Game/Services/Foundation/Saves/INewGameListener.h"
#include "Game/Services/Player/CloudSave/CloudSaveContracts.h"
#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::CloudSave {

using Velmora::CloudStorage::CloudStorageResult;

// The merge state as it is uploaded. It also contains the orders whose rewards the player has received. If another save
// replaces this one, the orders are added to the other save.
struct UploadedMergeState : CloudMergeState {
    std::vector<Purchases::GivenOrder> givenOrders;
    RECORD(UploadedMergeState);
};

struct CloudUpdateDataRequest {
    std::string mergeState;  // JSON
    std::string progress;    // packed
    RECORD(CloudUpdateDataRequest);
};

struct CloudResponseData {
    std::string mergeState;
    std::string progress;
    int64_t timestamp = 0;
    RECORD(CloudResponseData);
};

struct CloudStateResponseData {
    int64_t timestamp = 0;
    std::string mergeState;
    RECORD(CloudStateResponseData);
};

// The backend stores the progress compressed with gzip and encoded in Base64. Unpack returns nullopt if the payload is
// damaged or too large.
std::string Pack(std::string_view progressJson);
std::optional<std::string> Unpack(std::string_view payload);

// Calls the backend. Remembers the sync point and the id of the last upload, also after a restart.
class CloudSaveOperations : public Saves::INewGameListener, Engine::ServiceUser {
public:
    explicit CloudSaveOperations(Engine::Container& services);

    // The backend's timestamp of the last save on which device and backend agreed, or 0.
    int64_t SyncPoint() const { return m_syncPoint; }
    void SetSyncPoint(int64_t timestamp);
    // The id of the last upload that was prepared, whether or not it arrived.
    const std::string& UploadId() const { return m_uploadId; }
    void SetUploadId(std::string uploadId);
    // Resets the sync point and the upload id, as on a new device.
    void Forget();
    // Calls Forget, so that the next sign-in can restore the save from the cloud.
    Engine::Task<> OnNewGameAsync() override;
    // Identifies this device in the saves that it uploads.
    const std::string& SaveIdentifier();

    // These functions make one attempt each. They throw a CloudSaveSessionException if the session is no longer valid,
    // for example because another device has taken over the account. After other failures the result has no data.
    // SaveToCloudAsync returns the timestamp of the new save.
    Engine::Task<std::optional<int64_t>> SaveToCloudAsync(CloudUpdateDataRequest request);
    Engine::Task<CloudStorageResult<CloudResponseData>> LoadCloudDataAsync(Engine::CancellationToken token);
    Engine::Task<std::optional<CloudStateResponseData>> GetLastServerSaveAsync();

    // The account that is signed in, or 0.
    int32_t UserId() const;

    bool IsReachable() const;
    Engine::Task<> WaitForConnectivityAsync(Engine::CancellationToken token);

    // Nullopt if the text is empty or cannot be read.
    std::optional<CloudMergeState> ReadCloudState(const std::string& mergeStateJson);
    CloudSavePoint LocalPoint();
    CloudSaveFlow ResolveFlow(const std::string& mergeStateJson, int64_t cloudTimestamp);
    CloudMergeState BuildLocalState(std::string uploadId = {});
    bool NeedsNewerApp(const std::optional<CloudMergeState>& cloudState);

private:
    // The sync point and the upload id are only valid for the account with which they were saved.
    bool BelongToAnotherAccount() const { return m_userId != 0 && UserId() != 0 && m_userId != UserId(); }
    void Remember(int64_t syncPoint, std::string uploadId);

    Velmora::Logging::IGlobalLogger& m_logger;
    int64_t m_syncPoint = 0;
    std::string m_uploadId;
    int32_t m_userId = 0;  // the account of the sync point and the upload id; 0 if unknown, as in older saves
    std::string m_saveIdentifier;
};

}
