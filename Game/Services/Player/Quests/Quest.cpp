/*
 * Holds the status rules of a quest. Unlock, Evaluate and Activate each act on a single status and
 * ignore the rest, while Claim and ResetProgress check nothing, so their caller must make sure
 * that the quest is completed.
 */
#include "Game/Services/Player/Quests/Quest.h"

#include <algorithm>

namespace Game::Services::Quests {

float QuestBase::NormalizedProgressForProgressBar() const { return std::clamp(GetNormalizedProgress(), 0.0f, 1.0f); }

void QuestBase::Unlock() {
    if (m_status == QuestStatus::Locked) m_status = QuestStatus::Active;
}

void QuestBase::Evaluate() {
    if (m_status == QuestStatus::Active && CheckCompletion()) m_status = QuestStatus::Completed;
}

void QuestBase::ResetProgress() {
    if (Type() == QuestType::OneTime) {
        m_status = QuestStatus::Claimed;
        return;
    }
    m_status = QuestStatus::Active;
    OnProgressReset();
}

void QuestBase::Deactivate() {
    // A claimed quest stays claimed, so a later Activate cannot bring it back.
    if (m_status != QuestStatus::Claimed) m_status = QuestStatus::Inactive;
}

void QuestBase::Activate() {
    if (m_status == QuestStatus::Inactive) m_status = QuestStatus::Active;
}

void QuestBase::Claim() {
    if (m_rewardApplier) m_rewardApplier->Apply(Rewards());
    ResetProgress();
}

void QuestBase::RestoreProgress(const QuestSaveData& save) {
    m_status = save.status;
    OnProgressRestored(save.progress);
}

QuestSaveData QuestBase::CaptureProgress() const {
    return {.questId = std::string(Id()), .status = m_status, .progress = GetProgress(), .stage = GetStage()};
}

bool StagedQuestBase::CheckCompletion() {
    if (CurrentProgress() < CurrentGoal()) return false;
    // Stages count from zero. With three stages, reaching the goal in stage 0 or 1 moves on by one
    // stage and returns false; only stage 2 completes the quest.
    if (m_currentStage >= StageCount() - 1) return true;
    OnStageIncremented(++m_currentStage);
    return false;
}

float StagedQuestBase::GetNormalizedProgress() const {
    if (CurrentGoal() < 1) return 0;
    return std::clamp(static_cast<float>(CurrentProgress()) / static_cast<float>(CurrentGoal()), 0.0f, 1.0f);
}

void StagedQuestBase::RestoreProgress(const QuestSaveData& save) {
    // Set first, so that OnProgressRestored already sees the restored stage.
    m_currentStage = save.stage;
    QuestBase::RestoreProgress(save);
}

}
