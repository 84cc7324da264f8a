#pragma once

#include "Game/LiveOps/Digging/Screen/DiggingBubbleView.h"
#include "Game/LiveOps/Digging/Screen/DiggingFieldView.h"
#include "Game/LiveOps/Digging/Screen/DiggingGoalAreaView.h"
#include "Game/LiveOps/Digging/Screen/DiggingRewardBarView.h"

namespace Game::LiveOps::Digging::inline Screen {

struct IDiggingScreen : IContract {
    Signal<> ClosePressed, InfoPressed, TutorialContinueTapped;
    Signal<int32_t, int32_t> CellTapped;  // column and row

    virtual void SetTimer(const std::string& text) = 0;
    virtual void SetTokens(int32_t count, int32_t perWin) = 0;
    virtual void BindStageRewardsBar(std::vector<DiggingStageAwardSummary> awards, int32_t current,
                                     const Shop::SpecialPackViewContentBuilder& rewards) = 0;
    virtual Task<> AnimateStageRewardClaimed(int32_t stageNumber) = 0;

    virtual void BindStage(const DiggingStageState& state, const DiggingGoalLayoutEntry& goals) = 0;
    virtual void SetBoardInteractable(bool isInteractable) = 0;
    virtual void SetCellOpened(int32_t cell) = 0;
    virtual void SetCellDamaged(int32_t cell, int32_t durability) = 0;
    virtual void ShakeCell(int32_t cell) = 0;
    virtual Task<> PlayMoleJump(size_t mole) = 0;
    virtual Task<> AnimateHiddenObjectFound(size_t object) = 0;
    virtual void AnimateBonusCollected(size_t bonus) = 0;
    virtual void ShowNotEnoughTokensToast(int32_t cell, bool isEventOver) = 0;
    virtual void ShowAllRewardsCollectedOverlay() = 0;

    // During TutorialCellStep, only `cell` can be tapped, and all cells except `cell` and `others` are darkened. While
    // a hint is shown, a tap anywhere fires TutorialContinueTapped.
    virtual void TutorialCellStep(int32_t cell, std::span<const int32_t> others, const std::string& text) = 0;
    virtual void TutorialChargeHint(const std::string& text) = 0;
    virtual void TutorialRewardBarHint(const std::string& text) = 0;
    virtual void TutorialHide() = 0;
};

class DiggingScreenView : public AnimatedWindowView, public IDiggingScreen {
public:
    DiggingScreenView() { windowType = Velmora::Windows::WindowType::Fullscreen; }
    void PreInitialize() override;

private:
    void SetTimer(const std::string& text) override { m_time->SetTextOrKey(text); }
    void SetTokens(int32_t count, int32_t perWin) override;
    void BindStageRewardsBar(std::vector<DiggingStageAwardSummary> awards, int32_t current,
                             const Shop::SpecialPackViewContentBuilder& rewards) override {
        m_bar->Bind(std::move(awards), current, rewards);
    }
    Task<> AnimateStageRewardClaimed(int32_t stageNumber) override { return m_bar->AnimateStageClaimed(stageNumber); }

    void BindStage(const DiggingStageState& state, const DiggingGoalLayoutEntry& goals) override;
    void SetBoardInteractable(bool isInteractable) override { m_field->SetInteractable(isInteractable); }
    void SetCellOpened(int32_t cell) override { m_field->SetCellOpened(cell); }
    void SetCellDamaged(int32_t cell, int32_t durability) override { m_field->SetCellDamaged(cell, durability); }
    void ShakeCell(int32_t cell) override { m_field->ShakeCell(cell); }
    Task<> PlayMoleJump(size_t mole) override;
    Task<> AnimateHiddenObjectFound(size_t object) override;
    void AnimateBonusCollected(size_t bonus) override;
    void ShowNotEnoughTokensToast(int32_t cell, bool isEventOver) override;
    void ShowAllRewardsCollectedOverlay() override;

    void TutorialCellStep(int32_t cell, std::span<const int32_t> others, const std::string& text) override;
    void TutorialChargeHint(const std::string& text) override;
    void TutorialRewardBarHint(const std::string& text) override;
    void TutorialHide() override;

    static Task<> RemoveAsync(DiggingFieldView& field);
    DiggingGoalAreaView& AddGoalArea(const char* width);
    DiggingGoalAreaView& GoalAreaOf(const DiggingGoalLayoutEntry& goals) const {
        return goals.useWideGoalArea ? *m_wideGoals : *m_narrowGoals;
    }
    void ShowGoals();
    Task<> ChangeGoalsAsync();
    void Highlight(std::initializer_list<Object*> things);
    void Explain(Object& thing, const Object& target, DiggingBubbleDirection tail, const std::string& text);
    void ShowHint(Object& thing, DiggingBubbleDirection tail, const char* text) {
        if (!m_dim->IsActive()) m_bubble->ShowForAWhile(thing, tail, text);
    }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_info{this, "Info", InfoPressed, Blocked::DuringShow};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_barPlace{this, "Bar"};
    Control<Object> m_goalsPlace{this, "Goals"};
    Control<Animator> m_crab{this, "Crab"};
    Control<Object> m_fieldPlace{this, "FieldPlace"};
    Control<Object> m_spades{this, "Spades"};
    Control<Animator> m_spadesAnimator{this, "Spades"};
    Control<Label> m_count{this, "Count"};
    Control<Label> m_perWin{this, "PerWin"};
    Control<Object> m_allFound{this, "AllFound"};
    Control<Object> m_dim{this, "Shadow"};
    Control<Object> m_hand{this, "Hand"};
    Control<Button> m_continue{this, "Continue", TutorialContinueTapped};
    Control<Object> m_bubbles{this, "Bubbles"};
    Control<Object> m_bubblePlace{this, "BubblePlace"};
    Control<Object> m_flying{this, "Flying"};

    DiggingRewardBarView* m_bar = nullptr;
    DiggingBubbleView* m_bubble = nullptr;
    DiggingFieldView* m_field = nullptr;
    int32_t m_shownTokens = -1;
    DiggingGoalAreaView* m_narrowGoals = nullptr;
    DiggingGoalAreaView* m_wideGoals = nullptr;
    DiggingGoalAreaView* m_goals = nullptr;  // the one of these two areas that is visible
    DiggingGoalLayoutEntry m_goalLayout;
    std::vector<DiggingPlacedHiddenObject> m_objects;
    bool m_areGoalsChanging = false;
    Engine::Subscription m_spadesTapped;
    Task<> m_leaving;
    Task<> m_changingGoals;
};

}
