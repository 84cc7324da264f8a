#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::LiveOps::Digging::inline Ground {

class DiggingStageJsonLoader : FeaturePart {
public:
    explicit DiggingStageJsonLoader(Engine::Container& services) : FeaturePart(services) {}

    Task<> EnsureLoadedAsync();
    void ReleaseAsset();
    // Uses these stages instead of downloading them. `asset` must outlive this object.
    void Use(const DiggingDynamicAsset& asset) { m_asset = &asset; }

    bool IsLoaded() const { return m_asset != nullptr; }
    int32_t StageCount() const { return m_asset ? static_cast<int32_t>(m_asset->stageLibrary.stages.size()) : 0; }
    // `stageIndex` starts at 0. Null if there is no such stage.
    const DiggingStage* Load(int32_t stageIndex) const;
    // `stageNumber` starts at 1. Null if the stage has no layout.
    const DiggingGoalLayoutEntry* GoalLayout(int32_t stageNumber) const;

private:
    const DiggingDynamicAsset* m_asset = nullptr;
    Velmora::Memory::MemoryContextSource m_memory;
};

}
