#pragma once

#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::TopBar {

using Services::TopBar::HoodAccessService;

struct IHoodView : IContract {
    virtual Object& Content() = 0;
};

class HoodView : public WindowView, public IHoodView {
public:
    HoodView() {
        windowType = Velmora::Windows::WindowType::Overlay;
        ignoreBackButton = true;
    }
    Object& Content() override { return *m_content; }

private:
    Control<Object> m_content{this, "Content"};
};

// The bar with the counters at the top of the screen. It opens once, when the game starts, and then stays open. So the
// counters keep their place and size when the player moves between the main screen and levels.
class HoodPresenter : public Presenter<IHoodView> {
public:
    using Presenter::Presenter;

    void Initialize() override {
        m_hood.Initialize(Get<Services::TopBar::TopBarSettings>().counters, View().Content());
        m_accesses.ApplyAll();
        KeepWhileOpen(m_accesses.AccessFrom(GameWindowsNames::Hood, HoodAccessService::AsRoot::Yes));
    }
    void Release() override { m_hood.ReleaseCounters(); }

private:
    Services::TopBar::HoodService& m_hood = Get();
    HoodAccessService& m_accesses = Get();
};

}
