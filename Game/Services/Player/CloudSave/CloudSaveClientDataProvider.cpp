#include "Game/Services/Player/CloudSave/CloudSaveClientDataProvider.h"

#include <algorithm>

#include "Engine/Records/AJson.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::CloudSave {

using Engine::Task;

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
struct OrdersSection {
    std::optional<Purchases::GivenOrdersData> givenOrders;
    RECORD(OrdersSection);
};
struct CloudSaveFormat {
    int32_t formatVersion = 0;
    RECORD(CloudSaveFormat);
};
struct CloudSaveProgress {
    int32_t formatVersion = 0;
    std::optional<UserDataSection> userDataSection;
    std::optional<LevelProgressSection> levelProgressSection;
    std::optional<RewardsSection> rewardsSection;
    std::optional<IapSection> iapSection;
    std::optional<OrdersSection> ordersSection;
    RECORD(CloudSaveProgress);
};

RECORD_MEMBERS(UserDataSection, "Game.Runtime.Services.CloudSave.Client.Model.UserDataSection", userData)
RECORD_MEMBERS(LevelProgressSection, "Game.Runtime.Services.CloudSave.Client.Model.LevelProgressSection", levelProgress)
RECORD_MEMBERS(RewardsSection, "Game.Runtime.Services.CloudSave.Client.Model.RewardsSection", pendingRewards)
RECORD_MEMBERS(IapSection, "Game.Runtime.Services.CloudSave.Client.Model.IapSection", iapTransactions)
RECORD_MEMBERS(OrdersSection, "Game.Runtime.Services.CloudSave.Client.Model.OrdersSection", givenOrders)
RECORD_MEMBERS(CloudSaveFormat, "Game.Runtime.Services.CloudSave.Client.Model.CloudSaveFormat", formatVersion)
RECORD_MEMBERS(CloudSaveProgress, "Game.Runtime.Services.CloudSave.Client.Model.CloudSaveProgress", formatVersion,
               userDataSection, levelProgressSection, rewardsSection, iapSection, ordersSection)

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
    co_await m_orders.WaitInitialization();
}

MergeStateProgress CloudSaveClientDataProvider::GetMergeStateProgress() const {
    using Rewards::RewardType::Coins;
    using RewardsBuffer::AddAmounts;
    int32_t coins = Get<Rewards::IRewardService>().GetBalance(Coins).count;
    for (const auto& award : m_userData.Data<Saves::PendingCoinAwardsData>().awards) coins = AddAmounts(coins, award.amount);
    for (const auto& reward : GetRewardsWithType(m_rewards.Data().rewards, Coins)) coins = AddAmounts(coins, reward.amount);
    return {m_userData.Data<Saves::UserProgressData>().currentLevel, coins};
}

bool CloudSaveClientDataProvider::IsOnboarding() const {
    const auto hasBrought = [](const Purchases::GivenOrder& order) { return !order.rewards.empty(); };
    if (std::ranges::any_of(m_orders.Data().orders, hasBrought)) return false;
    return m_userData.Data<Saves::UserProgressData>().currentLevel <=
           Get<Configuration::SocialLoginConfig>().onboardingMaxLevel;
}

// Writes the JSON directly, because copying all records into a CloudSaveProgress would be slow.
std::string CloudSaveClientDataProvider::CaptureProgress() const {
    const auto section = [](const char* name, const char* member, bool isLoaded, const auto& record) {
        return std::string(",\"") + name + "\":{\"" + member +
               "\":" + (isLoaded ? Engine::AJson::Serialize(record) : "null") + "}";
    };
    return "{\"formatVersion\":" + std::to_string(CurrentFormatVersion) +
           section("userDataSection", "userData", m_userData.IsLoaded(), m_userData.Data()) +
           section("levelProgressSection", "levelProgress", m_level.IsLoaded(), m_level.Data()) +
           section("rewardsSection", "pendingRewards", m_rewards.IsLoaded(), m_rewards.Data()) +
           section("iapSection", "iapTransactions", m_transactions.IsLoaded(), m_transactions.Data()) +
           (m_orders.Data().orders.empty() ? "" : section("ordersSection", "givenOrders", true, m_orders.Data())) + "}";
}

