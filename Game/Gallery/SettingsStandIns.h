#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Text/Texts.h"
#include "Game/Services/Audio/IAudioService.h"
#include "Game/Services/Localization/IChangeLocaleService.h"
#include "Game/Services/Localization/ShippedTexts.h"

namespace Game::Gallery {

struct AudioServiceStandIn : Services::Audio::IAudioService {
    bool isSoundOn = true;
    bool isMusicOn = true;

    Engine::Task<> Initialize() override { co_return; }
    bool IsSoundEnabled() const override { return isSoundOn; }
    bool IsMusicEnabled() const override { return isMusicOn; }
    void ChangeSoundState(bool isOn) override { isSoundOn = isOn; }
    void ChangeMusicState(bool isOn) override {
        isMusicOn = isOn;
        MusicStateChanged.Fire(isOn);
    }
};

// Speaks the languages that are complete.
struct LocalesStandIn : Services::Localization::ILocaleCodesProvider,
                        Services::Localization::IChangeLocaleService,
                        Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    std::string selected = "en";

    std::string SelectedLocaleCode() const override { return selected; }
    std::vector<std::string> GetAvailableCodesForChange() const override {
        std::vector<std::string> codes{selected};
        for (const char* code : {"en", "de", "es"}) {
            if (selected != code) codes.emplace_back(code);
        }
        return codes;
    }
    Engine::Task<bool> TryApplyLocaleAsync(std::string localeCode, Engine::CancellationToken) override {
        selected = std::move(localeCode);
        Get<Engine::Texts>().Speak(Services::Localization::ShippedTextsFor(selected));
        co_return true;
    }
};

inline void InstallSettingsStandIns(Engine::Container& container) {
    Register<AudioServiceStandIn, Services::Audio::IAudioService>(container);
    Register<LocalesStandIn, Services::Localization::ILocaleCodesProvider, Services::Localization::IChangeLocaleService>(
        container);
}

}
