#include "Game/Services/Content/Localization/LocalizationManager.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"
#include "Game/Services/Foundation/Texts/Blank.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Localization {

using Engine::CancellationToken;
using Engine::Task;

LocalizationManager::LocalizationManager(const Configuration::AvailableLocales& configured, IRemoteFontsService& fonts,
                                         Engine::Texts& texts, Storage::PlayerPrefsStorage& preferences,
                                         const Platform::Device& device, const Engine::ErrorReporter& errors,
                                         Velmora::Logging::ILogger& logger)
    : m_configured(configured), m_fonts(fonts), m_texts(texts), m_preferences(preferences), m_device(device),
      m_logger(logger), m_background(errors) {
    // The first screens need texts before the language is chosen.
    if (m_texts.Locale().empty()) {
        m_texts.SetLanguage(std::string(LocaleCodes::DefaultCode), ShippedTextsFor(LocaleCodes::DefaultCode));
    }
}

Task<> LocalizationManager::InitAsync(CancellationToken token) {
    if (!m_isInitialized) co_await ReinitAsync(std::move(token));
}

Task<> LocalizationManager::ReinitAsync(CancellationToken token) {
    FillAvailableLocales();
    if (!m_available.empty()) {
        ApplyStartupLocale();
        const std::string selected = SelectedLocaleCode();
        if (co_await m_fonts.CheckFontIsRemote(selected, token) && !token.IsCancelled()) {
            ApplyRemoteFontInBackgroundAsync(selected);
        }
    }
    m_isInitialized = true;
}

void LocalizationManager::FillAvailableLocales() {
    m_available.clear();
    const std::vector<std::string> shipped = ShippedLocales();
    for (const Configuration::CodeData& locale : m_configured.codes) {
        const auto isIt = [&](const std::string& code) { return Texts::EqualIgnoringCase(code, locale.code); };
        if (std::ranges::any_of(shipped, isIt)) m_available.push_back(locale);
    }
}

void LocalizationManager::ApplyStartupLocale() {
    const auto saved = m_preferences.Load<std::string>(LastSelectedLocalePpKey);
    if (FindAvailable(saved)) {
        if (!Texts::EqualIgnoringCase(saved, SelectedLocaleCode())) ChangeLocale(saved, SaveToPrefs::Yes);
        return;
    }
    if (!Texts::IsBlank(saved)) m_logger.Error("{0} Ранее выбранная локаль с кодом {1}", LogKey, saved);

    std::string_view code = LocaleCodes::OfDeviceLanguage(m_device.language);
    if (!FindAvailable(code)) {
        m_logger.Error("{0} Установленная на устройстве локаль с кодом {1} недоступна", LogKey, code);
        code = LocaleCodes::DefaultCode;
    }
    ChangeLocale(code, SaveToPrefs::Yes);
}

const Configuration::CodeData* LocalizationManager::FindAvailable(std::string_view localeCode) const {
    const auto found = std::ranges::find_if(m_available, [&](const Configuration::CodeData& locale) {
        return Texts::EqualIgnoringCase(locale.code, localeCode);
    });
    return found == m_available.end() ? nullptr : &*found;
}

void LocalizationManager::ChangeLocale(std::string_view localeCode, SaveToPrefs save) {
    const Configuration::CodeData* locale = FindAvailable(localeCode);
    if (!locale) return;
    // Copy the code, because a subscriber of OnLocaleChanged may change the list of languages.
    const std::string code = locale->code;
    if (save == SaveToPrefs::Yes) m_preferences.Save(LastSelectedLocalePpKey, code);
    if (Texts::EqualIgnoringCase(code, SelectedLocaleCode())) return;
    m_texts.SetLanguage(code, ShippedTextsFor(code));
    OnLocaleChanged.Fire(code);
}

Task<std::string> LocalizationManager::GetLocalizedStringAsync(std::string key, std::string localeCode) const {
    if (Texts::IsBlank(localeCode) || Texts::EqualIgnoringCase(localeCode, SelectedLocaleCode())) co_return m_texts.Get(key);
    const auto texts = ShippedTextsFor(localeCode);
    const auto found = texts.find(key);
    co_return found == texts.end() ? key : found->second;
}

Task<bool> LocalizationManager::CheckLocaleHasRemoteFont(std::string localeCode, CancellationToken token) {
    return m_fonts.CheckFontIsRemote(std::move(localeCode), std::move(token));
}

Task<bool> LocalizationManager::TryApplyRemoteFont(std::string localeCode, CancellationToken token,
                                                   FallbackToDefaultLocale fallback) {
    bool isApplied = false;
    // Tasks that wait for the font must continue, however this function ends.
    const Engine::DisposableAction end(
        [&isApplied, ended = m_fontDownload.StartDownload()]() mutable { ended.SetValue(isApplied); });
    try {
        isApplied = co_await m_fonts.TryApplyRemoteFont(localeCode, token,
                                                        [this](float fraction) { m_fontDownload.Report(fraction); });
    } catch (const std::exception& error) {
        if (fallback == FallbackToDefaultLocale::No) throw;
        m_logger.Error(error, "{0} could not load the font for {1}", LogKey, localeCode);
    }
    // The saved language stays unchanged, so that the next start tries to load its font again.
    if (!isApplied && fallback == FallbackToDefaultLocale::Yes) ChangeLocale(LocaleCodes::DefaultCode, SaveToPrefs::No);
    co_return isApplied;
}

void LocalizationManager::ApplyRemoteFontInBackgroundAsync(std::string localeCode) {
    m_background.Run(
        [this, localeCode]() -> Task<> { co_await TryApplyRemoteFont(localeCode, {}, FallbackToDefaultLocale::Yes); });
}

Task<bool> LocalizationManager::WaitForRemoteFontAsync(CancellationToken token) {
    return m_fontDownload.DownloadTask(std::move(token));
}

Task<> LocalizationManager::DeleteDataAsync() {
    m_preferences.Delete(LastSelectedLocalePpKey);
    co_return;
}

}
