#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

// These classes add the state of timed events and offers to the analytics events about screens and levels.
namespace Game::LiveOps {

using Services::Analytics::EventParams;
using Services::Analytics::GameplayScreenAnalyticsEventContext;
using Services::Analytics::ILevelAnalyticsContributor;
using Services::Analytics::IScreenAnalyticsContributor;
using Services::Analytics::LevelAnalyticsEventContext;

class StarterOfferAnalytics : public IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
};

class PiggyBankAnalytics : public IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
};

class DecoyOfferAnalytics : public IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
};

class EndlessTreasureAnalytics : public IScreenAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
};

class WinStreakAnalytics : public IScreenAnalyticsContributor, public ILevelAnalyticsContributor, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
    void Contribute(EventParams& event, const LevelAnalyticsEventContext& context) override;
};

class CascadeEventContributorAnalytics : public IScreenAnalyticsContributor,
                                         public ILevelAnalyticsContributor,
                                         Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) override;
    void Contribute(EventParams& event, const LevelAnalyticsEventContext& context) override;
};

}
