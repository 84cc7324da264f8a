#include "Game/TopBar/HoodStarsCounter.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::TopBar {

DisplayedStars::DisplayedStars(Engine::Container& services) : ServiceUser(services), m_value(Get<Engine::Frame>().Errors()) {
    m_sources.push_back(
        &Get<Services::Inventory::InventoryService>().Observe(Services::Inventory::InventoryElements::Stars));
    FollowLatestSource();
}

Engine::DisposableAction DisplayedStars::OverrideValue(const Engine::ReactiveProperty<int32_t>& stars) {
    m_sources.push_back(&stars);
    FollowLatestSource();
    return Engine::DisposableAction([this, &stars] {
        m_sources.erase(std::ranges::find(m_sources, &stars));
        FollowLatestSource();
    });
}

void DisplayedStars::FollowLatestSource() {
    m_following = m_sources.back()->Subscribe([this](int32_t count) { m_value.SetValue(count); });
}

}
