#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

class ILocalizationCodeSource {
public:
    virtual ~ILocalizationCodeSource() = default;
    // The code of the current language, for example "de".
    virtual std::string SelectedLocaleCode() const = 0;
};

class ILocalizationManager : public ILocalizationCodeSource {
public:
    // Whether the language of the game has been selected. Before that, the texts are in English.
    virtual bool IsInitialized() const = 0;
    // Returns the text in the given language, or in the current one if `localeCode` is empty.
    virtual Engine::Task<std::string> GetLocalizedStringAsync(std::string key, std::string localeCode = {}) const = 0;

    // The argument is the code of the new language. Labels update themselves.
    Engine::Signal<const std::string&> OnLocaleChanged;
};

}
