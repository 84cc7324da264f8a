#pragma once

#include <optional>
#include <span>

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Quests/Quest.h"

namespace Game::Services::Quests {

// Runs the quests of all features and keeps their progress. No feature of the game has quests yet; `InstallQuestSystem` is for
// the first that does. Functions without a feature mean all of them.
class QuestSystem {
public:
    using FeatureId = std::optional<std::string_view>;

    QuestSystem(std::vector<QuestBase*> quests, std::vector<IQuestRewardApplier*> rewardAppliers,
                Saves::UserDataService& userData)
        : m_quests(std::move(quests)), m_rewardAppliers(std::move(rewardAppliers)), m_userData(userData) {}

    // Once the save is loaded.
    void Initialize();

    std::vector<QuestBase*> GetAll(FeatureId feature = {}) const;
    std::vector<QuestBase*> GetActive(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Active); }
    std::vector<QuestBase*> GetPendingClaim(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Completed); }
    std::vector<QuestBase*> GetClaimed(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Claimed); }
    std::vector<QuestBase*> GetInactive(FeatureId feature = {}) const { return GetAll(feature, QuestStatus::Inactive); }
    // Null if there is none.
    QuestBase* GetById(std::string_view questId) const;
    bool HasPendingRewards(FeatureId feature = {}) const { return !GetPendingClaim(feature).empty(); }
    // The most important ones first, and in the other list those that have begun before the rest.
    std::vector<QuestBase*> GetActiveSortedByPriority(FeatureId feature = {}) const;
    std::vector<QuestBase*> GetActiveSortedByProgressAndPriority(FeatureId feature = {}) const;

    // Looks which active quests are fulfilled.
    void EvaluateAll(FeatureId feature = {});
    // Gives the reward of a completed quest.
    void ClaimReward(std::string_view questId);
    // Begins locked quests that the player may begin now.
    void UnlockQuests(FeatureId feature = {});
    // These two want a feature: without one they take the quests that belong to none.
    void DeactivateQuests(std::string_view feature);
    void ActivateQuests(std::string_view feature);

    Engine::Signal<QuestBase&> OnQuestClaimed;

    // Tells the active quests that want to know of it, and keeps what has changed in them.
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
