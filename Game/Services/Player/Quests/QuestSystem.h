#pragma once

#include <optional>
#include <span>

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Quests/Quest.h"

namespace Game::Services::Quests {

// No feature has quests yet. Functions with an optional `feature` apply to the quests of all features if it is not set.
class QuestSystem {
public:
    using FeatureId = std::optional<std::string_view>;

    QuestSystem(std::vector<QuestBase*> quests, std::vector<IQuestRewardApplier*> rewardAppliers,
                Saves::UserDataService& userData)
        : m_quests(std::move(quests)), m_rewardAppliers(std::move(rewardAppliers)), m_userData(userData) {}

    // Call this after the save has been loaded.
    void Initialize();

    std::vector<QuestBase*> GetAll(FeatureId feature = {}) const;
    std::vector<QuestBase*> GetActive(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Active); }
    std::vector<QuestBase*> GetPendingClaim(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Completed); }
    std::vector<QuestBase*> GetClaimed(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Claimed); }
    std::vector<QuestBase*> GetInactive(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Inactive); }
    QuestBase* GetById(std::string_view questId) const;
    bool HasPendingRewards(FeatureId feature = {}) const { return !GetPendingClaim(feature).empty(); }
    // Both lists are sorted by priority, highest first. In the second list, quests with progress come first.
    std::vector<QuestBase*> GetActiveSortedByPriority(FeatureId feature = {}) const;
    std::vector<QuestBase*> GetActiveSortedByProgressAndPriority(FeatureId feature = {}) const;

    // Completes the active quests that the player has fulfilled, but does not save. Call it after `Fire`.
    void EvaluateAll(FeatureId feature = {});
    void ClaimReward(std::string_view questId);
    // Activates the locked quests that are available now.
    void UnlockQuests(FeatureId feature = {});
    // In these two functions, an empty `feature` selects only the quests that belong to no feature.
    void DeactivateQuests(std::string_view feature);
    void ActivateQuests(std::string_view feature);

    Engine::Signal<QuestBase&> OnQuestClaimed;

    template <class Payload>
    void Fire(const Payload& payload) {
        std::vector<QuestSaveData> changed;
        for (QuestBase* quest : GetActive()) {
            auto* trigger = dynamic_cast<IQuestTriggerWithPayload<Payload>*>(quest);
            if (!trigger) continue;
            trigger->OnTrigger(payload);
            changed.push_back(quest->CaptureProgress());
        }
        Save(changed);
    }

private:
    std::vector<QuestBase*> GetAll(FeatureId feature, QuestStatus status) const;
    void Save(std::span<const QuestSaveData> changed);
    void SaveAll();

    std::vector<QuestBase*> m_quests;
    std::vector<IQuestRewardApplier*> m_rewardAppliers;
    Saves::UserDataService& m_userData;
};

}
