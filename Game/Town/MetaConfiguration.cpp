#include "Game/Town/MetaConfiguration.h"

#include <stdexcept>

#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Configuration/Sections/Meta.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Meta.h"
#include "Modules/Logging/Fill.h"

namespace Game::Town {

using namespace Services::Saves;
using Services::Configuration::MetaRegionBalanceConfig;
using Velmora::Logging::Fill;

static RegionAssetType ParseAssetType(std::string_view name) {
    return name == Engine::NameOf(RegionAssetType::Addressable) ? RegionAssetType::Addressable
                                                                : RegionAssetType::FeatureAsset;
}

RegionAssetConfig::RegionAssetConfig(std::string scene, std::string background, std::string progress, RegionAssetType type)
    : sceneAssetKey(std::move(scene)), backgroundAssetKey(std::move(background)), progressAssetKey(std::move(progress)),
      assetType(type) {
    if (sceneAssetKey.empty()) throw std::invalid_argument("Scene asset key is required");
    if (backgroundAssetKey.empty()) throw std::invalid_argument("Background asset key is required");
    if (progressAssetKey.empty()) throw std::invalid_argument("Progress asset key is required");
}

static void Put(std::vector<ObjectBalance>& objects, ObjectBalance object) {
    if (ObjectBalance* same = FindById(objects, &ObjectBalance::objectId, object.objectId)) {
        *same = std::move(object);
    } else {
        objects.push_back(std::move(object));
    }
}

static MetaRegionConfigBundle ToBundle(const std::string& regionId, const MetaRegionBalanceConfig& config) {
    std::vector<ObjectBalance> objects;
    for (const auto& object : config.objects) {
        ObjectBalance balance{.objectId = object.objectId};
        for (const auto& step : object.steps) {
            auto& added = balance.steps.emplace_back(ObjectStepBalance{step.costStars, step.rewardXp, {}});
            for (const auto& requirement : step.requires_)
                added.requires_.push_back({requirement.objectId, requirement.step});
        }
        Put(objects, std::move(balance));
    }
    std::vector<XpRewardBalance> xpRewards;
    for (const auto& reward : config.xpRewards) xpRewards.push_back({reward.requiredXp, reward.rewards});
    return {RegionBalance(regionId, std::move(objects), std::move(xpRewards), config.regionRewards),
            RegionAssetConfig(config.regionAssetKey, config.backgroundAssetKey, config.progressAssetKey,
                              ParseAssetType(config.assetType))};
}

std::vector<MetaRegionConfigBundle> RemoteMetaRegionConfigSource::GetRegions() const {
    const auto& table = m_balance;
    if (table.keys.size() != table.configs.size()) {
        throw std::runtime_error(Fill("Meta region balance config table is malformed: {0} keys but {1} configs.",
                                      {table.keys.size(), table.configs.size()}));
    }
    std::vector<MetaRegionConfigBundle> regions;
    for (const auto& entry : m_catalog.regions) {
        const auto key = std::find(table.keys.rbegin(), table.keys.rend(), entry.configRef);
        if (key == table.keys.rend()) {
            throw std::runtime_error("Meta region config ref '" + entry.configRef + "' declared for region '" +
                                     entry.regionId + "' was not found among meta region balance configs.");
        }
        regions.push_back(ToBundle(entry.regionId, table.configs[table.keys.rend() - key - 1]));
    }
    return regions;
}

std::vector<MetaRegionConfigBundle> DebugMetaRegionConfigSource::GetRegions() const {
    using enum Services::Rewards::RewardType;
    return {{RegionBalance("region_1",
                           {{"house", {{2, 16, {}}, {3, 20, {}}}},
                            {"office", {{2, 14, {}}, {3, 18, {}}}},
                            {"apartment_building", {{2, 12, {{"house", 1}}}, {3, 18, {{"house", 2}}}}},
                            {"school", {{3, 16, {{"office", 1}}}, {4, 20, {}}}},
                            {"kindergarten", {{4, 20, {{"school", 1}}}, {5, 24, {}}}}},
                           {{20, {{Coins, 100}}}, {50, {{Hint, 1}}}, {80, {{Coins, 300}, {Undo, 2}}}}, {{Coins, 1000}}),
             RegionAssetConfig("region_1", "region_1", "region_1", RegionAssetType::Addressable)},
            {RegionBalance("region_2", {{"bridge", {{10, 20, {}}, {20, 40, {}}}}, {"statue", {{15, 30, {{"bridge", 1}}}}}},
                           {{30, {{Coins, 200}}}, {90, {{Joker, 1}}}}, {{Coins, 2000}}),
             RegionAssetConfig("region_2", "region_2", "region_2", RegionAssetType::FeatureAsset)}};
}

static std::vector<FrozenRewardGrantData> ToData(const std::vector<RewardGrant>& grants) {
    std::vector<FrozenRewardGrantData> saved;
    for (const RewardGrant& grant : grants) saved.push_back({static_cast<int32_t>(grant.type), grant.amount});
    return saved;
}

static std::vector<RewardGrant> FromData(const std::vector<FrozenRewardGrantData>& saved) {
    std::vector<RewardGrant> grants;
    for (const auto& grant : saved) {
        grants.push_back({static_cast<Services::Rewards::RewardType>(grant.type), grant.amount});
    }
    return grants;
}

static FrozenRegionBalanceData ToData(const RegionBalance& balance, const RegionAssetConfig& assets) {
    FrozenRegionBalanceData saved{.regionId = balance.regionId,
                                  .completeRewards = ToData(balance.completeRewards),
                                  .sceneAssetKey = assets.sceneAssetKey,
                                  .backgroundAssetKey = assets.backgroundAssetKey,
                                  .progressAssetKey = assets.progressAssetKey,
                                  .assetType = std::string(Engine::NameOf(assets.assetType))};
    for (const ObjectBalance& object : balance.objects) {
        auto& savedObject = saved.objects.emplace_back(FrozenObjectBalanceData{.objectId = object.objectId});
        for (const ObjectStepBalance& step : object.steps) {
            auto& savedStep = savedObject.steps.emplace_back(FrozenObjectStepData{step.costStars, step.rewardXp, {}});
            for (const auto& requirement : step.requires_)
                savedStep.requires_.push_back({requirement.objectId, requirement.step});
        }
    }
    for (const XpRewardBalance& reward : balance.xpRewards) {
        saved.xpRewards.push_back({reward.requiredXp, ToData(reward.rewards)});
    }
    return saved;
}

static MetaRegionConfigBundle FromData(const FrozenRegionBalanceData& saved) {
    std::vector<ObjectBalance> objects;
    for (const auto& savedObject : saved.objects) {
        ObjectBalance& object = objects.emplace_back(ObjectBalance{.objectId = savedObject.objectId.value_or("")});
        for (const auto& savedStep : savedObject.steps) {
            auto& step = object.steps.emplace_back(ObjectStepBalance{savedStep.costStars, savedStep.rewardXp, {}});
            for (const auto& requirement : savedStep.requires_) {
                step.requires_.push_back({requirement.objectId.value_or(""), requirement.step});
            }
        }
    }
    std::vector<XpRewardBalance> xpRewards;
    for (const auto& reward : saved.xpRewards) xpRewards.push_back({reward.requiredXp, FromData(reward.rewards)});
    return {RegionBalance(saved.regionId.value_or(""), std::move(objects), std::move(xpRewards),
                          FromData(saved.completeRewards)),
            RegionAssetConfig(saved.sceneAssetKey.value_or(""), saved.backgroundAssetKey.value_or(""),
                              saved.progressAssetKey.value_or(""), ParseAssetType(saved.assetType.value_or("")))};
}

const std::vector<MetaRegionConfigBundle>& FrozenRegionBalanceRepository::Regions() {
    if (!m_regions) {
        std::vector<MetaRegionConfigBundle> regions;
        for (const auto& saved : m_userData.Data<Services::Saves::MetaData>().frozenRegions)
            regions.push_back(FromData(saved));
        m_regions = std::move(regions);
    }
    return *m_regions;
}

const MetaRegionConfigBundle* FrozenRegionBalanceRepository::TryGet(std::string_view regionId) {
    const auto& regions = Regions();
    const auto found = std::find_if(regions.rbegin(), regions.rend(), [&](const MetaRegionConfigBundle& region) {
        return region.balance.regionId == regionId;
    });
    return found == regions.rend() ? nullptr : &*found;
}

void FrozenRegionBalanceRepository::FreezeIfAbsent(const RegionBalance& balance, const RegionAssetConfig& assets) {
    if (TryGet(balance.regionId)) return;
    m_regions->push_back({balance, assets});
    m_userData.Data<Services::Saves::MetaData>().frozenRegions.push_back(ToData(balance, assets));
    m_logger.Debug("{0} froze region {1} ({2} object(s))", LogTag, balance.regionId, balance.objects.size());
}

void FrozenRegionBalanceRepository::Clear() {
    m_regions.emplace();
    m_userData.Data<Services::Saves::MetaData>().frozenRegions.clear();
    m_logger.Debug("{0} cleared all frozen regions", LogTag);
}

const MetaBalance& MetaConfigStore::Balance() {
    if (m_balance) return *m_balance;
    MetaBalance balance{.unlockLevel = m_source.UnlockLevel()};
    std::map<std::string, RegionAssetConfig, std::less<>> assets;
    for (const MetaRegionConfigBundle& region : m_frozen.Regions()) {
        balance.regions.push_back(region.balance);
        assets.insert_or_assign(region.balance.regionId, region.assets);
    }
    for (MetaRegionConfigBundle& region : m_source.GetRegions()) {
        if (m_frozen.TryGet(region.balance.regionId)) continue;
        assets.insert_or_assign(region.balance.regionId, region.assets);
        balance.regions.push_back(std::move(region.balance));
    }
    m_assets = std::move(assets);
    return m_balance.emplace(std::move(balance));
}

const RegionAssetConfig* MetaConfigStore::FindAssets(std::string_view regionId) {
    Balance();
    const auto found = m_assets.find(regionId);
    return found == m_assets.end() ? nullptr : &found->second;
}

void MetaRegionBalanceFreezer::Freeze(std::string_view regionId) {
    const RegionBalance* balance = m_regions.Balance().Find(regionId);
    if (!balance) return m_logger.Warning("{0} freeze skipped: no live balance for region {1}", LogTag, regionId);
    const RegionAssetConfig* assets = m_regions.FindAssets(regionId);
    if (!assets) return m_logger.Warning("{0} freeze skipped: no assets for region {1}", LogTag, regionId);
    m_frozen.FreezeIfAbsent(*balance, *assets);
}

}
