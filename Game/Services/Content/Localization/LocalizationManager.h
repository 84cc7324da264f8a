#pragma once

#include "Engine/Text/Texts.h"
#include "Game/Services/Content/Localization/ILocalizationFontDownloadProgress.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Content/Localization/RemoteFontsService.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Localization {

enum class SaveToPrefs : bool { No, Yes };
enum class FallbackToDefaultLocale : bool { No, Yes };

// Only languages that are configured and have texts are available.
class LocalizationManager : public ILocalizationManager, public Deletion::IDeletionDataListener {
public:
    static constexpr const char* LastSelectedLocalePpKey = "Quillbrook_LastSelectedLocale";

    LocalizationManager(const Configuration::AvailableLocales& configured, IRemoteFontsService& fonts, Engine::Texts& texts,
                        Storage::PlayerPrefsStorage& preferences, const Platform::Device& device,
                        const Engine::ErrorReporter& errors, Velmora::Logging::ILogger& logger);

    // Selects the language of the game: the player's choice, or else the language of the device. InitAsync does this
    // only once, ReinitAsync each time.
    Engine::Task<> InitAsync(Engine::CancellationToken token = {});
    Engine::Task<> ReinitAsync(Engine::CancellationToken token = {});

    bool IsInitialized() const override { return m_isInitialized; }
    std::string SelectedLocaleCode() const override { return m_texts.Locale(); }
    const std::vector<Configuration::CodeData>& AvailableLocaleCodes() const { return m_available; }

    // Does nothing if the language is not available.
    void ChangeLocale(std::string_view localeCode, SaveToPrefs save);

    Engine::Task<std::string> GetLocalizedStringAsync(std::string key, std::string localeCode = {}) const override;

    // Some languages need a font that must be downloaded. `WaitForRemoteFontAsync` starts no download. It waits for the
    // running one and returns whether it succeeded.
    Engine::Task<bool> CheckLocaleHasRemoteFont(std::string localeCode, Engine::CancellationToken token = {});
    Engine::Task<bool> TryApplyRemoteFont(std::string localeCode, Engine::CancellationToken token,
                                          FallbackToDefaultLocale fallback);
    void ApplyRemoteFontInBackgroundAsync(std::string localeCode);
    Engine::Task<bool> WaitForRemoteFontAsync(Engine::CancellationToken token = {});
    const ILocalizationFontDownloadProgress& CurrentRemoteFontDownloadProgress() const { return m_fontDownload; }

    Engine::Task<> DeleteDataAsync() override;

private:
    static constexpr const char* LogKey = "LocalizationManager";

    void FillAvailableLocales();
    void ApplyStartupLocale();
    const Configuration::CodeData* FindAvailable(std::string_view localeCode) const;

    const Configuration::AvailableLocales& m_configured;
    IRemoteFontsService& m_fonts;
    Engine::Texts& m_texts;
    Storage::PlayerPrefsStorage& m_preferences;
    const Platform::Device& m_device;
    Velmora::Logging::ILogger& m_logger;

    std::vector<Configuration::CodeData> m_available;
    bool m_isInitialized = false;
    LocalizationFontDownloadProgress m_fontDownload;
    Engine::TaskScope m_background;
};

}
