#include "Game/TopBar/HoodCounters.h"

#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/UiTokens/UiTokensService.h"
#include "Game/Services/Windows/PayloadParts.h"

namespace Game::TopBar {

using Engine::Task;
using Services::Inventory::InventoryService;
namespace InventoryElements = Services::Inventory::InventoryElements;

namespace {

// By which rewards that fly find the counter. It is forgotten with the result.
Engine::DisposableAction AddToken(Services::UiTokens::UiTokensService& tokens, std::string_view id, HoodCounterView& view) {
    const auto activity = tokens.CurrentActivity();
    if (!activity) return {};
    activity->Add({std::string(id), view.IncrementAnimationTarget()});
    return Engine::DisposableAction([&tokens, added = std::weak_ptr(activity), id] {
        if (const auto open = added.lock(); open && open == tokens.CurrentActivity()) open->Remove(id);
    });
}

}

void HoodCoinsCounterView::Initialize() {
    HoodCounterView::Initialize();
    UpdateButtonState(false);
}

void HoodCoinsCounterView::SetValue(int32_t value, bool needToAnimate) {
    m_counting.End();
    if (needToAnimate) {
        m_counting = CountTo(value);
    } else {
        HoodCounterView::SetValue(m_shown = value);
    }
}

Task<> HoodCoinsCounterView::CountTo(int32_t value) {
    constexpr double Duration = 0.5;
    auto& frame = World().Frame();
    const double from = m_shown;
    for (double elapsed = frame.Delta(); elapsed < Duration; elapsed += frame.Delta()) {
        m_shown = static_cast<int32_t>(std::nearbyint(from + elapsed / Duration * (value - from)));
        HoodCounterView::SetValue(m_shown);
        co_await frame.Next();
    }
    HoodCounterView::SetValue(m_shown = value);
}

void HoodCoinsCounterPresenter::Initialize() {
    const auto& coins = Get<InventoryService>().Observe(InventoryElements::Coins);
    View().SetValue(coins.Value(), false);
    Keep(coins.Subscribe([this](int32_t count) { View().SetValue(count); }));
    Keep(AddToken(Get<Services::UiTokens::UiTokensService>(),
                  Services::Windows::WindowsConstants::UiTokens::HoodCoinsCounter, View()));
}

void HoodLivesCounterView::SetLives(int32_t count, bool areFull) {
    SetIconValueObjectActive(true);
    SetIconValue(count);
    if (areFull) {
        m_text->Say("Hood/Full");
    } else {
        m_text->SetText("");
    }
}

void HoodLivesCounterPresenter::Initialize() {
    const int32_t maxAmount = Get<Services::Configuration::GameplayRemoteConfigs>().livesConfig.maxAmount;
    Keep(Get<InventoryService>().Observe(InventoryElements::Lives).Subscribe([this, maxAmount](int32_t count) {
        View().SetLives(count, count >= maxAmount);
    }));
}

}
