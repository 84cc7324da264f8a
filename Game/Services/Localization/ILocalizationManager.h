#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

// The game's texts in the language that the player has chosen.
class ILocalizationManager {
public:
    virtual ~ILocalizationManager() = default;

    // There are no texts before.
    virtual bool IsInitialized() const = 0;
    // Such as "de".
    virtual std::string SelectedLocaleCode() const = 0;
    virtual Engine::Task<std::string> GetLocalizedStringAsync(std::string key) const = 0;
};

}
