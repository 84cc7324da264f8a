#pragma once

#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Board {

// Settings and state of the hint for a missed move. The player gets this hint after drawing a card although the
// previous one could have been played.
class MissedValidMoveHintService {
public:
    explicit MissedValidMoveHintService(const Services::Configuration::MissedValidMoveHintConfig& config)
        : m_config(config) {}

    bool IsAvailable(int levelNumber) const { return m_config.enable && levelNumber >= m_config.minLevel; }
    // The card types for which the hint is shown: "Word", "Category", ...
    const std::vector<std::string>& AllowedCardTypes() const { return m_config.allowedCardTypes; }

    // The explanation is shown only once after each start of the game.
    bool IsDescriptionAvailable() const { return !m_isDescriptionShown; }
    void MarkDescriptionShown() { m_isDescriptionShown = true; }

    // Ends the hint. Called when the player pauses the level.
    void RequestBounceInterrupt() { bounceInterruptRequested.Fire(); }
    Engine::Signal<> bounceInterruptRequested;

private:
    const Services::Configuration::MissedValidMoveHintConfig& m_config;
    bool m_isDescriptionShown = false;
};

}
