#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Services::Configuration {

FeatureFlagEvaluation FeatureFlagService::Evaluate(FeatureFlagKey key) const {
    if (!std::exchange(m_areMistakesLogged, true)) LogMistakes();
    if (Texts::IsBlank(key.value)) return {};
    // If a key is listed several times, the last entry counts.
    const auto definitions = m_config.definitions | std::views::reverse;
    const auto found = std::ranges::find(definitions, key.value, &FeatureFlagDefinition::key);
    return {std::string(key.value), found != definitions.end() && found->enabled};
}

void FeatureFlagService::OnConfigUpdated(ConfigUpdateResult result) {
    if (result == ConfigUpdateResult::Error) return;
    m_areMistakesLogged = true;
    LogMistakes();
}

void FeatureFlagService::LogMistakes() const {
    std::set<std::string_view> keys;
    for (size_t i = 0; i < m_config.definitions.size(); ++i) {
        const std::string& key = m_config.definitions[i].key;
        if (Texts::IsBlank(key)) {
            m_logger.Warning("[{0}] Feature flag at index {1} was skipped because key is empty.", Tag, i);
        } else if (!keys.insert(key).second) {
            m_logger.Warning("[{0}] Duplicate feature flag key '{1}'. Last value wins.", Tag, key);
        }
    }
}

}
