#pragma once

#include "Game/Services/Configuration/Sections/Gameplay.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/TopBar/HoodAccessService.h"
#include "Game/Services/Windows/Window.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::TopBar {

using Services::LayerCommunication::InvokeSource;
using Services::TopBar::HoodAccessService;

struct IHoodView : IContract {
    virtual Object& Content() = 0;
    virtual void Resize(bool isGameLayout) = 0;
};

class HoodView : public WindowView, public IHoodView {
public:
    HoodView() {
        windowType = Velmora::Windows::WindowType::Overlay;
        ignoreBackButton = true;
    }
    Object& Content() override { return *m_content; }
    void Resize(bool isGameLayout) override { m_layout->Play(isGameLayout ? "game" : "base"); }

private:
    Control<Animator> m_layout{this, ""};
    Control<Object> m_content{this, "Content"};
};

// The bar at the top of the screen in which the counters stand. It is there before all other windows, and stays.
class HoodPresenter : public Presenter<IHoodView> {
public:
    using Presenter::Presenter;

    void Initialize() override {
        m_hood.Initialize(Get<Services::TopBar::TopBarSettings>().counters, View().Content());
        m_accesses.ApplyAll();
        KeepWhileOpen(m_accesses.AccessFrom(GameWindowsNames::Hood, HoodAccessService::AsRoot::Yes));
        KeepWhileOpen(m_layers.Subscribe<Services::LayerCommunication::UpdateHoodStateEvent>(
            [this](const auto& event) { View().Resize(HasGameLayout(event.invokeSource)); }));
        View().Resize(false);
    }
    void Release() override { m_hood.ReleaseCounters(); }

private:
    // A level with a streak has a bar of its own below the counters.
    bool HasGameLayout(InvokeSource source) const {
        const auto& streak = Get<Services::Configuration::InGameStreakConfig>();
        const int32_t level = Get<Services::Saves::UserDataService>().LevelNumber();
        const bool hasStreak = streak.enable && level >= streak.minLevel;
        return source == InvokeSource::WinScreen || (hasStreak && source == InvokeSource::GameScreen);
    }

    Services::TopBar::HoodService& m_hood = Get();
    HoodAccessService& m_accesses = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
};

}
