#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Level {

struct IAdsView : IContract {};

class AdBreakView : public AnimatedWindowView, public IAdsView {};

// Announces an ad in the middle of a level. AdsBreakService opens this window shortly before the ad and closes it after
// the ad.
class AdsBreakPresenter : public Presenter<IAdsView> {
    using Presenter::Presenter;

    void Activate() override {
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = "in_game", .screenName = "ad_break"});
    }
};

}
