#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/ReactiveProperty.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"
#include "Game/Services/Interface/TopBar/IHoodCounterAvailabilityProvider.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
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

// How many stars the counter shows: those that the player wins and spends in the town, or others while a screen is about them.
class CountedStars : Engine::ServiceUser {
public:
    explicit CountedStars(Engine::Container& services);

    const Engine::ReactiveProperty<int32_t>& Value() const { return m_value; }

    // For as long as the result is kept.
    [[nodiscard]] Engine::DisposableAction CountInstead(const Engine::ReactiveProperty<int32_t>& stars);

private:
    void FollowLast();

    Engine::ReactiveProperty<int32_t> m_value;
    std::vector<const Engine::ReactiveProperty<int32_t>*> m_sources;
    Engine::Subscription m_following;
};

class HoodStarsCounterPresenter : public Services::TopBar::HoodCounterPresenter<HoodStarsCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override {
        // When the game ends, the top bar goes first, and who had other stars counted gives the counter back to nobody.
        Keep(Get<CountedStars>().Value().Subscribe([this](int32_t count) {
            if (BaseView()) View().SetValue(count);
        }));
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
