#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Cancellation.h"
#include "Game/Services/Foundation/Saves/INewGameListener.h"
#include "Game/Services/Player/CloudSave/CloudSaveContracts.h"
#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::CloudSave {

using Velmora::CloudStorage::CloudStorageResult;

// The merge state as it is uploaded. It lists the orders, so that another game can take them over when this one is deleted.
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

// Compressed text, as it travels.
std::string Pack(std::string_view progressJson);
std::optional<std::string> Unpack(std::string_view payload);

// The calls to the backend, and the two things by which the device remembers on what both have agreed.
class CloudSaveOperations : public Saves::INewGameListener, Engine::ServiceUser {
public:
    explicit CloudSaveOperations(Engine::Container& services);

    // The backend's time of the save that the device is known to hold; 0 if there is none.
    int64_t SyncPoint() const { return m_syncPoint; }
    void SetSyncPoint(int64_t timestamp);
    // Of the last upload that was made ready here.
    const std::string& UploadId() const { return m_uploadId; }
    void SetUploadId(std::string uploadId);
    // From then on the device knows nothing of the cloud's save, as a new one.
    void Forget();
    // The device has lost its game, which the cloud still has.
    Engine::Task<> OnNewGameAsync() override;
    // By which this device marks all that it writes.
    const std::string& SaveIdentifier();

    // Each is tried once. They throw a CloudSaveSessionException when the player went on elsewhere, and give nothing for all
    // else that fails. The first gives the time under which the save is kept; without a time there is no save.
    Engine::Task<std::optional<int64_t>> SaveToCloudAsync(CloudUpdateDataRequest request);
    Engine::Task<CloudStorageResult<CloudResponseData>> LoadCloudDataAsync(Engine::CancellationToken token);
    Engine::Task<std::optional<CloudStateResponseData>> GetLastServerSaveAsync();

    // Of the account that is signed in; 0 if there is none.
    int32_t UserId() const;

    bool IsReachable() const;
    Engine::Task<> WaitForConnectivityAsync(Engine::CancellationToken token);

    // Nothing if it cannot be read.
    std::optional<CloudMergeState> ReadCloudState(const std::string& mergeStateJson);
    CloudSavePoint LocalPoint();
    CloudSaveFlow ResolveFlow(const std::string& mergeStateJson, int64_t cloudTimestamp);
    CloudMergeState BuildLocalState(std::string uploadId = {});
    // Whether a later version of the game wrote it.
    bool NeedsNewerApp(const std::optional<CloudMergeState>& cloudState);

private:
    // With another account than the one that both are of, nothing has been agreed yet.
    bool AreOfAnotherAccount() const { return m_userId != 0 && UserId() != 0 && m_userId != UserId(); }
    void Remember(int64_t syncPoint, std::string uploadId);

    Velmora::Logging::IGlobalLogger& m_logger;
    int64_t m_syncPoint = 0;
    std::string m_uploadId;
    int32_t m_userId = 0;  // of former versions: 0
    std::string m_saveIdentifier;
};

}
