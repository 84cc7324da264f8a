#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

// What screens ask for advertisements, by the name of the placement alone.
class IAdsFlowService {
public:
    virtual ~IAdsFlowService() = default;
    virtual AdsShowPayload GetAdsShowPayload(const std::string& placement) const = 0;
    // Over when the attempt is, whether or not anything was shown.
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
