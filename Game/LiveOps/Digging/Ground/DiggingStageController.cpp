#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"

#include <random>

namespace Game::LiveOps::Digging::inline Ground {

using enum DiggingCellTapResult;

const DiggingStageState* DiggingStageController::CurrentState() const {
    const auto& state = Event().currentStageState;
    return state ? &*state : nullptr;
}

int32_t DiggingStageController::TotalStages() const {
    const int32_t awards = m_awards.AwardCount();
    return awards > 0 ? std::min(awards, m_library.StageCount()) : m_library.StageCount();
}

void DiggingStageController::EnsureStageGenerated() {
    if (!Event().isStarted) return;
    const auto* state = CurrentState();
    const bool isThisStage = state && state->stageIndex + 1 == CurrentStageNumber();
    if (isThisStage && IsSound(*state)) return;
    // If the saved ground is invalid, it is replaced. An award that was due or already given remains so.
    const bool isDone = isThisStage && state->isRewardPending;
    const bool isPaid = isThisStage && state->isRewardClaimed;
    if (!Generate()) return;
    auto& fresh = *Event().currentStageState;
    fresh.isCompleted = fresh.isRewardPending = isDone;
    fresh.isRewardClaimed = isPaid;
    OnStageChanged.Fire();
}

void DiggingStageController::RegenerateCurrentStage() {
    if (Event().isStarted && Generate()) OnStageChanged.Fire();
}

bool DiggingStageController::Generate() {
    const int32_t index = CurrentStageNumber() - 1;
    const auto* stage = m_library.Load(index);
    auto state = stage ? BuildDiggingStage(*stage, index, ShuffleSeed(index)) : std::nullopt;
    if (!state) return false;
    Event().currentStageState = std::move(state);
    Save();
    return true;
}

int32_t DiggingStageController::ShuffleSeed(int32_t stageIndex) const {
    constexpr int32_t FirstMixedEvent = 2;
    if (Event().eventLaunchCount < FirstMixedEvent) return 0;
    int32_t& seed = Data<Saves::DiggingTutorialData>().playerSeed;
    while (seed == 0) seed = static_cast<int32_t>(std::random_device()());
    return MixDiggingSeed(seed, Event().eventLaunchCount, stageIndex);
}

DiggingCellTap DiggingStageController::TryTapCell(int32_t x, int32_t y) {
    if (!CurrentState() || !CanDig(*CurrentState(), x, y)) return {};
    auto& state = *Event().currentStageState;
    const auto cell = static_cast<int32_t>(state.Index(x, y));
    if (!m_digging.TrySpendTokens(1, "field_bonus", "cell_tap")) return {.result = NotEnoughTokens, .cell = cell};
    DiggingCellTap tap = DigCell(state, cell);
    for (const size_t bonus : tap.AllBonuses()) m_awards.GrantBonusReward(state.bonuses[bonus]);
    Save();
    if (tap.result != Damaged && IsAllFound(state)) tap.result = CompleteCurrentStage();
    return tap;
}

DiggingCellTapResult DiggingStageController::CompleteCurrentStage() {
    auto& state = Event().currentStageState;
    if (!state || state->isCompleted) return Ignored;
    state->isCompleted = state->isRewardPending = true;
    state->isRewardClaimed = false;
    Save();
    const auto result = CurrentStageNumber() < TotalStages() ? StageCompleted : AllStagesCompleted;
    OnStageCompleted.Fire();
    return result;
}

bool DiggingStageController::HasPendingReward() const {
    const auto* state = CurrentState();
    return state && state->isCompleted && state->isRewardPending && !state->isRewardClaimed;
}

void DiggingStageController::ClaimStageReward() {
    if (!CurrentState() || !CurrentState()->isRewardPending) return;
    m_awards.GrantStageReward();
    if (!m_library.IsLoaded()) return;  // it is unknown whether there are more stages
    if (CurrentStageNumber() < TotalStages()) {
        Event().currentStageState.reset();
        ++Event().currentStage;
    } else {
        Event().isCompleted = true;
    }
    Save();
    EnsureStageGenerated();
}

}
