#pragma once

#include "Game/Services/Configuration/FeatureFlagService.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/TopBar/HoodCounterPresenter.h"
#include "Game/Services/TopBar/IHoodCounterAvailabilityProvider.h"
#include "Game/Services/Windows/PayloadParts.h"
#include "Game/TopBar/CounterToken.h"

namespace Game::TopBar {

// The stars, which build the player's world.
class HoodStarsCounterView : public Services::TopBar::HoodCounterView {
public:
    void Initialize() override {
        HoodCounterView::Initialize();
        UnblockButton();
        SetIconValueObjectActive(false);
    }
};

class HoodStarsCounterPresenter : public Services::TopBar::HoodCounterPresenter<HoodStarsCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override {
        const auto& stars =
            Get<Services::Inventory::InventoryService>().Observe(Services::Inventory::InventoryElements::Stars);
        Keep(stars.Subscribe([this](int32_t count) { View().SetValue(count); }));
        Keep(AddToken(Get<Services::UiTokens::UiTokensService>(),
                      Services::Windows::WindowsConstants::UiTokens::HoodStarsCounter, View()));
    }
};

// Without a town to build there are no stars.
class HoodStarsCounterAvailabilityProvider : public Services::TopBar::IHoodCounterAvailabilityProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::TopBar::HoodCounterId HoodCounterId() const override { return Services::TopBar::HoodCounterId::Stars; }
    bool IsAvailable() const override {
        const auto& flags = Get<Services::Configuration::FeatureFlagService>();
        return flags.IsEnabled(Services::Configuration::FeatureFlags::Meta) ||
               flags.IsEnabled(Services::Configuration::FeatureFlags::MetaOld);
    }
};

}
