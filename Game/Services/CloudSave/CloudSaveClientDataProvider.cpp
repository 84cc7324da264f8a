#include "Game/Services/CloudSave/CloudSaveClientDataProvider.h"

#include "Engine/Records/AJson.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Rewards/IRewardService.h"

namespace Game::Services::CloudSave {

using Engine::Task;

static constexpr std::string_view ClientTag = "[CloudSaveClient]";

struct UserDataSection {
    std::optional<Saves::UserData> userData;
    RECORD(UserDataSection);
};
struct LevelProgressSection {
    std::optional<Levels::Progress::LevelProgressData> levelProgress;
    RECORD(LevelProgressSection);
};
struct RewardsSection {
    std::optional<RewardsBuffer::PendingRewardsData> pendingRewards;
    RECORD(RewardsSection);
};
struct IapSection {
    std::optional<Purchases::IAPTransactionsData> iapTransactions;
    RECORD(IapSection);
};
struct CloudSaveProgress {
    int32_t formatVersion = 0;
    std::optional<UserDataSection> userDataSection;
    std::optional<LevelProgressSection> levelProgressSection;
    std::optional<RewardsSection> rewardsSection;
    std::optional<IapSection> iapSection;
    RECORD(CloudSaveProgress);
};

RECORD_MEMBERS(UserDataSection, "Game.Runtime.Services.CloudSave.Client.Model.UserDataSection", userData)
RECORD_MEMBERS(LevelProgressSection, "Game.Runtime.Services.CloudSave.Client.Model.LevelProgressSection", levelProgress)
RECORD_MEMBERS(RewardsSection, "Game.Runtime.Services.CloudSave.Client.Model.RewardsSection", pendingRewards)
RECORD_MEMBERS(IapSection, "Game.Runtime.Services.CloudSave.Client.Model.IapSection", iapTransactions)
RECORD_MEMBERS(CloudSaveProgress, "Game.Runtime.Services.CloudSave.Client.Model.CloudSaveProgress", formatVersion,
               userDataSection, levelProgressSection, rewardsSection, iapSection)

std::vector<Engine::Subscription> CloudSaveClientDataProvider::OnProgressChanged(std::function<void()> handler) {
    std::vector<Engine::Subscription> changes;
    changes.push_back(m_userData.OnDataChanged(handler));
    changes.push_back(m_level.OnDataChanged(handler));
    changes.push_back(m_rewards.OnDataChanged(handler));
    changes.push_back(m_transactions.OnDataChanged(handler));
    return changes;
}

Task<> CloudSaveClientDataProvider::WaitUntilReadyAsync() {
    co_await m_userData.WaitInitialization();
    co_await m_level.WaitInitialization();
    co_await m_rewards.WaitInitialization();
    co_await m_transactions.WaitInitialization();
}

MergeStateProgress CloudSaveClientDataProvider::GetMergeStateProgress() const {
    return {m_userData.Data().userProgress.currentLevel,
            Get<Rewards::IRewardService>().GetBalance(Rewards::RewardType::Coins).count};
}

bool CloudSaveClientDataProvider::IsOnboarding() const {
    return m_userData.Data().userProgress.currentLevel <=
           Get<Configuration::GameplayRemoteConfigs>().socialLogin.onboardingMaxLevel;
}

// Written from the records themselves: copies of them would cost more than the text.
std::string CloudSaveClientDataProvider::CaptureProgress() const {
    const auto section = [](const char* name, const char* member, bool isLoaded, const auto& record) {
        return std::string(",\"") + name + "\":{\"" + member +
               "\":" + (isLoaded ? Engine::AJson::Serialize(record) : "null") + "}";
    };
    return "{\"formatVersion\":" + std::to_string(CurrentFormatVersion) +
           section("userDataSection", "userData", m_userData.IsLoaded(), m_userData.Data()) +
           section("levelProgressSection", "levelProgress", m_level.IsLoaded(), m_level.Data()) +
           section("rewardsSection", "pendingRewards", m_rewards.IsLoaded(), m_rewards.Data()) +
           section("iapSection", "iapTransactions", m_transactions.IsLoaded(), m_transactions.Data()) + "}";
}

namespace {

// A part of the device's progress that takes the place of the former one, which comes back unless it is kept.
template <class Service, class Record>
class Replaced {
public:
    Replaced(Service& service, std::optional<Record>* record, std::vector<Storage::RecordSaver*>& savers)
        : m_service(service) {
        if (!record || !*record) return;
        m_former.emplace(std::exchange(service.Data(), std::move(**record)));
        savers.push_back(&service.Saver());
    }
    ~Replaced() {
        if (m_former) m_service.Data() = std::move(*m_former);
    }
    void Keep() { m_former.reset(); }

private:
    Service& m_service;
    std::optional<Record> m_former;
};

}

Task<ApplyResult> CloudSaveClientDataProvider::ApplyProgressAsync(std::string progressJson) {
    CloudSaveProgress progress;
    try {
        progress = Engine::AJson::Deserialize<CloudSaveProgress>(progressJson);
    } catch (const std::exception& error) {
        m_logger.Error("{0} ApplyProgressAsync - progress deserialize failed: {1}", ClientTag, error.what());
        co_return ApplyResult::Unusable;
    }
    if (progress.formatVersion != CurrentFormatVersion) {
        m_logger.Error("{0} ApplyProgressAsync - unsupported format version {1}, expected {2}", ClientTag,
                       progress.formatVersion, CurrentFormatVersion);
        co_return progress.formatVersion > CurrentFormatVersion ? ApplyResult::TooNew : ApplyResult::Unusable;
    }

    std::vector<Storage::RecordSaver*> savers;
    Replaced<Saves::UserDataService, Saves::UserData> userData(
        m_userData, progress.userDataSection ? &progress.userDataSection->userData : nullptr, savers);
    Replaced<Levels::Progress::LevelSaveProgressService, Levels::Progress::LevelProgressData> level(
        m_level, progress.levelProgressSection ? &progress.levelProgressSection->levelProgress : nullptr, savers);
    Replaced<RewardsBuffer::RewardsDataStorage, RewardsBuffer::PendingRewardsData> rewards(
        m_rewards, progress.rewardsSection ? &progress.rewardsSection->pendingRewards : nullptr, savers);
    Replaced<Purchases::IAPTransactionsDataService, Purchases::IAPTransactionsData> transactions(
        m_transactions, progress.iapSection ? &progress.iapSection->iapTransactions : nullptr, savers);
    try {
        if (!savers.empty()) co_await Storage::RecordSaver::SaveTogether(savers);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} ApplyProgressAsync - the progress could not be written", ClientTag);
        co_return ApplyResult::DeviceFailed;
    }
    userData.Keep();
    level.Keep();
    rewards.Keep();
    transactions.Keep();
    co_return ApplyResult::Applied;
}

}
