#include "Game/MainScreen/OldTownAtHome.h"

#include "Engine/Objects/Templates.h"
#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"

namespace Game::MainScreen {

OldTownAtHome::OldTownAtHome(Engine::Container& services, MainWindowView& view) : ServiceUser(services), m_view(view) {
    m_button =
        Get<Engine::Templates>().Create("OldTown/QuestsButton", view.QuestsButton()).Get<OldTown::MetaQuestsButtonView>();
    m_button->Owner().SetActive(false);
    m_events.Bind(m_button->button->clicked, [this] { return OpenQuestsAsync(); }, Get<Engine::Frame>().Errors());

    auto& store = Get<OldTown::IMetaStore>();
    m_building = store.Subscribe([this](const OldTown::MetaState& state) { Show(state); });
    if (const auto state = store.State()) Show(*state);
    m_events.Bind(Get<OldTown::MetaSceneService>().IsShown().Subscribe([this](bool isShown) {
        if (m_view) m_view->ShowWorld(!isShown);
    }));
}

Task<> OldTownAtHome::OpenQuestsAsync() {
    constexpr auto Quests = GameWindowsNames::MetaQuestsPopup;
    if (const auto pages = Get<Services::NavigationBar::NavigationService>().CurrentActivity()) {
        co_await pages->Navigate({.id = Quests.ToString()});
    } else {
        co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
            Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Quests));
    }
}

void OldTownAtHome::Show(const OldTown::MetaState& state) {
    const auto* scene = OldTown::TryGetActiveSceneState(&state);
    if (!m_button || !scene) return;
    m_button->Owner().SetActive(true);
    m_button->Setup("Town/" + scene->sceneId, scene->progress.purchased, scene->progress.total);
}

}
