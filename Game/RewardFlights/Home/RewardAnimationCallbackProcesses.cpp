#include "Game/RewardFlights/Home/RewardAnimationCallbackProcesses.h"

#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::RewardFlights::Home {

using namespace Services::LayerCommunication;
using Velmora::Layers::LayerCommunicatorService;

void CoinsCallbackProcess::ProcessStart(IMainRewardItemView&) {
    Get<LayerCommunicatorService>().Send(UpdateParticleStateEvent{.activate = true});
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::CoinsWinScreenClip);
}

void CoinsCallbackProcess::ProcessTokenUpdate(IMainRewardItemView&, int32_t, int32_t) {
    CreditCoins(Services());
    m_vibration.Play(Velmora::Input::VibrationType::LightImpact);
}

void CoinsCallbackProcess::ProcessFinish(IMainRewardItemView&) {
    CreditCoins(Services());
    Get<LayerCommunicatorService>().Send(UpdateParticleStateEvent{.activate = false});
}

void InfiniteLivesCallbackProcess::ProcessStart(IMainRewardItemView&) {
    Get<LayerCommunicatorService>().Send(LivesCounterRewardFlightEvent{.isInFlight = true});
}

void InfiniteLivesCallbackProcess::ProcessFinish(IMainRewardItemView&) {
    CreditInfiniteLives(Services());
    Get<LayerCommunicatorService>().Send(LivesCounterRewardFlightEvent{.isInFlight = false});
}

}
