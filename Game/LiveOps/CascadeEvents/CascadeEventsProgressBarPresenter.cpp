#include "Game/LiveOps/CascadeEvents/CascadeEventsProgressBarPresenter.h"

#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/MainRewardTargetWorldProvider.h"
#include "Game/Session/LevelStartService.h"
#include "Game/Session/MainFlow.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::CascadeEvents {

using Engine::DisposableAction;
using Services::Audio::AudioClipType;
using Services::Audio::AudioSourceManager;
using Services::Localization::ITimerFormatter;
using Services::TopBar::HoodCounterId;
using Velmora::Input::VibrationType;
using Velmora::Layers::LayerCommunicatorService;
using namespace Services::LayerCommunication;

// ---- Current state

void CascadeEventsProgressBarPresenter::Initialize(Engine::Object& place) {
    auto& templates = Get<Engine::Templates>();
    const std::string look = Get<Configuration::IUiVariantConfig>().UseNewUI() ? "new" : "classic";
    auto& view = templates.Create("LiveOps/CascadeEvents/Bar", place, {{"look", look}}).Add<CascadeEventsProgressBarView>();
    view.FindControls({&templates, look});
    m_view = view;
    view.On(view.OpenPopup, [this] { m_work.Run([this] { return HandlePopupPressed(); }); });
    m_changed = m_events.Changed.Subscribe([this] { Refresh(); });
    Refresh();

    auto& shown = Data<Saves::CascadeEventsData>().persistentData.hasShownBarFirstTime;
    if (Data<Saves::UserProgressData>().currentLevel >= 1 && !std::exchange(shown, true)) {
        Save();
        view.TriggerBarAnimation(CascadeEventBarAnimationTrigger::Show);
    }
    m_work.Run([this] { return CountDown(); });
}

void CascadeEventsProgressBarPresenter::Dispose() {
    m_work.EndAll();
    m_changed = {};
    m_isPlaying = false;
    if (m_view) m_view->Owner().Destroy();
}

Task<> CascadeEventsProgressBarPresenter::CountDown() {
    for (bool hadTime = true;; co_await Get<Engine::Frame>().Seconds(1, {}, Engine::TimeKind::Unscaled)) {
        const float left = m_events.EventTimeLeft();
        m_view->SetTime(left);
        if (!std::exchange(hadTime, left > 0) || hadTime) continue;
        m_events.UpdateRun();
        Refresh();
    }
}

bool CascadeEventsProgressBarPresenter::IsUnlocked() const { return m_payload.isActive && m_payload.isEntryFlowFinished; }

// Does nothing during an animation, because the animation updates the bar itself.
void CascadeEventsProgressBarPresenter::Refresh() {
    if (!m_view || m_isPlaying) return;
    m_payload = m_events.PrepareAndReturnCurrentBarPayload();
    ShowStatus();
    ShowValues();
    m_view->SetTime(m_events.EventTimeLeft());
}

void CascadeEventsProgressBarPresenter::ShowStatus() {
    m_view->SetClosedEventText(m_payload.minLevelValue);
    if (!m_payload.isVisible) {
        m_view->DisableAllViews();
    } else if (!IsUnlocked()) {
        m_view->SetBarViewToInActiveState(m_payload.minLevelValue >= LevelNumber());
    } else if (m_payload.isEventCompleted && m_payload.stagesData.size() < 2) {
        m_view->SetBarViewToCompletedEventState(m_events.EventTimeLeft() > 0);
    } else {
        m_view->SetBarViewToActiveState();
    }
}

void CascadeEventsProgressBarPresenter::ShowValues() {
    if (!IsUnlocked() || m_payload.stagesData.empty()) return;
    const auto& stage = m_payload.stagesData.front();
    m_view->SetCurrentProgress(stage.previousProgress, stage.maxProgress);
    if (!m_payload.isEventCompleted) m_view->SetStagePrize(stage.stageReward, Get<ITimerFormatter>());
}

