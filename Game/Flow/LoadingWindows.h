#pragma once

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Content/Localization/ILocalizationFontDownloadProgress.h"
#include "Game/Services/Interface/LoadingScreen/StartupLoadingWindowLifetime.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Flow {

class GameLogoWindowView : public WindowView, public IGameLogoWindowView {};
class GameLogoWindowPresenter : public Presenter<IGameLogoWindowView> {
    using Presenter::Presenter;
};

class TransitionWindowView : public WindowView, public ITransitionWindowView {
public:
    Task<> ShowAsync() override {
        co_await WindowView::ShowAsync();
        SelectedContent().SetActive(true);
        if (auto* animator = SelectedContent().Get<Engine::Animator>()) co_await animator->PlayToEnd("in");
    }
    Task<> CloseAsync() override {
        if (auto* animator = SelectedContent().Get<Engine::Animator>()) co_await animator->PlayToEnd("out");
    }

private:
    void SetData(TransitionType type) override { m_type = type; }
    Object& SelectedContent() { return m_type == TransitionType::Game ? *m_game : *m_logo; }

    Control<Object> m_logo{this, "Logo"};
    Control<Object> m_game{this, "Game"};
    TransitionType m_type = TransitionType::Logo;
};

class TransitionWindowPresenter : public Presenter<ITransitionWindowView, TransitionPayload> {
    using Presenter::Presenter;
    void Initialize() override { View().SetData(Payload().type); }
};

struct IStartupLoadingScreenView : IContract {
    virtual void PlayAnimation(float seconds, int32_t maxProgressPercent) = 0;
    virtual void ShowDownloadingFontProgress(const Services::Localization::ILocalizationFontDownloadProgress& progress) = 0;
};

class StartupLoadingScreenView : public WindowView, public IStartupLoadingScreenView {
public:
    Task<> CloseAsync() override;

private:
    void PlayAnimation(float seconds, int32_t maxProgressPercent) override;
    void ShowDownloadingFontProgress(const Services::Localization::ILocalizationFontDownloadProgress& progress) override;
    void OnDestroy() override { m_filling.End(); }

    void SetProgress(float percent);
    Task<> FillAsync(float seconds, int32_t maxProgressPercent);
    Task<> ShowProgressAsync(const Services::Localization::ILocalizationFontDownloadProgress& progress);
    // Calls `show` in every frame with the progress from 0 to 1.
    Task<> Play(float seconds, std::function<void(float)> show);

    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Label> m_percent{this, "Percent"};
    Control<Label> m_caption{this, "Caption"};
    Control<Engine::CanvasGroup> m_group{this, ""};
    float m_progress = 0;
    Task<> m_filling;
};

class StartupLoadingScreenPresenter : public Presenter<IStartupLoadingScreenView, StartupLoadingScreenPayload> {
    using Presenter::Presenter;
    void Initialize() override { RunWhileOpen(InitializeAsync()); }
    Task<> InitializeAsync();
};

struct ILoadingScreenView : IContract {
    virtual void ShowFullBar() = 0;
};

// The short loading screen between the menu and the levels. If it follows the first loading screen, it shows a full
// progress bar. Otherwise it has no bar.
class LoadingScreenPresenter : public Presenter<ILoadingScreenView> {
    using Presenter::Presenter;
    void Initialize() override {
        if (Get<Services::LoadingScreen::StartupLoadingWindowLifetime>().IsOpen()) View().ShowFullBar();
    }
};
class LoadingScreenView : public AnimatedWindowView, public ILoadingScreenView {
    void ShowFullBar() override { m_afterStart->SetActive(true); }
    Control<Object> m_afterStart{this, "AfterStart"};
};

}
