#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Text/Texts.h"
#include "Game/Services/Audio/IAudioService.h"
#include "Game/Services/Localization/IChangeLocaleService.h"
#include "Game/Services/Localization/ILocalizationManager.h"
#include "Game/Services/Localization/ShippedTexts.h"
#include "Game/Services/TopBar/IHoodCounterAvailabilityProvider.h"

namespace Game::Flow {

// Until lives are counted, nobody sees a counter of them.
struct NoLivesCounter : Services::TopBar::IHoodCounterAvailabilityProvider {
    Services::TopBar::HoodCounterId HoodCounterId() const override { return Services::TopBar::HoodCounterId::Lives; }
    bool IsAvailable() const override { return false; }
};

// Speaks the languages that are shipped, and forgets with the game which one was chosen.
class PlainLocales : public Services::Localization::ILocaleCodesProvider,
                     public Services::Localization::IChangeLocaleService,
                     public Services::Localization::ILocalizationManager,
                     Engine::ServiceUser {
public:
    PlainLocales(Engine::Container& services, std::string selected)
        : ServiceUser(services), m_selected(std::move(selected)) {}

    bool IsInitialized() const override { return true; }
    std::string SelectedLocaleCode() const override { return m_selected; }
    Engine::Task<std::string> GetLocalizedStringAsync(std::string key) const override {
        co_return Get<Engine::Texts>().Say(key);
    }
    std::vector<std::string> GetAvailableCodesForChange() const override {
        std::vector<std::string> codes{m_selected};
        for (const char* code : {"en", "de", "es"}) {
            if (m_selected != code) codes.emplace_back(code);
        }
        return codes;
    }
    Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken) override {
        m_selected = std::move(localeCode);
        Get<Engine::Texts>().Speak(Services::Localization::ShippedTextsFor(m_selected));
        co_return true;
    }

private:
    std::string m_selected;
};

}
