#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

using Core::BoosterType;
using Services::Ads::RewardedPlacement;
using Services::Windows::IGameWindowView;

constexpr RewardedPlacement GetRewardedPlacement(BoosterType booster) {
    switch (booster) {
        case BoosterType::Undo:
            return RewardedPlacement::booster_undo;
        case BoosterType::WildJoker:
            return RewardedPlacement::booster_joker;
        default:
            return RewardedPlacement::booster_hint;
    }
}

// Gives the player a booster for watching an ad.
class RewardedBoosterHandler : Engine::ServiceUser {
public:
    RewardedBoosterHandler(Engine::Container& services, IGameWindowView& view)
        : ServiceUser(services), m_view(view), m_showing(Get<Engine::Frame>().Errors()) {}

    // Starts an ad as soon as one is ready. If none is ready after a few seconds, opens a popup with a "retry" button
    // and ends. The token cancels the wait for an ad, but not the ad itself.
    Engine::Task<> RewardedAdsRequestHandler(BoosterType booster, Engine::CancellationToken token);

private:
    Engine::Task<> ShowRewardedAdAsync(BoosterType booster);

    IGameWindowView& m_view;
    Services::Ads::IAdsServiceProvider& m_ads = Get();
    Services::Ads::IAdsFlowService& m_adsFlow = Get();
    Engine::TaskScope m_showing;
};

}
