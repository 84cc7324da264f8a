#include "Game/OldTown/MetaDisplayService.h"

#include "Game/OldTown/MetaService.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/TopBar/HoodStarsCounter.h"

namespace Game::OldTown {

static const Services::TopBar::HoodAccessId AccessId{"MetaDisplayService"};

MetaDisplayService::MetaDisplayService(Engine::Container& services)
    : ServiceUser(services), m_stars(Get<Engine::Frame>().Errors()) {
    auto& store = Get<IMetaStore>();
    if (const auto state = store.State()) m_stars.SetValue(state->stars);
    m_following = store.Subscribe([this](const MetaState& state) { m_stars.SetValue(state.stars); });
}

Engine::DisposableAction MetaDisplayService::ShowStarsInCounter() {
    return Get<TopBar::DisplayedStars>().OverrideValue(m_stars);
}

Task<> MetaDisplayService::TryShowMetaAsync() {
    m_logger.Debug("{0}[meta_display_service] show", LogTag);
    co_await m_scenes.Initialize();
    m_access = Get<Services::TopBar::HoodAccessService>().AccessFrom(AccessId);
    // If the new town is also on, the star counter keeps showing the stars for that town.
    using namespace Services::Configuration;
    if (!Get<FeatureFlagService>().IsEnabled(FeatureFlags::Meta)) m_counting = ShowStarsInCounter();
}

Task<> MetaDisplayService::TryHideMetaAsync() {
    m_logger.Debug("{0}[meta_display_service] hide", LogTag);
    m_access.Dispose();
    m_counting.Dispose();
    return m_scenes.CloseCurrent();
}

}
