#include "Game/MainScreen/MainWindowView.h"

namespace Game::MainScreen {

void MainWindowView::PreInitialize() {
    m_play->Owner().SetActive(false);
    m_comingSoon->SetActive(false);
    m_quests->SetActive(false);
    m_loading->SetActive(true);
    SetInputBlocked(false);
}

void MainWindowView::SetWidgetsTopOffset(bool hasBar) {
    constexpr float CascadeEventOnWidgetsTopOffset = -350;
    constexpr float CascadeEventOffWidgetsTopOffset = -150;
    const float bottom = m_widgets->size.y - m_widgets->offset.y;
    m_widgets->offset.y = hasBar ? CascadeEventOnWidgetsTopOffset : CascadeEventOffWidgetsTopOffset;
    m_widgets->size.y = bottom + m_widgets->offset.y;
    m_cascadeBar->SetActive(hasBar);
    m_hasCascadeBar = hasBar;
}

Engine::Vector2 MainWindowView::GetTargetWorld(MainFlowRewardTargetId target) const {
    if (target == MainFlowRewardTargetId::CoinsCounter) return m_coinsCounter->WorldPosition();
    if (target == MainFlowRewardTargetId::BottomBar) return m_bottomBar->WorldPosition();
    return {};
}

void MainWindowView::ShowTown(const std::function<bool(const std::string&, const std::string&)>& isBuilt) {
    for (const auto& region : m_town->Children()) {
        for (const auto& object : region->Children()) object->SetActive(isBuilt(region->Name(), object->Name()));
    }
}

void MainWindowView::SetInputBlocked(bool isBlocked) {
    m_blocker->Owner().SetActive(isBlocked);
    for (auto* signal : {&PlayPressed, &SettingsPressed}) {
        if (isBlocked) {
            signal->Block();
        } else {
            signal->Unblock();
        }
    }
}

void MainWindowView::SetDataAndUpdateView(int32_t levelNumber, bool isContinueGame, bool isComingSoon) {
    m_play->Owner().SetActive(!isComingSoon);
    m_quests->SetActive(!isComingSoon);
    m_comingSoon->SetActive(isComingSoon);
    m_loading->SetActive(false);
    m_level->SetTextByKey(isContinueGame ? "MainScreen/ContinueLevel" : "MainScreen/PlayLevel",
                          {std::to_string(levelNumber)});
}

void MainWindowView::InitializeRewardMultiplier(bool isVisible, float multiplier) {
    m_multiplier->Initialize(isVisible);
    m_multiplier->SetMultiplier(multiplier);
}

}
