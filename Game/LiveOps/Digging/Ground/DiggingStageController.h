#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingRules.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageAwardController.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageJsonLoader.h"

namespace Game::LiveOps::Digging::inline Ground {

// The stage that the player digs up now. Each stroke costs a spade and is saved together with all that it brings.
class DiggingStageController : FeaturePart {
public:
    explicit DiggingStageController(Engine::Container& services) : FeaturePart(services) {}

    // There is other ground.
    Engine::Signal<> OnStageChanged;
    // All of it is found. The award is still to be given.
    Engine::Signal<> OnStageCompleted;

    // Null if there is none.
    const DiggingStageState* CurrentState() const;
    int32_t CurrentStageNumber() const { return Event().currentStage; }
    // As many as there are awards for, if there is ground for them.
    int32_t TotalStages() const;

    // Makes the ground of this stage if it is missing.
    void EnsureStageGenerated();
    // Makes it anew: what was dug is sand again.
    void RegenerateCurrentStage();

    DiggingCellTap TryTapCell(int32_t x, int32_t y);
    // As if all of it had been found.
    DiggingCellTapResult CompleteCurrentStage();

    // Whether an award waits that the player has not got.
    bool HasPendingReward() const;
    // The player has seen the award, and goes on to the next stage. After the last one all is done.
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
