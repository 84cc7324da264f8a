#include "Game/RewardFlights/Bought/RewardAnimationCallbackProcesses.h"

#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::RewardFlights::Bought {

using Services::Audio::AudioClipType;
using Services::Audio::AudioSourceManager;
using Services::TopBar::HoodAccessId;
using Services::TopBar::HoodAccessService;
using Velmora::Input::IVibrationService;
using Velmora::Input::VibrationType;

// The last row is also the default for types of rewards without reactions of their own. InstallCallbackProcesses gets
// this default from the container, which returns the service that was registered last.
static constexpr SimpleCallbackProcess::Feedback Feedbacks[] = {
    {RewardType::None, {}, {}},
    {RewardType::Puzzles, {}, {}},
    {RewardType::NoAds, AudioClipType::RewardSingle, AudioClipType::RewardSingle},
    {RewardType::Undo, AudioClipType::RewardSingle, AudioClipType::RewardMultiple},
    {RewardType::Hint, AudioClipType::RewardSingle, AudioClipType::RewardMultiple},
    {RewardType::Joker, AudioClipType::RewardSingle, AudioClipType::RewardMultiple},
    {RewardType::Magnet, AudioClipType::OneBoosterReward, AudioClipType::LotsBoostersReward},
    {RewardType::Hammer, AudioClipType::OneBoosterReward, AudioClipType::LotsBoostersReward},
};

static constexpr SimpleCallbackProcess::Feedback StarsFeedback = {RewardType::Stars, AudioClipType::OneBoosterReward,
                                                                  AudioClipType::LotsBoostersReward};

void InstallCallbackProcesses(Engine::Container& container) {
    Register<CoinsCallbackProcess, IRewardAnimationCallbackProcess>(container);
    Register<InfiniteLivesCallbackProcess, IRewardAnimationCallbackProcess>(container);
    container
        .Single<StarsCallbackProcess>(
            [](Engine::Container& c) { return std::make_unique<StarsCallbackProcess>(c, StarsFeedback); })
        .As<IRewardAnimationCallbackProcess>();
    for (const auto& feedback : Feedbacks) {
        container
            .Single<SimpleCallbackProcess>(
                [&feedback](Engine::Container& c) { return std::make_unique<SimpleCallbackProcess>(c, feedback); })
            .As<IRewardAnimationCallbackProcess>();
    }
    container.Single<RewardAnimationCallbackProcessProvider>([](Engine::Container& c) {
        return std::make_unique<RewardAnimationCallbackProcessProvider>(c.All<IRewardAnimationCallbackProcess>(),
                                                                        c.Get<SimpleCallbackProcess>());
    });
}

void SimpleCallbackProcess::ProcessStart(IRewardItemView& item) {
    const auto& clip = item.Amount() > 1 ? m_feedback.clipForSeveral : m_feedback.clip;
    if (!clip) return;
    Get<IVibrationService>().Play(VibrationType::RigidImpact);
    Get<AudioSourceManager>().PlayClip(*clip);
}

void CoinsCallbackProcess::ProcessRewardsPrepared(IRewardItemView&) {
    m_counterAccess = Get<HoodAccessService>().AccessFrom(HoodAccessId{"Coins Callback Prepared"});
}

void CoinsCallbackProcess::ProcessStart(IRewardItemView&) {
    auto* counter = Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins);
    if (auto* coins = dynamic_cast<TopBar::HoodCoinsCounterView*>(counter)) {
        m_counter = *coins;
        coins->StartCoinAnimation();
    }
    m_vibration.Play(VibrationType::RigidImpact);
    if (m_audioLimiter.TryConsume()) Get<AudioSourceManager>().PlayClip(AudioClipType::CoinsWinScreenClip);
}

void CoinsCallbackProcess::ProcessTokenUpdate(IRewardItemView&, int32_t, int32_t tokenCount) {
    CreditCoins(Services());
    if (m_counter) m_counter->OnCoinLanded(tokenCount);
}

void CoinsCallbackProcess::ProcessFinish(IRewardItemView&) {
    CreditCoins(Services());
    if (!m_counter) return;
    m_counter->SetAddCoinsActive(false);
    m_counter->StopCoinAnimation();
}

void InfiniteLivesCallbackProcess::ProcessRewardsPrepared(IRewardItemView&) {
    m_counterAccess = Get<HoodAccessService>().AccessFrom(HoodAccessId{"InfiniteLives Callback Prepared"});
}

void InfiniteLivesCallbackProcess::ProcessStart(IRewardItemView&) {
    SetGlowing(true);
    Get<IVibrationService>().Play(VibrationType::RigidImpact);
    Get<AudioSourceManager>().PlayClip(AudioClipType::RewardSingle);
}

void InfiniteLivesCallbackProcess::ProcessFinish(IRewardItemView&) {
    SetGlowing(false);
    CreditInfiniteLives(Services());
}

void InfiniteLivesCallbackProcess::SetGlowing(bool isGlowing) const {
    auto* counter = Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Lives);
    if (counter) counter->SetGlowing(isGlowing);
}

void StarsCallbackProcess::ProcessRewardsPrepared(IRewardItemView&) {
    m_counterAccess = Get<HoodAccessService>().AccessFrom(HoodAccessId{"Stars Callback Prepared"});
}

Services::Windows::RewardResolveContext RewardResolveContextBuilder::Build() {
    auto context = BuildCommon();
    const auto& provider = *m_provider;
    context.onTokenSpawned = [&provider](auto& item) { provider.Get(item.Type()).ProcessTokenSpawn(item); };
    context.onRewardsPrepared = [&provider](auto& item) { provider.Get(item.Type()).ProcessRewardsPrepared(item); };
    context.onRewardsFinished = [&provider](auto& item) { provider.Get(item.Type()).ProcessRewardsFinished(item); };
    return context;
}

}
