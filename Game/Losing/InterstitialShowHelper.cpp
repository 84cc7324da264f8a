#include "Game/Losing/InterstitialShowHelper.h"

#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Losing {

using Engine::TimeKind;
using Services::Ads::IAdsFlowService;

InterstitialShowHelper::InterstitialShowHelper(Engine::Container& services)
    : ServiceUser(services), m_requested(Get<Engine::Frame>().Errors()) {}

void InterstitialShowHelper::Request(const std::string& placement) {
    m_requested.Run(Get<IAdsFlowService>().RequestInterstitialShowAsync(placement));
}

Engine::Task<> InterstitialShowHelper::ShowInterstitialWithBlockAsync(std::string placement, double showWindowSeconds) {
    const auto blocked = Get<Velmora::Input::BlockableInput>().Hold();
    auto& frame = Get<Engine::Frame>();
    Engine::Task<> request = Get<IAdsFlowService>().RequestInterstitialShowAsync(std::move(placement));
    const double end = frame.Time(TimeKind::Unscaled) + showWindowSeconds;
    while (!request.IsDone() && frame.Time(TimeKind::Unscaled) < end) co_await frame.Next();
    // If the ad is not over after `showWindowSeconds`, the request is cancelled when this function ends. An error is
    // only logged, so that the player can leave the lost level.
    if (const auto error = request.Error()) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[InterstitialShowHelper] The ad has failed");
    }
}

}
