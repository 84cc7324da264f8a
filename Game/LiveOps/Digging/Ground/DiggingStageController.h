#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingRules.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageAwardController.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageJsonLoader.h"

namespace Game::LiveOps::Digging::inline Ground {

// The stage in which the player digs now.
class DiggingStageController : FeaturePart {
public:
    explicit DiggingStageController(Engine::Container& services) : FeaturePart(services) {}

    // Fired when the ground of a stage has been created or replaced.
    Engine::Signal<> OnStageChanged;
    // Fired before the award of the stage is given.
    Engine::Signal<> OnStageCompleted;

    // Null if the current stage has no ground yet.
    const DiggingStageState* CurrentState() const;
    int32_t CurrentStageNumber() const { return Event().currentStage; }
    // The number of loaded stages that have an award. If the configuration contains no awards, the number of all loaded
    // stages.
    int32_t TotalStages() const;

    void EnsureStageGenerated();
    void RegenerateCurrentStage();

    DiggingCellTap TryTapCell(int32_t x, int32_t y);
    // Completes the stage, even if objects are still hidden.
    DiggingCellTapResult CompleteCurrentStage();

    bool HasPendingReward() const;
    // Gives the award if necessary, and starts the next stage. After the last stage, the event is completed.
    void ClaimStageReward();

private:
    Saves::DiggingEventData& Event() const { return Data<Saves::DiggingEventData>(); }
    bool Generate();
    int32_t ShuffleSeed(int32_t stageIndex) const;

    DiggingService& m_digging = Get();
    DiggingStageAwardController& m_awards = Get();
    const DiggingStageJsonLoader& m_library = Get<DiggingStageJsonLoader>();
};

}
