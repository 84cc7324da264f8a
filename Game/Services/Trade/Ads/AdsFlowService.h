#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

class IAdsFlowService {
public:
    virtual ~IAdsFlowService() = default;
    virtual AdsShowPayload GetAdsShowPayload(const std::string& placement) const = 0;
    // Ends when the ad has ended, or at once if no ad may be shown.
    virtual Engine::Task<> RequestInterstitialShowAsync(std::string placement) = 0;
    // `onSuccess` is called only if the reward was earned.
    virtual Engine::Task<> RequestRewardedShowAsync(std::string placement, std::function<void()> onSuccess) = 0;
};

class AdsFlowService : public IAdsFlowService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    AdsShowPayload GetAdsShowPayload(const std::string& placement) const override;
    Engine::Task<> RequestInterstitialShowAsync(std::string placement) override;
    Engine::Task<> RequestRewardedShowAsync(std::string placement, std::function<void()> onSuccess) override;
};

}
