#pragma once

#include "Game/Services/Player/CloudSave/CloudSaveOperations.h"
#include "Game/Services/Player/CloudSave/TakenSave.h"
#include "Modules/User/UserService.h"

namespace Game::Services::CloudSave {

using Velmora::User::UserInfo;

// What a sign-in leads to.
enum class LoginResolution : int32_t {
    Done,
    UploadNeeded,
    HardRebootNeeded,  // the progress of the cloud is on the device
};

enum class ConflictOutcome : int32_t { Cloud, Device };

// The account that the player goes on with; none if they were not asked or gave no answer.
struct CloudSaveUserChoice {
    std::optional<UserInfo> account;
    // Its progress takes the place of what is on the device.
    bool shouldResolveAccount = false;
};

// Decides at a sign-in what becomes of the progress on the device and of that in the cloud. Where it isn't plain which one is
// the player's, the player is asked; nothing is overwritten before.
class CloudSaveLoginFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<LoginResolution> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token);
    // For an account that the player has chosen: its progress comes to the device.
    Engine::Task<LoginResolution> ResolveAccountAsync(Engine::CancellationToken token);
    // Between two accounts that turned out to be the same player's.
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
    // Saves the purchases of a cloud save that is about to be deleted: the game on this device gets them.
    Engine::Task<> TakeOrdersOf(std::string mergeState);
    Engine::Task<> RefuseNewerApp(const char* reason, Engine::CancellationToken token);
    Engine::Task<LoginResolution> ReplaceUnusableCloud(Engine::CancellationToken token);

    Engine::Task<LoginResolution> ApplyCloudAsync(Engine::CancellationToken token);
    Engine::Task<LoginResolution> DownloadAndApplyAsync(Engine::CancellationToken token);
    Engine::Task<std::optional<CloudResponseData>> DownloadWithRetryAsync(Engine::CancellationToken token);
    Engine::Task<ApplyResult> ApplyAsync(CloudResponseData cloud);

    // Asks the backend for the account's save, if the answer to the sign-in has not mentioned it.
    Engine::Task<Velmora::User::UserProgress> AskForProgress();

    // Throws a CloudSaveUnexpectedStateException if there is a save of which nobody can tell anything.
    AccountSaveInfo ReadSave(const UserInfo& account);
    CloudSaveUserChoice PickAutomatically(const UserInfo& account, const AccountSaveInfo& save, std::string_view reason);
    const UserInfo& FindOurDeviceAccount(const UserInfo& first, const UserInfo& second);

    CloudSaveOperations& m_operations = Get();
    ICloudSaveNotificationListener& m_player = Get();
    ICloudSaveClientDataProvider& m_data = Get();
    TakenSave& m_taken = Get();
    ICloudSaveAnalytics& m_analytics = Get();
    ICloudSaveErrorReporter& m_errors = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
