#include "Game/LiveOps/LavaQuest/LavaQuestVisualData.h"

#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::LiveOps::LavaQuest {

RECORD_MEMBERS(LavaQuestEventVisualData, "LavaQuestEventVisualData", allowedIconsForBots, playerIcon)

Task<> LavaQuestEventVisualDataProvider::InitializeAsync() {
    if (!m_data.playerIcon.empty()) co_return;
    // The asset is copied, so it does not need to stay loaded.
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const auto loaded = co_await Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<LavaQuestEventVisualData>(
        Velmora::Assets::AddressableAssetReference("LavaQuestEventVisualData"), memory, {});
    if (!loaded.IsSuccess()) co_return m_logger.Error("Can not load LavaQuestEventVisualData");
    m_data = *loaded.asset;
}

std::vector<std::string> LavaQuestEventVisualDataProvider::GetBotIconsByIndices(std::span<const int32_t> indices) const {
    std::vector<std::string> icons;
    for (const int32_t index : indices) {
        if (index >= 0 && index < AllowedBotIconsCount())
            icons.push_back(m_data.allowedIconsForBots[static_cast<size_t>(index)]);
    }
    return icons;
}

}
