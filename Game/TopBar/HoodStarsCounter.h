#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Game/TopBar/CounterToken.h"

namespace Game::TopBar {

class HoodStarsCounterView : public Services::TopBar::HoodCounterView {
public:
    void Initialize() override {
        HoodCounterView::Initialize();
        UnblockButton();
        SetIconValueObjectActive(false);
    }
};

// The number of stars that the counter shows. New stars are in the inventory before they fly to the counter, so the
// counter waits for their arrival.
class DisplayedStars : Engine::ServiceUser {
public:
    explicit DisplayedStars(Engine::Container& services);

    const Engine::ReactiveProperty<int32_t>& Value() const { return m_value; }

    // Shows `stars` until the result is destroyed.
    [[nodiscard]] Engine::DisposableAction OverrideValue(const Engine::ReactiveProperty<int32_t>& stars);

    // Shows all stars of the inventory. Call this when flying stars arrive.
    void ShowArrived();
    // Normally, the counter waits at most two seconds for new stars to arrive. While the result exists, there is no
    // limit. For a window that lets the player look at a reward before it flies.
    [[nodiscard]] Engine::DisposableAction HoldNew();

private:
    void FollowLatestSource();
    void OnInventoryChanged(int32_t count);
    Engine::Task<> ShowLater();

    Engine::ReactiveProperty<int32_t> m_value;
    std::vector<const Engine::ReactiveProperty<int32_t>*> m_sources;
    Engine::Subscription m_following;
    Engine::Task<> m_waiting;
    int32_t m_holds = 0;
};

class HoodStarsCounterPresenter : public Services::TopBar::HoodCounterPresenter<HoodStarsCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override {
        // When the game closes, the number can still change after the top bar has been destroyed.
        Keep(Get<DisplayedStars>().Value().Subscribe([this](int32_t count) {
            if (BaseView()) View().SetValue(count);
        }));
        Keep(AddToken(Get<Services::UiTokens::UiTokensService>(),
                      Services::Windows::WindowsConstants::UiTokens::HoodStarsCounter, View()));
    }
};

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
