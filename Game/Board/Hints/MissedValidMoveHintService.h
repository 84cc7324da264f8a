#pragma once

#include <string>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Board {

// Whether and how players are told of moves that they pass over. It outlives the levels.
class MissedValidMoveHintService {
public:
    explicit MissedValidMoveHintService(const Services::Configuration::MissedValidMoveHintConfig& config)
        : m_config(config) {}

    bool IsAvailable(int levelNumber) const { return m_config.enable && levelNumber >= m_config.minLevel; }
    // The names of the kinds of cards that are pointed out: "Word", "Category", ...
    const std::vector<std::string>& AllowedCardTypes() const { return m_config.allowedCardTypes; }

    // It is explained once; from then on everybody knows what a hopping card means.
    bool IsDescriptionAvailable() const { return !m_isDescriptionShown; }
    void MarkDescriptionShown() { m_isDescriptionShown = true; }

    // Something else wants the player's attention, such as a pause.
    void RequestBounceInterrupt() { bounceInterruptRequested.Fire(); }
    Engine::Signal<> bounceInterruptRequested;

private:
    const Services::Configuration::MissedValidMoveHintConfig& m_config;
    bool m_isDescriptionShown = false;
};

}
