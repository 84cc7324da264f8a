#pragma once

#include <functional>

#include "Game/Services/Ads/IAdsService.h"
#include "Game/Services/Saves/UserDataService.h"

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

class AdsFlowService : public IAdsFlowService {
public:
    AdsFlowService(const Saves::UserDataService& userData, IAdsServiceProvider& ads) : m_userData(userData), m_ads(ads) {}

    AdsShowPayload GetAdsShowPayload(const std::string& placement) const override;
    Engine::Task<> RequestInterstitialShowAsync(std::string placement) override;
    Engine::Task<> RequestRewardedShowAsync(std::string placement, std::function<void()> onSuccess) override;

private:
    const Saves::UserDataService& m_userData;
    IAdsServiceProvider& m_ads;
};

}
