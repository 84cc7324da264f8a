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
    m_waiting = {};
    m_value.SetValue(m_sources.back()->Value());
    const bool isInventory = m_sources.size() == 1;
    m_following = m_sources.back()->Subscribe([this, isInventory](int32_t count) {
        if (isInventory) {
            OnInventoryChanged(count);
        } else {
            m_value.SetValue(count);
        }
    });
}

void DisplayedStars::OnInventoryChanged(int32_t count) {
    if (count <= m_value.Value()) {
        m_waiting = {};
        m_value.SetValue(count);
    } else if (m_waiting.IsEmpty() || m_waiting.IsDone()) {
        m_waiting = ShowLater();
    }
}

// Some stars never fly to the counter, so ShowArrived is not called for them.
Engine::Task<> DisplayedStars::ShowLater() {
    constexpr double LongestFlight = 2;
    co_await Get<Engine::Frame>().Seconds(LongestFlight);
    co_await Get<Engine::Frame>().Until([this] { return m_holds == 0; });
    m_value.SetValue(m_sources.back()->Value());
}

Engine::DisposableAction DisplayedStars::HoldNew() {
    ++m_holds;
    return Engine::DisposableAction([this] { --m_holds; });
}

void DisplayedStars::ShowArrived() {
    m_waiting = {};
    m_value.SetValue(m_sources.back()->Value());
}

}
