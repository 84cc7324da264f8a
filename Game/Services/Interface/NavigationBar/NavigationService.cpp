#include "Game/Services/Interface/NavigationBar/NavigationService.h"

#include <stdexcept>

#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Modules/Assets/AssetsLoaderService.h"

namespace Game::Services::NavigationBar {

RECORD_MEMBERS(NavigationBarButtonData, "Game.Services.NavigationBar.NavigationBarButtonData", id, icon, localizationKey,
               uiTokenId)
RECORD_MEMBERS(NavigationBarConfig, "Game.Services.NavigationBar.NavigationBarConfig", navigationBarButtonPrefab, buttons)

static constexpr const char* ConfigAddress = "NavigationBarConfig";

INavigationHandler& NavigationActivity::Handler() const {
    if (!m_handler) throw std::logic_error("NavigationActivity has ended");
    return *m_handler;
}

bool NavigationService::Enabled() const {
    return Get<Configuration::FeatureFlagService>().IsEnabled(Configuration::FeatureFlags::NavigationBar);
}

Engine::Task<> NavigationService::InitializeAsync(Velmora::Memory::MemoryContext memory, Engine::CancellationToken token) {
    if (!Enabled()) co_return;
    m_memory = memory.CreateChildContextSource();
    const auto config = co_await Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<NavigationBarConfig>(
        Velmora::Assets::AddressableAssetReference(ConfigAddress), m_memory, std::move(token));
    if (!config.IsSuccess()) throw std::runtime_error(std::string(ConfigAddress) + " failed to load");
    Get<INavigationHandler>().Initialize(*config.asset, m_memory);
}

std::shared_ptr<NavigationActivity> NavigationService::BeginActivity() {
    if (m_activity) throw std::logic_error("Navigation activity already exists");
    m_hasBegunWithoutBar = !Enabled();
    if (!m_hasBegunWithoutBar) m_activity = std::make_shared<NavigationActivity>(Get<INavigationHandler>());
    return m_activity;
}

void NavigationService::EndActivity() {
    if (std::exchange(m_hasBegunWithoutBar, false)) return;
    if (!m_activity) {
        if (Enabled()) throw std::logic_error("Navigation activity doesn't exist");
        return;
    }
    std::exchange(m_activity, nullptr)->m_handler = nullptr;
    m_memory.Release();
}

}
