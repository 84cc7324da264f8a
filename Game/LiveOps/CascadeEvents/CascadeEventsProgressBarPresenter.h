#pragma once

#include "Game/LiveOps/CascadeEvents/CascadeEventsMenuAnimationController.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventsProgressBarView.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Rewards::RewardType;

// Shows the cascade event in its bar on the main screen. Each prize is given before its flight starts, so that it
// cannot be lost.
class CascadeEventsProgressBarPresenter : public Services::LiveOps::ICascadeEventsProgressBar, FeaturePart {
public:
    explicit CascadeEventsProgressBarPresenter(Engine::Container& services)
        : FeaturePart(services), m_animations(services), m_work(Get<Engine::Frame>().Errors()) {}

    bool IsAvailableAndSynced() const override { return m_events.IsAvailableAndSynced(); }
    void Initialize(Engine::Object& place) override;
    void Dispose() override;

    void TriggerBarUnlockAnimation() override;
    Task<> TriggerBarAnimationsIfNeeded() override;
    void SkipAnimations() override;
    Task<> TriggerBarReinitialize() override;

private:
    bool IsUnlocked() const;
    void Refresh();
    void ShowStatus();
    void ShowValues();
    void UnlockForCrowns();
    Task<> CountDown();

    Task<> ShowStage(CascadeBarStageData stage, bool isFirst);
    Task<> Fill(int32_t from, int32_t to, int32_t of, bool isReset);
    Task<> FlyPrize(CascadeEventRewardData reward);
    Object* CounterOf(RewardType type) const;
    Task<> HandlePopupPressed();

    CascadeEventsService& m_events = Get();
    CascadeEventsMenuAnimationController m_animations;
    Engine::Handle<CascadeEventsProgressBarView> m_view;
    CascadeEventsBarPayload m_payload;
    bool m_isPlaying = false;
    Engine::Subscription m_changed;
    Engine::TaskScope m_work;
};

}