Task<> CascadeEventsProgressBarPresenter::HandlePopupPressed() {
    Engine::TaskSource<CascadePopupUserDecision> decision;
    if (!co_await m_events.ShowCurrentEventPopup(decision)) co_return;
    if (co_await decision.Wait() != CascadePopupUserDecision::PlayLevel) co_return;
    if (!(co_await Get<Session::LevelStartService>().CanStartLevelOrGetLifeAsync("main")).IsSuccess()) co_return;
    Get<LayerCommunicatorService>().Send(UpdateShopPlacementEvent{"in_game"});
    Get<Session::GameplayNavigator>().RequestGoToGameplay(Services::Analytics::LevelAnalyticsPlacement::Cascade);
}

// ---- Unlocking and replacing the bar

void CascadeEventsProgressBarPresenter::TriggerBarUnlockAnimation() {
    if (!m_view || LevelNumber() < m_payload.minLevelValue) return;
    Data<Saves::CascadeEventsData>().persistentData.hasShownBarUnlock = true;
    Save();
    Refresh();
    m_view->TriggerBarAnimation(CascadeEventBarAnimationTrigger::Unlock);
    Get<Velmora::Input::IVibrationService>().Play(VibrationType::LightImpact);
    m_work.Run([this]() -> Task<> {
        Get<AudioSourceManager>().PlayClip(AudioClipType::LockKey);
        co_await Get<Engine::Frame>().Seconds(0.2);
        Get<AudioSourceManager>().PlayClip(AudioClipType::KeyFly);
    });
}

Task<> CascadeEventsProgressBarPresenter::TriggerBarReinitialize() {
    if (!m_view) co_return;
    m_view->TriggerBarAnimation(CascadeEventBarAnimationTrigger::Hide);
    co_await Get<Engine::Frame>().Seconds(0.2);
    Refresh();
    m_view->TriggerBarAnimation(CascadeEventBarAnimationTrigger::Show);
}

// ---- Collected crowns

// The player may have collected crowns before the bar was unlocked.
void CascadeEventsProgressBarPresenter::UnlockForCrowns() {
    if (m_payload.isActive && !IsUnlocked()) TriggerBarUnlockAnimation();
}

Task<> CascadeEventsProgressBarPresenter::TriggerBarAnimationsIfNeeded() {
    if (!m_view || m_isPlaying) co_return;
    UnlockForCrowns();
    m_payload = m_events.PrepareAndReturnRewardsBarPayload();
    auto& stages = m_payload.stagesData;
    if (!m_payload.isActive || stages.empty()) co_return;

    {
        m_isPlaying = true;
        const DisposableAction rest([this] { m_isPlaying = false; });
        for (bool isFirst = true; !stages.empty(); isFirst = false) {
            const auto stage = std::move(stages.front());
            stages.pop_front();
            if (stage.previousProgress == stage.currentProgress) break;
            co_await ShowStage(stage, isFirst);
            if (stage.currentProgress < stage.maxProgress) continue;
            if (!stages.empty()) {
                Get<Velmora::Input::IVibrationService>().Play(VibrationType::LightImpact);
                co_await Fill(stage.maxProgress, 0, stage.maxProgress, true);
                m_view->SetCurrentProgress(stages.front().previousProgress, stages.front().maxProgress);
            } else if (m_payload.isEventCompleted || m_payload.willCompleteAfterAnimation) {
                m_view->TriggerBarAnimation(CascadeEventBarAnimationTrigger::Completed);
                co_await Get<Engine::Frame>().Seconds(1.2);
            }
        }
        m_events.FinalizeRewardsCycleAndSave();
    }
    Refresh();
}

void CascadeEventsProgressBarPresenter::SkipAnimations() {
    UnlockForCrowns();
    m_events.FinalizeRewardsCycleAndSave();
    Refresh();
}

