#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Level {

struct IAdsView : IContract {};

class AdBreakView : public AnimatedWindowView, public IAdsView {};

// Announces an ad in the middle of a level. The code that shows the ad opens this window before it and closes it
// afterwards.
class AdsBreakPresenter : public Presenter<IAdsView> {
    using Presenter::Presenter;

    void Activate() override {
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = "in_game", .screenName = "ad_break"});
    }
};

}
