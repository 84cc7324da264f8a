#include "Game/TopBar/HoodStarsCounter.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::TopBar {

CountedStars::CountedStars(Engine::Container& services) : ServiceUser(services), m_value(Get<Engine::Frame>().Errors()) {
    m_sources.push_back(
        &Get<Services::Inventory::InventoryService>().Observe(Services::Inventory::InventoryElements::Stars));
    FollowLast();
}

Engine::DisposableAction CountedStars::CountInstead(const Engine::ReactiveProperty<int32_t>& stars) {
    m_sources.push_back(&stars);
    FollowLast();
    return Engine::DisposableAction([this, &stars] {
        m_sources.erase(std::ranges::find(m_sources, &stars));
        FollowLast();
    });
}

void CountedStars::FollowLast() {
    m_following = m_sources.back()->Subscribe([this](int32_t count) { m_value.SetValue(count); });
}

}
