#include "Game/Flow/LoadingWindows.h"

#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Flow/LoadingPace.h"

namespace Game::Flow {

using Services::Localization::ILocalizationFontDownloadProgress;

Task<> StartupLoadingScreenPresenter::InitializeAsync() {
    float remaining = Payload().durationSeconds;
    if (const auto* fonts = Payload().remoteFontProgress; fonts && fonts->IsDownloading()) {
        const auto& clock = Get<Engine::Frame>().Clock();
        const double begin = clock.Seconds();
        View().ShowDownloadingFontProgress(*fonts);
        co_await fonts->DownloadTask();
        remaining -= static_cast<float>(clock.Seconds() - begin);
    }
    if (remaining > 0) View().PlayAnimation(remaining, 100);
}

void StartupLoadingScreenView::SetProgress(float percent) {
    m_progress = std::clamp(percent, 0.0f, 100.0f);
    m_fill->anchor = {{0, 0}, {m_progress / 100, 1}};
    m_percent->SetTextByKey("Percent/Plain", {std::to_string(std::lrint(m_progress))});
}

void StartupLoadingScreenView::PlayAnimation(float seconds, int32_t maxProgressPercent) {
    m_caption->SetTextByKey("Loading/Text");
    m_filling = FillAsync(seconds, maxProgressPercent);
}

void StartupLoadingScreenView::ShowDownloadingFontProgress(const ILocalizationFontDownloadProgress& progress) {
    m_caption->SetTextByKey("Loading/Fonts");
    m_filling = ShowProgressAsync(progress);
}

Task<> StartupLoadingScreenView::Play(float seconds, std::function<void(float)> show) {
    auto& frame = World().Frame();
    for (float elapsed = 0; elapsed < seconds; co_await frame.Next()) {
        elapsed += static_cast<float>(frame.Delta(Engine::TimeKind::Unscaled));
        show(std::min(elapsed / seconds, 1.0f));
    }
    show(1);
}

Task<> StartupLoadingScreenView::FillAsync(float seconds, int32_t maxProgressPercent) {
    SetProgress(0);
    std::minstd_rand random(std::random_device{}());
    const auto way = LoadingPace().Plan(seconds, maxProgressPercent, random);
    for (size_t i = 0; i < way.size(); ++i) {
        const float from = m_progress;
        co_await Play(way[i].seconds, [&](float time) {
            SetProgress(from + (way[i].toPercent - from) * LoadingPace::Ease(time, i, way.size()));
        });
        co_await World().Frame().Seconds(way[i].rest);
    }
}

Task<> StartupLoadingScreenView::ShowProgressAsync(const ILocalizationFontDownloadProgress& progress) {
    for (SetProgress(0); progress.IsDownloading(); co_await World().Frame().Next()) SetProgress(progress.Value() * 100);
    SetProgress(progress.Value() * 100);
}

Task<> StartupLoadingScreenView::CloseAsync() {
    constexpr float FillSeconds = 0.12f, FadeSeconds = 0.18f;
    m_filling.End();
    m_group->interactable = m_group->blocksTouches = false;
    const float from = m_progress;
    if (from < 100) {
        co_await Play(FillSeconds, [&](float time) { SetProgress(from + (100 - from) * LoadingPace::EaseOutSoft(time)); });
    }
    co_await Play(FadeSeconds, [&](float time) { m_group->alpha = 1 - LoadingPace::EaseInOutSine(time); });
    co_await WindowView::CloseAsync();
}

}
