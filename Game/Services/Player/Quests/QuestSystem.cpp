/*
 * Connects the registered quests with their saved entries and reward appliers. Initialize restores
 * or unlocks each quest; after that, Fire passes events to active quests and stores their
 * progress, EvaluateAll completes them, and ClaimReward pays out, saves and tells the listeners.
 * Quests are held as plain pointers and the lists returned are copies, so filtering or sorting
 * them leaves the system's own order alone.
 */
#include "Game/Services/Player/Quests/QuestSystem.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

#include <algorithm>

namespace Game::Services::Quests {

// The status is stored as a number, so reordering QuestStatus would change the meaning of existing
// saves.
static Saves::QuestEntryData ToEntry(const QuestSaveData& save) {
    return {.questId = save.questId,
            .status = static_cast<int32_t>(save.status),
            .progress = save.progress,
            .stage = save.stage};
}

static auto FindEntry(std::vector<Saves::QuestEntryData>& entries, std::string_view questId) {
    return std::ranges::find_if(entries, [&](const auto& entry) { return entry.questId == questId; });
}

void QuestSystem::Initialize() {
    auto& entries = m_userData.Data<Saves::QuestsData>().entries;
    for (QuestBase* quest : m_quests) {
        const auto applier = std::ranges::find(m_rewardAppliers, quest->FeatureId(), &IQuestRewardApplier::FeatureId);
        // Without an applier for its feature, a quest can still be claimed, but no reward is
        // applied.
        if (applier != m_rewardAppliers.end()) quest->SetRewardApplier(*applier);

        const auto entry = FindEntry(entries, quest->Id());
        // A saved entry takes priority over CanUnlock: a quest saved as locked stays locked here
        // until UnlockQuests is called.
        if (entry != entries.end()) {
            quest->RestoreProgress({.questId = std::string(quest->Id()),
                                    .status = static_cast<QuestStatus>(entry->status),
                                    .progress = entry->progress,
                                    .stage = entry->stage});
        } else if (quest->CanUnlock()) {
            quest->Unlock();
        }
    }
}

std::vector<QuestBase*> QuestSystem::GetAll(FeatureId feature) const {
    std::vector<QuestBase*> quests = m_quests;
    if (feature) std::erase_if(quests, [&](const QuestBase* quest) { return quest->FeatureId() != *feature; });
    return quests;
}

std::vector<QuestBase*> QuestSystem::GetAll(FeatureId feature, QuestStatus status) const {
    std::vector<QuestBase*> quests = GetAll(feature);
    std::erase_if(quests, [&](const QuestBase* quest) { return quest->Status() != status; });
    return quests;
}

QuestBase* QuestSystem::GetById(std::string_view questId) const {
    const auto found = std::ranges::find(m_quests, questId, &QuestBase::Id);
    return found == m_quests.end() ? nullptr : *found;
}

std::vector<QuestBase*> QuestSystem::GetActiveSortedByPriority(FeatureId feature) const {
    std::vector<QuestBase*> quests = GetActive(feature);
    // Quests of equal priority keep the order in which they were registered.
    std::ranges::stable_sort(quests, std::greater(), &QuestBase::Priority);
    return quests;
}

std::vector<QuestBase*> QuestSystem::GetActiveSortedByProgressAndPriority(FeatureId feature) const {
    std::vector<QuestBase*> quests = GetActiveSortedByPriority(feature);
    // Keeps the priority order within both groups. High with progress 0, Normal with 0.5 and Low
    // with 0.2 become Normal, Low, High.
    std::ranges::stable_partition(quests, [](const QuestBase* quest) { return quest->GetNormalizedProgress() > 0; });
    return quests;
}

void QuestSystem::EvaluateAll(FeatureId feature) {
    for (QuestBase* quest : GetActive(feature)) quest->Evaluate();
}

void QuestSystem::ClaimReward(std::string_view questId) {
    QuestBase* quest = GetById(questId);
    // Claim leaves the completed status, so a second call for the same quest stops here and pays
    // nothing.
    if (!quest || quest->Status() != QuestStatus::Completed) return;
    quest->Claim();
    SaveAll();
    // Listeners see the quest after its reset: a repeatable one is already active again, a
    // one-time one is claimed.
    OnQuestClaimed.Fire(*quest);
}

void QuestSystem::UnlockQuests(FeatureId feature) {
    for (QuestBase* quest : GetAll(feature, QuestStatus::Locked)) {
        if (quest->CanUnlock()) quest->Unlock();
    }
    SaveAll();
}

void QuestSystem::DeactivateQuests(std::string_view feature) {
    for (QuestBase* quest : GetAll(feature)) quest->Deactivate();
    SaveAll();
}

void QuestSystem::ActivateQuests(std::string_view feature) {
    for (QuestBase* quest : GetAll(feature)) quest->Activate();
    SaveAll();
}

void QuestSystem::Save(std::span<const QuestSaveData> changed) {
    if (changed.empty()) return;
    auto& entries = m_userData.Data<Saves::QuestsData>().entries;
    // Replaces or adds only the entries of the given quests; the others stay as they were saved.
    for (const QuestSaveData& save : changed) {
        const auto entry = FindEntry(entries, save.questId);
        if (entry == entries.end()) {
            entries.push_back(ToEntry(save));
        } else {
            *entry = ToEntry(save);
        }
    }
    m_userData.SavePlayerData();
}

void QuestSystem::SaveAll() {
    auto& entries = m_userData.Data<Saves::QuestsData>().entries;
    // The list is rebuilt from the registered quests, so entries of quests that are not registered
    // are dropped.
    entries.clear();
    for (const QuestBase* quest : m_quests) entries.push_back(ToEntry(quest->CaptureProgress()));
    m_userData.SavePlayerData();
}

}