Task<> CascadeEventsProgressBarPresenter::ShowStage(CascadeBarStageData stage, bool isFirst) {
    auto& audio = Get<AudioSourceManager>();
    Task<> crowns;
    if (isFirst) {
        Engine::TaskSource<> firstReached;
        const auto settings = m_view->TokenAnimationSettings();
        std::minstd_rand random{std::random_device{}()};
        std::uniform_int_distribution count(settings.minRewardRandomRange, settings.maxRewardRandomRange - 1);
        crowns = m_animations.SpawnAndMoveRewardResource("crown", count(random), settings, firstReached);
        audio.PlayClip(AudioClipType::CoinsWinScreenClip);
        co_await firstReached.Wait();
        m_work.Run([this]() -> Task<> {
            constexpr int TotalTokenAudioClipsPerAnimation = 3;
            for (int i = 0; i < TotalTokenAudioClipsPerAnimation; ++i) {
                Get<AudioSourceManager>().PlayClip(AudioClipType::Coins);
                co_await Get<Engine::Frame>().Seconds(0.1);
            }
        });
    }
    m_view->SwitchTokenReceiveFX(isFirst);
    co_await Fill(stage.previousProgress, stage.currentProgress, stage.maxProgress, false);
    if (isFirst) co_await std::move(crowns);
    m_view->SwitchTokenReceiveFX(false);
    if (stage.currentProgress >= stage.maxProgress) co_await FlyPrize(stage.stageReward);
}

Task<> CascadeEventsProgressBarPresenter::Fill(int32_t from, int32_t to, int32_t of, bool isReset) {
    const auto settings = m_view->BarFillAnimationSettings();
    const auto width = [&](int32_t value) {
        return settings.maxProgressBarWidth * static_cast<float>(value) / static_cast<float>(std::max(of, 1));
    };
    return m_animations.TriggerBarFillAnimation(settings, {width(from), width(to), from, to, of, isReset});
}

Object* CascadeEventsProgressBarPresenter::CounterOf(RewardType type) const {
    const auto find = [this](HoodCounterId id) -> Object* {
        const auto* counter = Get<Services::TopBar::HoodService>().GetCounterView(id);
        return counter ? &counter->IncrementAnimationTarget() : nullptr;
    };
    if (type == RewardType::Coins) return find(HoodCounterId::Coins);
    if (type == RewardType::InfiniteLives) return find(HoodCounterId::Lives);
    if (type == RewardType::Stars) return find(HoodCounterId::Stars);
    // Boosters have no counter.
    using namespace Services::Windows;
    return &m_view->FlightTargetAt(Get<MainRewardTargetWorldProvider>().GetTargetWorld(RewardTargetId::BottomBar));
}

Task<> CascadeEventsProgressBarPresenter::FlyPrize(CascadeEventRewardData reward) {
    auto& layers = Get<LayerCommunicatorService>();
    const bool isCoins = reward.rewardType == RewardType::Coins;
    const bool isLives = reward.rewardType == RewardType::InfiniteLives;
    const auto tell = [&layers, isCoins, isLives](bool isFlying) {
        if (isCoins) layers.Send(UpdateParticleStateEvent{.activate = isFlying});
        if (isLives) layers.Send(LivesCounterRewardFlightEvent{.isInFlight = isFlying});
    };
    tell(true);
    // The counters must show the prize even if its flight is cancelled.
    const DisposableAction land([this, tell] {
        RewardFlights::CreditCoins(Services());
        RewardFlights::CreditInfiniteLives(Services());
        RewardFlights::ShowStars(Services());
        tell(false);
    });
    m_events.ClaimNextStageRewardAndSave();

    constexpr int32_t MostItems = 10;
    const int32_t items = isLives ? 3 : std::min(reward.rewardAmount, MostItems);
    Get<AudioSourceManager>().PlayClip(isCoins                   ? AudioClipType::CoinsWinScreenClip
                                       : reward.rewardAmount > 1 ? AudioClipType::RewardMultiple
                                                                 : AudioClipType::RewardSingle);
    auto flight = m_animations.SpawnAndMoveRewardResource(reward.flyingRewardSprite, items,
                                                          m_view->PrizeAnimationSettings(CounterOf(reward.rewardType)), {});
    co_await m_view->TriggerPrizeGetAnimation();
    if (m_payload.stagesData.empty()) {
        m_view->HideStageReward();
    } else {
        m_view->SetStagePrize(m_payload.stagesData.front().stageReward, Get<ITimerFormatter>());
        m_view->ShowNextPrize();
    }
    co_await std::move(flight);
}

}
