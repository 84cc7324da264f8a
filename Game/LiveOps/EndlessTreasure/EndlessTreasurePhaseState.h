#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::EndlessTreasure {

// The player's current stage and phase, for analytics. A stage is a step of the chain. A new phase begins each time the
// player has filled the progress bar. In each phase, the stages are counted from 1.
class EndlessTreasurePhaseState : FeaturePart {
public:
    explicit EndlessTreasurePhaseState(Engine::Container& services) : FeaturePart(services) {}

    int32_t StageNum() const { return Treasure().phaseStageCounter; }
    int32_t PhaseNum() const { return Treasure().phaseBarIndex + 1; }
    // The index, in the whole chain, of the stage that began last. -1 if no stage has begun.
    int32_t StartedStageIndex() const { return Treasure().phaseStartedStageIndex; }

    void BeginStage(int32_t stageIndex, int32_t barIndex) {
        auto& treasure = Treasure();
        treasure.phaseStageCounter = barIndex == treasure.phaseBarIndex ? treasure.phaseStageCounter + 1 : 1;
        treasure.phaseBarIndex = barIndex;
        treasure.phaseStartedStageIndex = stageIndex;
        treasure.phaseStartUtc = Now();
        Save();
    }
    int32_t SecondsOnStage() const {
        const StoredTime start = Treasure().phaseStartUtc;
        if (start.IsNever()) return 0;
        return static_cast<int32_t>(
            std::max<int64_t>(0, std::chrono::duration_cast<std::chrono::seconds>(Now() - start.Utc()).count()));
    }

private:
    Saves::EndlessTreasureData& Treasure() const { return Data<Saves::EndlessTreasureData>(); }
    UtcTime Now() const {
        const auto known = Get<Services::Time::IServerTimeProvider>().SyncedUtcTime();
        return known ? *known : Get<Engine::Frame>().Clock().UtcNow();
    }
};

}
