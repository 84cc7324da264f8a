#pragma once

#include <string>
#include <vector>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

// The languages that the player can choose, the current one first. Languages that have no more levels for the player
// are left out.
class ILocaleCodesProvider {
public:
    virtual ~ILocaleCodesProvider() = default;
    virtual std::string SelectedLocaleCode() const = 0;
    virtual std::vector<std::string> GetAvailableCodesForChange() const = 0;
};

class IChangeLocaleService {
public:
    virtual ~IChangeLocaleService() = default;
    // Downloads the font and the levels of a language and switches to it. The switch discards the level in play,
    // because its words are in the old language. If the download fails, a popup offers to try again.
    virtual Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken token = {}) = 0;
    // Call this if the language has changed without TryApplyLocaleAsync. Returns whether the levels have been loaded.
    virtual Engine::Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken token = {}) = 0;
};

}
