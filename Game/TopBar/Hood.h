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

// The bar at the top of the screen in which the counters stand: at home as in a level in the same places and the same size. It is
// there before all other windows, and stays.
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
