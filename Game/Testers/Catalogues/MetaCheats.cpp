#include "Game/Testers/Catalogues/MetaCheats.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/MetaGates.h"
#include "Game/Town/MetaSaves.h"
#include "Game/Town/MetaStore.h"

namespace Game::Testers {

using namespace Town;
using Services::Rewards::IRewardService;
using Services::Rewards::RewardType;

const ActiveRegionState* MetaCheatsService::TryGetActiveRegion() {
    const auto& active = Get<IMetaStore>().State().active;
    if (!active) m_logger.Warning("{0} cheat: there is no active region", LogTag);
    return active ? &*active : nullptr;
}

void MetaCheatsService::Report(const MetaOperationResult& result) {
    if (result.IsSuccess()) {
        m_logger.Information("{0} cheat: ok, grants: {1}", LogTag, result.grants.size());
    } else {
        m_logger.Warning("{0} cheat: rejected {1}", LogTag, ToString(result));
    }
}

int32_t MetaCheatsService::StarsBalance() const { return Get<IRewardService>().GetBalance(RewardType::Stars).count; }

void MetaCheatsService::EnterRegion() { Get<MetaFlowRequests>().EnterRegionRequested.Fire(); }
void MetaCheatsService::LeaveRegion() { Get<MetaFlowRequests>().LeaveRegionRequested.Fire(); }

void MetaCheatsService::LogGates() {
    const auto& unlock = Get<MetaUnlockGate>();
    m_logger.Information("{0} availability: {1}, unlocked: {2} (player level {3} of {4})", LogTag,
                         Get<MetaAvailability>().State(), unlock.IsUnlocked(), unlock.CurrentLevel(), unlock.UnlockLevel());
}

void MetaCheatsService::AddStars(int32_t amount) {
    Get<IRewardService>().Give(RewardGrant{RewardType::Stars, amount}, {.source = "cheat", .placement = "meta_debug"});
    m_logger.Information("{0} cheat: +{1} stars, balance: {2}", LogTag, amount, StarsBalance());
}

void MetaCheatsService::PurchaseLeastBuiltObject() {
    const ActiveRegionState* region = TryGetActiveRegion();
    if (!region) return;
    const auto least = std::ranges::min_element(region->objects, {}, &ObjectState::purchasedSteps);
    if (least == region->objects.end()) return m_logger.Warning("{0} cheat: active region has no objects", LogTag);
    Report(m_service.PurchaseObject(region->regionId, least->objectId));
}

void MetaCheatsService::ClaimNextXpReward() {
    const ActiveRegionState* region = TryGetActiveRegion();
    if (!region) return;
    const RegionBalance* balance = Get<MetaConfigStore>().Balance().Find(region->regionId);
    if (!balance) return m_logger.Warning("{0} cheat: no balance for region {1}", LogTag, region->regionId);
    const RegionRewardsState* rewards = Get<IMetaStore>().State().FindRewards(region->regionId);
    for (int32_t i = 0; i < static_cast<int32_t>(balance->xpRewards.size()); ++i) {
        if (!rewards->IsXpRewardClaimed(i)) return Report(m_service.ClaimXpReward(region->regionId, i));
    }
    m_logger.Warning("{0} cheat: all xp rewards of {1} are claimed", LogTag, region->regionId);
}

void MetaCheatsService::ClaimRegionReward() {
    if (const auto* region = TryGetActiveRegion()) Report(m_service.ClaimRegionReward(region->regionId));
}

void MetaCheatsService::CompleteRegion() {
    if (const auto* region = TryGetActiveRegion()) Report(m_service.CompleteRegion(region->regionId));
}

void MetaCheatsService::ResetProgress() {
    Get<FrozenRegionBalanceRepository>().Clear();
    MetaState state = CreateInitialState(Get<MetaConfigStore>().Balance());
    Get<MetaSaveRepository>().Save(state);
    Get<IMetaStore>().Publish(std::move(state));
    m_logger.Information("{0} cheat: progress reset", LogTag);
}

void MetaCheatsService::LogState() {
    m_logger.Information("{0} stars: {1}, {2}", LogTag, StarsBalance(), ToString(Get<IMetaStore>().State()));
}

void MetaCheatsService::LogActiveRegion() {
    m_logger.Information("{0} {1}", LogTag, Get<IMetaStore>().ToStringActiveRegion());
}

void MetaCheatsService::LogFrozenRegions() {
    const auto& regions = Get<FrozenRegionBalanceRepository>().Regions();
    if (regions.empty()) return m_logger.Information("{0} no frozen regions", LogTag);
    for (const auto& [balance, assets] : regions) {
        m_logger.Information("{0} frozen region {1}: {2} object(s), scene={3}, background={4}, progress={5}", LogTag,
                             balance.regionId, balance.objects.size(), assets.sceneAssetKey, assets.backgroundAssetKey,
                             assets.progressAssetKey);
    }
}

static constexpr Cheat Meta[] = {
    {"Enter Region", [](Tester& t) { MetaCheatsService(t.Services()).EnterRegion(); }},
    {"Leave Region", [](Tester& t) { MetaCheatsService(t.Services()).LeaveRegion(); }},
    {"Log Gates", [](Tester& t) { MetaCheatsService(t.Services()).LogGates(); }},
    {"Add Stars (+10)", [](Tester& t) { MetaCheatsService(t.Services()).AddStars(10); }},
    {"Add Stars (+100)", [](Tester& t) { MetaCheatsService(t.Services()).AddStars(100); }},
    {"Purchase Least Built Object", [](Tester& t) { MetaCheatsService(t.Services()).PurchaseLeastBuiltObject(); }},
    {"Claim Next Xp Reward", [](Tester& t) { MetaCheatsService(t.Services()).ClaimNextXpReward(); }},
    {"Claim Region Reward", [](Tester& t) { MetaCheatsService(t.Services()).ClaimRegionReward(); }},
    {"Complete Region", [](Tester& t) { MetaCheatsService(t.Services()).CompleteRegion(); }},
    {"Reset Progress", [](Tester& t) { MetaCheatsService(t.Services()).ResetProgress(); }},
    {"Log State", [](Tester& t) { MetaCheatsService(t.Services()).LogState(); }},
    {"Log Active Region", [](Tester& t) { MetaCheatsService(t.Services()).LogActiveRegion(); }},
    {"Log Frozen Regions", [](Tester& t) { MetaCheatsService(t.Services()).LogFrozenRegions(); }},
};

CheatCatalog MetaCheats() { return {CheatGroup::Meta, Meta}; }

}
