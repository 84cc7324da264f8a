#include "Game/Town/MetaSaves.h"

#include "Game/Services/Foundation/Saves/Records/Meta.h"

namespace Game::Town {

std::optional<MetaState> MetaSaveRepository::TryLoad() {
    const auto& saved = m_userData.Data<Services::Saves::MetaData>();
    if (saved.version == 0) return std::nullopt;
    const MetaBalance& balance = m_regions.Balance();
    std::optional<ActiveRegionState> active;
    if (const std::string id = saved.activeRegionId.value_or(""); !id.empty()) {
        const RegionBalance* region = balance.Find(id);
        if (!region) {
            m_logger.Error("{0} save does not fit the balance - active region '{1}' is unknown", LogTag, id);
            return std::nullopt;
        }
        std::vector<ObjectState> objects;
        for (const auto& object : saved.objects) objects.push_back({object.objectId.value_or(""), object.purchasedSteps});
        active = CreateRegionState(*region, objects, saved.activeRegionCompleted);
    }
    std::vector<RegionRewardsState> rewards;
    for (const auto& entry : saved.rewards) {
        RegionRewardsState claimed{entry.regionId.value_or(""), entry.xpRewardsClaimedMask, entry.regionRewardsClaimed};
        if (!balance.Find(claimed.regionId)) continue;
        if (RegionRewardsState* same = FindById(rewards, &RegionRewardsState::regionId, claimed.regionId)) {
            *same = claimed;
        } else {
            rewards.push_back(claimed);
        }
    }
    return MetaState(saved.currentXp, std::move(active), std::move(rewards));
}

void MetaSaveRepository::Save(const MetaState& state) {
    auto& saved = m_userData.Data<Services::Saves::MetaData>();
    saved.version = CurrentVersion;
    saved.currentXp = state.currentXp;
    saved.activeRegionId = state.active ? std::optional(state.active->regionId) : std::nullopt;
    saved.activeRegionCompleted = state.active && state.active->isCompleted;
    saved.objects.clear();
    if (state.active) {
        for (const ObjectState& object : state.active->objects)
            saved.objects.push_back({object.objectId, object.purchasedSteps});
    }
    saved.rewards.clear();
    for (const RegionRewardsState& entry : state.rewards) {
        saved.rewards.push_back({entry.regionId, entry.xpRewardsClaimedMask, entry.regionRewardsClaimed});
    }
    m_userData.SavePlayerData();
}

void MetaRewardsService::Grant(std::span<const RewardGrant> grants) {
    for (const RewardGrant& grant : grants) {
        m_logger.Debug("{0} grant {1}", LogTag, ToString(grant));
        m_buffer.Add(grant.type, grant.amount, Services::RewardsBuffer::RewardOrigin::Common);
    }
    m_buffer.Save();
}

Engine::Task<> MetaRewardsService::SaveWithPlayer() {
    return Services::Storage::RecordSaver::SaveTogether({&m_userData.Saver(), &m_buffer.Saver()});
}

}
