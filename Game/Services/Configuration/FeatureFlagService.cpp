#include "Game/Services/Configuration/FeatureFlagService.h"

#include <algorithm>
#include <ranges>

namespace Game::Services::Configuration {

static constexpr const char* Tag = "FeatureFlagService";

static bool IsBlank(std::string_view key) { return key.find_first_not_of(" \t\r\n") == std::string_view::npos; }

bool FeatureFlagService::IsEnabled(FeatureFlagKey key) const {
    // The last one of several counts.
    const auto definitions = m_config.definitions | std::views::reverse;
    const auto found = std::ranges::find(definitions, key.value, &FeatureFlagDefinition::key);
    return found != definitions.end() && found->enabled && !IsBlank(key.value);
}

void FeatureFlagService::OnConfigUpdated(ConfigUpdateResult result) {
    if (result == ConfigUpdateResult::Error) return;
    const auto& definitions = m_config.definitions;
    for (auto flag = definitions.begin(); flag != definitions.end(); ++flag) {
        if (IsBlank(flag->key)) {
            m_logger.Warning("[{0}] Feature flag at index {1} was skipped because key is empty.", Tag, flag - definitions.begin());
        } else if (std::find_if(definitions.begin(), flag, [&](const auto& other) { return other.key == flag->key; }) != flag) {
            m_logger.Warning("[{0}] Duplicate feature flag key '{1}'. Last value wins.", Tag, flag->key);
        }
    }
}

}
