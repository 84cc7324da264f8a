#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

class ILocalizationCodeSource {
public:
    virtual ~ILocalizationCodeSource() = default;
    // Such as "de".
    virtual std::string SelectedLocaleCode() const = 0;
};

// The game's texts in the language that the player has chosen.
class ILocalizationManager : public ILocalizationCodeSource {
public:
    // There are no texts before.
    virtual bool IsInitialized() const = 0;
    // In the language of the game, or in another one.
    virtual Engine::Task<std::string> GetLocalizedStringAsync(std::string key, std::string localeCode = {}) const = 0;

    // With the code of the new language, once everything speaks it. Labels follow by themselves.
    Engine::Signal<const std::string&> OnLocaleChanged;
};

}
