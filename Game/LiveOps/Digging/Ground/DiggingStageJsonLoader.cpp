#include "Game/LiveOps/Digging/Ground/DiggingStageJsonLoader.h"

#include <algorithm>

#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::LiveOps::Digging::inline Ground {

using Velmora::Assets::FeatureVariantReference;

Task<> DiggingStageJsonLoader::EnsureLoadedAsync() {
    if (m_asset) co_return;
    const std::string variant = Get<Configuration::DiggingConfig>().dynamicAssetVariant;
    auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    if (!variant.empty()) {
        const auto loaded = co_await Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<DiggingDynamicAsset>(
            FeatureVariantReference<DiggingDynamicAsset>(variant), memory);
        if (loaded.IsSuccess()) {
            m_asset = loaded.asset;
            m_memory = std::move(memory);
        }
    }
    if (m_asset) {
        m_logger.Information("[Digging] Stage library loaded (variant='{0}', stages={1}).", variant, StageCount());
    } else {
        m_logger.Error(
            "[Digging] Stage library NOT loaded — board/rewards will be empty. Dynamic asset variant='{0}' unavailable",
            variant);
    }
}

void DiggingStageJsonLoader::ReleaseAsset() {
    m_asset = nullptr;
    m_memory.Release();
}

const DiggingStage* DiggingStageJsonLoader::Load(int32_t stageIndex) const {
    if (stageIndex < 0 || stageIndex >= StageCount()) return nullptr;
    return &m_asset->stageLibrary.stages[static_cast<size_t>(stageIndex)];
}

const DiggingGoalLayoutEntry* DiggingStageJsonLoader::GoalLayout(int32_t stageNumber) const {
    if (!m_asset) return nullptr;
    const auto& entries = m_asset->goalLayouts.entries;
    const auto found = std::ranges::find(entries, stageNumber, &DiggingGoalLayoutEntry::stageNumber);
    return found == entries.end() ? nullptr : &*found;
}

}
