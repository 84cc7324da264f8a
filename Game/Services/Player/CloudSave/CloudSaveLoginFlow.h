#pragma once

#include "Game/Services/Player/CloudSave/CloudSaveOperations.h"
#include "Game/Services/Player/CloudSave/DownloadedSave.h"
#include "Modules/User/UserService.h"

namespace Game::Services::CloudSave {

using Velmora::User::UserInfo;

enum class LoginResolution : int32_t {
    Done,
    UploadNeeded,
    HardRebootNeeded,  // the save from the cloud is on the device, and the game must restart
};

enum class ConflictOutcome : int32_t { Cloud, Device };

// The account to keep. Empty if there is no decision.
struct CloudSaveUserChoice {
    std::optional<UserInfo> account;
    // Whether the save of this account replaces the one on the device.
    bool shouldResolveAccount = false;
};

// Decides at a sign-in whether to keep the save on the device or the one in the cloud. Asks the player if that is not
// clear, and overwrites nothing before the answer.
class CloudSaveLoginFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<LoginResolution> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token);
    // Downloads the save of the account that the player has chosen.
    Engine::Task<LoginResolution> ResolveAccountAsync(Engine::CancellationToken token);
    // Decides which of two accounts to keep. The other account is deleted afterwards.
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second, Engine::CancellationToken token);

private:
    struct Cloud {
        std::string mergeState;
        std::optional<CloudMergeState> state;
        int64_t timestamp = 0;
    };

    Engine::Task<LoginResolution> ResolveConflictAsync(Cloud cloud, CloudSaveChoicePopupType type,
                                                       Engine::CancellationToken token);
    Engine::Task<ConflictOutcome> AskAsync(Cloud cloud, CloudSaveChoicePopupType type, Engine::CancellationToken token);
    // Adds the purchases in this merge state to the save on this device. Call this before the save that they come from
    // is deleted or replaced.
    Engine::Task<> ImportOrdersOf(std::string mergeState);
    Engine::Task<> RefuseNewerApp(const char* reason, Engine::CancellationToken token);
    Engine::Task<LoginResolution> ReplaceUnusableCloud(Engine::CancellationToken token);

    Engine::Task<LoginResolution> ApplyCloudAsync(Engine::CancellationToken token);
    Engine::Task<LoginResolution> DownloadAndApplyAsync(Engine::CancellationToken token);
    Engine::Task<std::optional<CloudResponseData>> DownloadWithRetryAsync(Engine::CancellationToken token);
    Engine::Task<ApplyResult> ApplyAsync(CloudResponseData cloud);

    Engine::Task<Velmora::User::UserProgress> AskForProgress();
    AccountSaveInfo ReadSave(const UserInfo& account);
    CloudSaveUserChoice PickAutomatically(const UserInfo& account, const AccountSaveInfo& save, std::string_view reason);
    const UserInfo& FindOurDeviceAccount(const UserInfo& first, const UserInfo& second);

    CloudSaveOperations& m_operations = Get();
    ICloudSaveNotificationListener& m_player = Get();
    ICloudSaveClientDataProvider& m_data = Get();
    DownloadedSave& m_taken = Get();
    ICloudSaveAnalytics& m_analytics = Get();
    ICloudSaveErrorReporter& m_errors = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
