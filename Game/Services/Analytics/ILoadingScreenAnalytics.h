#pragma once

#include <string>

namespace Game::Services::Analytics {

class ILoadingScreenAnalytics {
public:
    virtual ~ILoadingScreenAnalytics() = default;

    // What the next loading screens are there for.
    virtual void SetLoadingScreenAnalyticsPlacement(std::string placement) = 0;
    virtual void SendLoadingScreenShowEvent() = 0;
};

class NoLoadingScreenAnalytics : public ILoadingScreenAnalytics {
public:
    void SetLoadingScreenAnalyticsPlacement(std::string) override {}
    void SendLoadingScreenShowEvent() override {}
};

}
