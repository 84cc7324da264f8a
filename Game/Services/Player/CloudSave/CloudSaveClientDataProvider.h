#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsDataStorage.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/CloudSave/CloudSaveContracts.h"
#include "Game/Services/Player/CloudSave/DownloadedSave.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::CloudSave {

// The player's progress as one document: the save, the level in play, the rewards that are pending, and what was
// bought.
//
//     {"formatVersion":1,"userDataSection":{"userData":{...}},"levelProgressSection":{"levelProgress":{...}},
//      "rewardsSection":{"pendingRewards":{...}},"iapSection":{"iapTransactions":{...}},
//      "ordersSection":{"givenOrders":{...}}}
//
// userDataSection is required. Any other section may be null or missing: the device keeps its own data for it.
// ordersSection is written only after a purchase. When a downloaded save replaces the one on this device, purchases
// that are missing in the download are added to it as pending rewards.
class CloudSaveClientDataProvider : public ICloudSaveClientDataProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    static constexpr int32_t CurrentFormatVersion = 1;

    std::vector<Engine::Subscription> OnProgressChanged(std::function<void()> handler) override;
    Engine::Task<> WaitUntilReadyAsync() override;
    MergeStateProgress GetMergeStateProgress() const override;
    bool IsOnboarding() const override;
    std::string CaptureProgress() const override;
    // Writes all parts in one step, or none. The running game keeps its old data until it ends, and can no longer
    // save it.
    Engine::Task<ApplyResult> ApplyProgressAsync(std::string progressJson,
                                                 std::optional<CloudMergeState> state = {}) override;
    const std::vector<Purchases::GivenOrder>& GivenOrders() const override { return m_orders.Data().orders; }
    Engine::Task<> ImportOrdersAsync(std::vector<Purchases::GivenOrder> orders) override;

private:
    void AddOwnOrders(struct CloudSaveProgress& progress) const;

    Saves::UserDataService& m_userData = Get();
    Levels::Progress::LevelSaveProgressService& m_level = Get();
    RewardsBuffer::RewardsDataStorage& m_rewards = Get();
    Purchases::IAPTransactionsRepository& m_transactions = Get();
    Purchases::GivenOrders& m_orders = Get();
    DownloadedSave& m_taken = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
