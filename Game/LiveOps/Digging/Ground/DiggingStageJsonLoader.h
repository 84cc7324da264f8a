#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::LiveOps::Digging::inline Ground {

// Has the stages and how their goals are laid out, which are downloaded. Without a network there are none, and there is nothing
// to dig.
class DiggingStageJsonLoader : FeaturePart {
public:
    explicit DiggingStageJsonLoader(Engine::Container& services) : FeaturePart(services) {}

    // Does nothing if they are there. Whoever leaves, leaves them as they are.
    Task<> EnsureLoadedAsync();
    void ReleaseAsset();
    // Stages from elsewhere, which outlast their use here.
    void Use(const DiggingDynamicAsset& asset) { m_asset = &asset; }

    bool IsLoaded() const { return m_asset != nullptr; }
    int32_t StageCount() const { return m_asset ? static_cast<int32_t>(m_asset->stageLibrary.stages.size()) : 0; }
    // Stages count from 0 here. Null if there is no such one.
    const DiggingStage* Load(int32_t stageIndex) const;
    // Stages count from 1 here. Null if nobody has laid out its goals.
    const DiggingGoalLayoutEntry* GoalLayout(int32_t stageNumber) const;

private:
    const DiggingDynamicAsset* m_asset = nullptr;
    Velmora::Memory::MemoryContextSource m_memory;
};

}
