#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Quests {

enum class QuestStatus : int32_t { Locked, Active, Completed, Claimed, Inactive };
ENUM_NAMES(QuestStatus, Locked, Active, Completed, Claimed, Inactive)

enum class QuestType : int32_t { OneTime, Repeatable };
enum class QuestPriority : int32_t { Low, Normal, High };

// Reward types for quests. They are separate from Rewards::RewardType.
enum class RewardType : int32_t { Coins, Gems, Booster };

struct RewardDto {
    RewardType type = RewardType::Coins;
    int32_t amount = 0;
    std::string boosterId;
};

struct QuestSaveData {
    std::string questId;
    QuestStatus status = QuestStatus::Locked;
    int32_t progress = 0;
    int32_t stage = 0;
};

class IQuestRewardApplier {
public:
    virtual ~IQuestRewardApplier() = default;
    virtual std::string_view FeatureId() const = 0;
    virtual void Apply(const std::vector<RewardDto>& rewards) = 0;
};

// A task for the player. It is locked until it is available, active until the player has fulfilled it, and completed
// until the player claims the reward.
class QuestBase {
public:
    virtual ~QuestBase() = default;

    virtual std::string_view Id() const = 0;
    virtual std::string_view FeatureId() const = 0;
    virtual QuestType Type() const = 0;
    virtual QuestPriority Priority() const = 0;
    virtual std::string_view TitleKey() const = 0;
    virtual std::string_view DescriptionKey() const = 0;
    virtual const std::vector<RewardDto>& Rewards() const = 0;

    virtual bool CanUnlock() const = 0;
    // Only called while the quest is active.
    virtual bool CheckCompletion() = 0;
    virtual float GetNormalizedProgress() const = 0;
    virtual int32_t GetProgress() const = 0;

    QuestStatus Status() const { return m_status; }
    float NormalizedProgressForProgressBar() const;

    void Unlock();
    void Evaluate();
    // Starts a repeatable quest again. Marks a one-time quest as claimed.
    void ResetProgress();
    void Deactivate();
    // Makes an inactive quest active, even if it was locked or completed before.
    void Activate();
    void Claim();
    void SetRewardApplier(IQuestRewardApplier* applier) { m_rewardApplier = applier; }

    virtual void RestoreProgress(const QuestSaveData& save);
    QuestSaveData CaptureProgress() const;

protected:
    virtual int32_t GetStage() const { return 0; }
    virtual void OnProgressRestored(int32_t progress) { (void)progress; }
    virtual void OnProgressReset() {}

private:
    QuestStatus m_status = QuestStatus::Locked;
    IQuestRewardApplier* m_rewardApplier = nullptr;
};

// When the player reaches a goal, CheckCompletion moves on to the next one.
class StagedQuestBase : public QuestBase {
public:
    virtual int32_t StageCount() const = 0;
    virtual int32_t CurrentProgress() const = 0;
    virtual int32_t CurrentGoal() const = 0;
    int32_t CurrentStage() const { return m_currentStage; }

    bool CheckCompletion() override;
    float GetNormalizedProgress() const override;
    void RestoreProgress(const QuestSaveData& save) override;

protected:
    int32_t GetStage() const override { return m_currentStage; }
    virtual void OnStageIncremented(int32_t newStage) { (void)newStage; }

private:
    int32_t m_currentStage = 0;
};

// Interface for quests that react to an event.
template <class Payload>
class IQuestTriggerWithPayload {
public:
    virtual ~IQuestTriggerWithPayload() = default;
    virtual void OnTrigger(const Payload& payload) = 0;
};

}