// Adds each order of `given` to `orders` if it is missing there, and its rewards to `rewards`.
static void AddUnknown(const std::vector<Purchases::GivenOrder>& given, Purchases::GivenOrdersData& orders,
                       RewardsBuffer::PendingRewardsData& rewards) {
    std::vector<Purchases::GivenOrder> unknown;
    for (const auto& order : given) {
        if (!orders.Contains(order.id)) {
            unknown.push_back(order);
        } else if (orders.orders.size() == Purchases::GivenOrdersData::MaxOrders) {
            // A full list drops its oldest orders. The orders in `unknown` are older than this known one, so the list
            // has probably dropped them. Their rewards must not be given twice.
            unknown.clear();
        }
    }
    for (auto& order : unknown) {
        for (const auto& reward : order.rewards) {
            // Bought moves are only valid in the level in which they were bought.
            if (reward.type == Rewards::RewardType::ReviveMoves) continue;
            RewardsBuffer::AddTo(rewards.rewards, {.type = reward.type, .amount = reward.amount});
        }
        orders.Add(std::move(order));
    }
}

void CloudSaveClientDataProvider::AddOwnOrders(CloudSaveProgress& progress) const {
    if (!progress.ordersSection) progress.ordersSection.emplace();
    if (!progress.rewardsSection) progress.rewardsSection.emplace();
    auto& orders = progress.ordersSection->givenOrders;
    auto& rewards = progress.rewardsSection->pendingRewards;
    if (!orders) orders.emplace();
    if (!rewards) rewards = m_rewards.Data();
    AddUnknown(m_orders.Data().orders, *orders, *rewards);
}

Task<> CloudSaveClientDataProvider::ImportOrdersAsync(std::vector<Purchases::GivenOrder> orders) {
    if (orders.empty()) co_return;
    AddUnknown(orders, m_orders.Data(), m_rewards.Data());
    co_await Storage::RecordSaver::SaveTogether({&m_orders.Saver(), &m_rewards.Saver()});
}

static bool IsPossible(const Saves::UserData& data) {
    constexpr int32_t HighestLevel = 1'000'000;
    const auto& [level, coins] = std::pair(data.userProgress.currentLevel, data.userProgress.coinsCount);
    return level >= 0 && level <= HighestLevel && coins >= 0;
}

template <class Section, class Service, class Record>
static Storage::RecordSaver::Replacement Choose(const std::optional<Section>& section,
                                                std::optional<Record> Section::* record, Service& service) {
    const bool hasRecord = section && (*section).*record;
    return {service.Saver(), hasRecord ? &*((*section).*record) : &service.Data()};
}

Task<ApplyResult> CloudSaveClientDataProvider::ApplyProgressAsync(std::string progressJson,
                                                                  std::optional<CloudMergeState> state) {
    CloudSaveProgress progress;
    try {
        // Read the version on its own first, because a newer version may have a different format.
        const int32_t version = Engine::AJson::Deserialize<CloudSaveFormat>(progressJson).formatVersion;
        if (version != CurrentFormatVersion) {
            m_logger.Error("{0} ApplyProgressAsync - unsupported format version {1}, expected {2}", ClientTag, version,
                           CurrentFormatVersion);
            co_return version > CurrentFormatVersion ? ApplyResult::TooNew : ApplyResult::Unusable;
        }
        progress = Engine::AJson::Deserialize<CloudSaveProgress>(progressJson);
        const auto& player = progress.userDataSection;
        if (!player || !player->userData || !IsPossible(*player->userData)) {
            m_logger.Error("{0} ApplyProgressAsync - the progress contains no valid player data", ClientTag);
            co_return ApplyResult::Unusable;
        }
        if (const int32_t level = player->userData->userProgress.currentLevel; state && state->level != level) {
            m_logger.Error("{0} ApplyProgressAsync - the progress is at level {1}, but its merge state says {2}", ClientTag,
                           level, state->level);
            co_return ApplyResult::Unusable;
        }
        AddOwnOrders(progress);
    } catch (const std::exception& error) {
        m_logger.Error("{0} ApplyProgressAsync - progress deserialize failed: {1}", ClientTag, error.what());
        co_return ApplyResult::Unusable;
    }
    const DownloadedSaveData taken{state ? std::move(state->uploadId) : std::string()};
    try {
        co_await Storage::RecordSaver::ReplaceTogether(
            {Choose(progress.userDataSection, &UserDataSection::userData, m_userData),
             Choose(progress.levelProgressSection, &LevelProgressSection::levelProgress, m_level),
             Choose(progress.rewardsSection, &RewardsSection::pendingRewards, m_rewards),
             Choose(progress.iapSection, &IapSection::iapTransactions, m_transactions),
             Choose(progress.ordersSection, &OrdersSection::givenOrders, m_orders),
             {m_taken.Saver(), &taken}});
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} ApplyProgressAsync - the progress could not be written", ClientTag);
        co_return ApplyResult::DeviceFailed;
    }
    co_return ApplyResult::Applied;
}

}
