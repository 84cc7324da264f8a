#include "Game/Settings/ChangeLocaleService.h"

#include <algorithm>
#include <cmath>

#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Player/Economy/LevelRefund.h"

namespace Game::Settings {

using Engine::CancellationToken;
using Engine::Task;

std::string FontDownloadText(const std::string& text, float progress) {
    const float percent = std::isfinite(progress) ? std::clamp(progress * 100, 0.0f, 100.0f) : 0;
    return text + " " + std::to_string(static_cast<int>(percent)) + "%";
}

Task<bool> ChangeLocaleService::TryApplyLocaleAsync(std::string localeCode, CancellationToken token) {
    Services::Windows::LoaderWithSpinnerPayload payload;
    if (co_await m_localization.CheckLocaleHasRemoteFont(localeCode, token)) {
        const std::string text = co_await m_localization.GetLocalizedStringAsync("Loading/Fonts", localeCode);
        payload.progressTextProvider = [text, &progress = m_localization.CurrentRemoteFontDownloadProgress()] {
            return FontDownloadText(text, progress.Value());
        };
    }
    while (!token.IsCancelled()) {
        const bool isLoaded = co_await TryLoadAsync(localeCode, payload, token);
        if (token.IsCancelled()) break;
        if (isLoaded) {
            m_localization.ChangeLocale(localeCode, Services::Localization::SaveToPrefs::Yes);
            // The level in play has words of the old language, so it is discarded.
            Get<Services::Economy::LevelRefund>().Refund("change_locale", "settings");
            m_levelInPlay.Reset(false);
            m_layers.Send(Services::LayerCommunication::UpdatePlayButtonStateEvent());
            co_return true;
        }
        if (!co_await AskForRetryAsync(token)) break;
    }
    co_return false;
}

Task<bool> ChangeLocaleService::TryLoadAsync(std::string localeCode, Services::Windows::LoaderWithSpinnerPayload payload,
                                             CancellationToken token) {
    auto letters = m_localization.TryApplyRemoteFont(localeCode, token, Services::Localization::FallbackToDefaultLocale::No);
    co_await m_loader.ShowAsync(std::move(payload));
    m_analytics.SendLoadingScreenShowEvent(Services::Analytics::LoadingScreenPlacementKeys::ChangeLocale);
    bool isLoaded = false;
    std::exception_ptr error;
    try {
        isLoaded = co_await letters && co_await m_levels.TrySafelyReinitAsync(
                                           localeCode, m_user.Data<Services::Saves::UserProgressData>().currentLevel, token);
    } catch (...) {
        error = std::current_exception();
    }
    co_await m_loader.CloseAsync();
    if (error) std::rethrow_exception(error);
    co_return isLoaded;
}

Task<bool> ChangeLocaleService::AskForRetryAsync(CancellationToken token) {
    Engine::TaskSource<bool> answer;
    const bool isServerUnavailable = m_internet.IsReachable();
    co_await m_noInternetPopup.ShowAsync({.onRetry =
                                              [=, this]() mutable {
                                                  if (isServerUnavailable || m_internet.IsReachable()) answer.SetValue(true);
                                              },
                                          .onClose = [=]() mutable { answer.SetValue(false); },
                                          .showAsServerUnavailable = isServerUnavailable,
                                          .placement = "settings"});
    bool isWanted = false;
    try {
        isWanted = co_await answer.Wait(token);
    } catch (const Engine::Cancelled&) {
        // Continues, because the popup must also be closed after a cancellation.
    }
    co_await m_noInternetPopup.CloseAsync();
    co_return isWanted;
}

Task<bool> ChangeLocaleService::ReinitLevelsForCurrentLocaleAsync(CancellationToken token) {
    return m_levels.TrySafelyReinitAsync(m_localization.SelectedLocaleCode(),
                                         m_user.Data<Services::Saves::UserProgressData>().currentLevel, std::move(token));
}

}
