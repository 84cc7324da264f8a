#include "Game/Level/BoosterClickHandler.h"

#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Level {

using Engine::Task;
using namespace Services::Windows;

// Until a hint has shown its move, another one would show the same move again.
static constexpr double SecondsOfAHint = 1.5;

Task<> BoosterClickHandler::OnHintPressed(Engine::CancellationToken token) {
    const double now = Get<Engine::Frame>().Clock().Seconds();
    if (now - m_lastHintTime < SecondsOfAHint) co_return;
    m_lastHintTime = now;
    co_await ProcessBoosterClick(BoosterType::Hint, &m_view.OnHintUsed, std::move(token));
}

Task<> BoosterClickHandler::OnUndoPressed(Engine::CancellationToken token) {
    if (m_view.UndoButtonState()) {
        co_await ProcessBoosterClick(BoosterType::Undo, &m_view.OnUndoUsed, std::move(token));
    } else {
        m_view.OnUndoUsed.Fire();
    }
}

Task<> BoosterClickHandler::ProcessBoosterClick(BoosterType booster, Engine::Signal<>* used,
                                                Engine::CancellationToken token) {
    Get<Services::Time::InactivityService>().NotifyUserActivity();
    bool triedToPurchase = false;
    if (Get<Services::Boosters::BoosterService>().TryToUseBooster(booster, triedToPurchase)) {
        if (used) used->Fire();
        if (booster == BoosterType::WildJoker) {
            co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
                Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::WildJokerSelectionPopup),
                WildJokerSelectionPopupPayload{.source = Services::Windows::TriggerSource::Gameplay});
        }
    } else if (triedToPurchase) {
        // For analytics, the shop gets the same placement as the ad that gives this booster.
        Get<Velmora::Layers::LayerCommunicatorService>().Send(
            Services::LayerCommunication::ShopRequestedEvent{std::string(Engine::NameOf(GetRewardedPlacement(booster)))});
    } else {
        co_await m_rewarded.RewardedAdsRequestHandler(booster, std::move(token));
    }
}

}
