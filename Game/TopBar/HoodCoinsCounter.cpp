#include "Game/TopBar/HoodCoinsCounter.h"

#include <algorithm>
#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarConfig.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/TopBar/CounterToken.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsRegistration.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::TopBar {

using namespace Services::LayerCommunication;
using namespace Services::NavigationBar;
using Engine::Task;
using Services::Audio::AudioClipType;
using Services::Audio::AudioSourceManager;
using Velmora::Layers::LayerCommunicatorService;

void HoodCoinsCounterView::Initialize() {
    HoodCounterView::Initialize();
    UnblockButton();
    SetIconValueObjectActive(false);
    StopCoinAnimation();
}

void HoodCoinsCounterView::Release() {
    m_counting.End();
    HoodCounterView::Release();
}

void HoodCoinsCounterView::SetValue(int32_t value, bool needToAnimate) {
    constexpr double Seconds = 0.5;
    m_counting.End();
    m_value = value;
    m_before = m_shown;
    if (!needToAnimate || !animationEnabled) {
        HoodCounterView::SetValue(m_shown = value);
    } else if (m_landedCoins > 0) {
        CountLanded();
    } else {
        m_counting = CountTo(value, Seconds);
    }
}

void HoodCoinsCounterView::OnCoinLanded(int32_t count) {
    SetAddCoinsActive(true);
    ++m_landedCoins;
    m_landing = std::max(count, m_landedCoins);
    CountLanded();
}

void HoodCoinsCounterView::SetAddCoinsActive(bool isActive) {
    m_coin->SetFlag("AddCoins", isActive);
    if (isActive || m_landedCoins == 0) return;
    m_landing = m_landedCoins;
    CountLanded();
    m_landedCoins = 0;
}

void HoodCoinsCounterView::CountLanded() {
    constexpr double Seconds = 0.12;
    const double part = static_cast<double>(m_landedCoins) / m_landing;
    // If the app is paused before the first coin lands, for example by a phone call, CoinAwardService adds all coins to
    // the balance at once. The number then rises to the whole balance, and must not go down when the coins land.
    const int32_t least = std::min(m_shown, m_value);
    m_counting.End();
    m_counting =
        CountTo(std::max(least, m_before + static_cast<int32_t>(std::lround(part * (m_value - m_before)))), Seconds);
}

Task<> HoodCoinsCounterView::CountTo(int32_t value, double seconds) {
    auto& frame = World().Frame();
    const double from = m_shown;
    for (double elapsed = frame.Delta(); elapsed < seconds; elapsed += frame.Delta()) {
        m_shown = static_cast<int32_t>(std::nearbyint(from + elapsed / seconds * (value - from)));
        HoodCounterView::SetValue(m_shown);
        co_await frame.Next();
    }
    HoodCounterView::SetValue(m_shown = value);
}

void HoodCoinsCounterPresenter::Initialize() {
    const auto& coins = Get<Services::Inventory::InventoryService>().Observe(Services::Inventory::InventoryElements::Coins);
    View().SetValue(coins.Value(), false);
    On(View().ButtonPressed, [this] { OnShopPressed(); });
    Keep(coins.Subscribe([this](int32_t count) { View().SetValue(count); }));

    const bool hasShop = Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(GameWindowsNames::ShopView);
    Keep(Get<Services::TopBar::CoinsButtonStateService>().IsActive().Subscribe(
        [this, hasShop](bool isActive) { View().UpdateButtonState(isActive && hasShop); }));

    auto& layers = Get<LayerCommunicatorService>();
    Keep(layers.Subscribe<UpdateHoodStateEvent>([this](const auto& event) { m_invokeSource = event.invokeSource; }));
    Keep(layers.Subscribe<UpdateShopPlacementEvent>([this](const auto& event) { m_shopPlacement = event.placement; }));
    Keep(layers.Subscribe<UpdateParticleStateEvent>([this](const auto& event) { View().ActivateParticle(event.activate); }));
    Keep(layers.Subscribe<ShopRequestedEvent>([this](const auto& event) {
        if (!event.placement.empty()) m_shopPlacement = event.placement;
        OpenShop();
    }));
    Keep(AddToken(Get<Services::UiTokens::UiTokensService>(), WindowsConstants::UiTokens::HoodCoinsCounter, View()));
}

void HoodCoinsCounterPresenter::OnShopPressed() {
    auto& audio = Get<AudioSourceManager>();
    audio.PlayMusic(AudioClipType::MainBackgroundMusic);
    audio.PlayClip(AudioClipType::ShopOpenClip);
    Get<Velmora::Input::IVibrationService>().Play(Platform::VibrationType::RigidImpact);
    Get<LayerCommunicatorService>().Send(Services::Levels::GameplayUIStateEvent{
        Services::Levels::GameplayState::Pause, Services::Levels::TriggerSource::CoinsWidget});
    OpenShop();
}

void HoodCoinsCounterPresenter::OpenShop() {
    if (Get<Services::Configuration::AdsConfigs>().inGameBannerEnabled) {
        Get<Services::Ads::IAdsService>().HideBanner();
    }
    // From a popup, the shop opens as a window, so that the player returns to the popup.
    if (Get<NavigationBarTabState>().IsBarActive() && !Get<Velmora::Windows::WindowsService>().IsPopupOpen()) {
        return Get<NavigationBarTabRequests>().TabRequested.Fire(std::string(NavigationBarTabIds::Shop));
    }
    Get<Velmora::Windows::StateWindows>().ShowInBackground(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::ShopView),
        ShopWindowPayload{.placement = m_shopPlacement, .invokeSource = m_invokeSource});
}

}
