#include "Game/RewardFlights/Home/RewardAnimationCallbackProcesses.h"

#include "Game/Services/Audio/AudioSourceManager.h"
#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Lives/IInfiniteLives.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::RewardFlights::Home {

using namespace Services::LayerCommunication;
using Velmora::Layers::LayerCommunicatorService;

CoinsCallbackProcess::CoinsCallbackProcess(Engine::Container& services)
    : ServiceUser(services), m_hapticLimiter(Get<Engine::Frame>(), HapticMinIntervalSec) {}

void CoinsCallbackProcess::ProcessStart(IMainRewardItemView&) {
    Get<LayerCommunicatorService>().Send(UpdateParticleStateEvent{.activate = true});
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::CoinsWinScreenClip);
}

void CoinsCallbackProcess::ProcessTokenUpdate(IMainRewardItemView&, int32_t, int32_t) {
    if (m_hapticLimiter.TryConsume()) {
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
    }
}

void CoinsCallbackProcess::ProcessFinish(IMainRewardItemView&) {
    Get<Services::Economy::CoinAwardService>().FlushPending();
    Get<LayerCommunicatorService>().Send(UpdateParticleStateEvent{.activate = false});
}

void InfiniteLivesCallbackProcess::ProcessStart(IMainRewardItemView&) {
    Get<LayerCommunicatorService>().Send(LivesCounterRewardFlightEvent{.isInFlight = true});
}

void InfiniteLivesCallbackProcess::ProcessFinish(IMainRewardItemView&) {
    if (auto* lives = Services().Try<Game::Services::Lives::IInfiniteLivesAwardService>()) lives->FlushPending();
    Get<LayerCommunicatorService>().Send(LivesCounterRewardFlightEvent{.isInFlight = false});
}

RewardAnimationCallbackProcessProvider::RewardAnimationCallbackProcessProvider(
    const std::vector<IRewardAnimationCallbackProcess*>& processes) {
    for (auto* process : processes) m_processes[process->RewardType()] = process;
}

IRewardAnimationCallbackProcess& RewardAnimationCallbackProcessProvider::Get(RewardType type) {
    const auto found = m_processes.find(type);
    return found == m_processes.end() ? m_default : *found->second;
}

}
