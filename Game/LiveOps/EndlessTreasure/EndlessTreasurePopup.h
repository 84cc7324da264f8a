#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureAnalytics.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureStepView.h"
#include "Game/LiveOps/Events/InfoView.h"
#include "Game/RewardFlights/Bought/RewardsStage.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"

namespace Game::LiveOps::EndlessTreasure {

struct IEndlessTreasurePopupView : RewardFlights::Bought::IRewardsStage {
    Signal<> ClosePressed, StepPressed;
    // The player has tapped on the gift of the bar to see its contents.
    Signal<> RewardPreviewed;

    virtual void Render(const EndlessTreasurePopupState& state, const StepContents& contents) = 0;
    virtual void SetTime(const std::string& text) = 0;
    virtual void SetInteractionEnabled(bool isEnabled) = 0;
    virtual void SetStepLoading(bool isLoading) = 0;

    // The animation after a claim, in this order: the step gets a tick, its rewards fly away, its gems fill the bar, the
    // next step takes its place, and its lock opens.
    virtual Task<> PlayClaimIntroAsync() = 0;
    virtual void PlaceRewardsOverStep(std::span<IRewardItemView* const> items) = 0;
    virtual Task<> FillProgressAsync(int32_t from, int32_t to, int32_t target) = 0;
    virtual Task<> PlayClaimShiftAsync(const EndlessTreasurePopupState& state, const StepContents& contents) = 0;
    virtual Task<> PlayUnlockAsync() = 0;
    // Played after the last step.
    virtual Task<> PlayCompletedTransitionAsync() = 0;
};

class EndlessTreasurePopupView
    : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, IEndlessTreasurePopupView> {
public:
    void PreInitialize() override;
    void Render(const EndlessTreasurePopupState& state, const StepContents& contents) override;
    void SetTime(const std::string& text) override { m_time->SetTextOrKey(text); }
    void SetInteractionEnabled(bool isEnabled) override;
    void SetStepLoading(bool isLoading) override { m_steps.front()->SetLoading(isLoading); }

    Task<> PlayClaimIntroAsync() override { return m_steps.front()->PlayClaimedAsync(); }
    void PlaceRewardsOverStep(std::span<IRewardItemView* const> items) override { m_steps.front()->PlaceRewardsOver(items); }
    Task<> FillProgressAsync(int32_t from, int32_t to, int32_t target) override;
    Task<> PlayClaimShiftAsync(const EndlessTreasurePopupState& state, const StepContents& contents) override;
    Task<> PlayUnlockAsync() override { return m_steps.front()->PlayUnlockAsync(); }
    Task<> PlayCompletedTransitionAsync() override;

private:
    void RenderBar(const EndlessTreasurePopupState& state, const StepContents& contents);
    void ShowProgress(float progress, int32_t target);
    void ShowGift(bool isOpen);
    void BuildSteps(const EndlessTreasurePopupState& state);
    void ShowLinks(float steps);
    std::vector<Engine::Area*> Slots() const;
    Object& Layout() const { return m_isExtended ? *m_extended : *m_compact; }
    void OnGiftPressed();

    Signal<> m_giftPressed;
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_bar{this, "Bar"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Label> m_count{this, "Count"};
    Control<Animator> m_gem{this, "Gem"};
    Control<Object> m_flyingGem{this, "FlyingGem"};
    Control<Object> m_prize{this, "Prize"};
    Control<Button> m_gift{this, "Gift", m_giftPressed};
    Control<Animator> m_giftLook{this, "Gift"};
    Control<Animator> m_board{this, "Board"};
    Control<Engine::CanvasGroup> m_touches{this, "Board"};
    Control<Object> m_compact{this, "Compact"};
    Control<Object> m_extended{this, "Extended"};
    Control<Object> m_infos{this, "Infos"};
    InfoView* m_lockedInfo = nullptr;
    InfoView* m_giftInfo = nullptr;

    // The current step comes first.
    std::vector<EndlessTreasureStepView*> m_steps;
    bool m_isExtended = false;
};

class EndlessTreasurePopupPresenter : public Presenter<IEndlessTreasurePopupView, EndlessTreasurePopupPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    void Follow();
    void Render();
    StepContents Contents();
    void OnStepPressed();
    Task<> WaitForVideoAsync(EndlessTreasureStepViewData step);
    Task<> ClaimAsync(EndlessTreasureStepViewData step);
    Engine::DisposableAction BeginClaim();
    Task<> ShowClaimAsync(EndlessTreasureStepViewData step, int32_t progressBefore);
    Task<> FlyStepAsync(std::vector<Services::Rewards::GameRewardEntry> rewards);
    Task<> ShowMilestoneAsync(EndlessTreasurePopupState state);
    Task<> ShowLateMilestoneAsync();

    void TrackScreenAction(const char* action);
    void TrackClick(const char* action, const char* type = "");
    void TrackClaimed(const EndlessTreasureStepViewData& step, int32_t progressBefore);
    void TrackNextStage(const EndlessTreasurePopupState& state);
    LiveOpsPhase Phase(const EndlessTreasurePopupState& state, EndlessTreasureStepKind kind) const;

    EndlessTreasureService& m_treasure = Get();
    EndlessTreasurePhaseState& m_phase = Get();
    EndlessTreasureEventAnalytics& m_analytics = Get();
    const Shop::SpecialPackViewContentBuilder m_rewards{Get<Services::Catalogues::ShopContentItemIconProvider>(),
                                                        Get<Services::Localization::ITimerFormatter>(),
                                                        {},
                                                        Services::Catalogues::LargeAmounts::Plain};
    bool m_isClaiming = false;
    bool m_isWaitingForVideo = false;
};

}
