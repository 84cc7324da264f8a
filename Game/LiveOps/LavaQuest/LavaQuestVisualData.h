#pragma once

#include "Game/LiveOps/FeaturePart.h"

namespace Game::LiveOps::LavaQuest {

// Icons are names of sprites.
struct LavaQuestEventVisualData {
    std::vector<std::string> allowedIconsForBots;
    std::string playerIcon;
    RECORD(LavaQuestEventVisualData);
};

// Loads the icons in `InitializeAsync`. Before that, there are none.
class LavaQuestEventVisualDataProvider : FeaturePart {
public:
    explicit LavaQuestEventVisualDataProvider(Engine::Container& services) : FeaturePart(services) {}

    Task<> InitializeAsync();
    const std::string& GetPlayerIcon() const { return m_data.playerIcon; }
    int32_t AllowedBotIconsCount() const { return static_cast<int32_t>(m_data.allowedIconsForBots.size()); }
    std::vector<std::string> GetBotIconsByIndices(std::span<const int32_t> indices) const;

private:
    LavaQuestEventVisualData m_data;
};

}
