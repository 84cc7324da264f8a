#pragma once

#include <string>
#include <vector>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

// The languages among which the player may choose: those with more levels than he has won. That of the game comes first.
class ILocaleCodesProvider {
public:
    virtual ~ILocaleCodesProvider() = default;
    virtual std::string SelectedLocaleCode() const = 0;
    virtual std::vector<std::string> GetAvailableCodesForChange() const = 0;
};

// Changes the language of the game while it runs.
class IChangeLocaleService {
public:
    virtual ~IChangeLocaleService() = default;
    // Downloads what the language needs. False if it stays as it was.
    virtual Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken token = {}) = 0;
    // Loads the levels of the language that the game speaks now, and says whether they are there.
    virtual Engine::Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken token = {}) = 0;
};

}
