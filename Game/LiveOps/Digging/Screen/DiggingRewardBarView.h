#pragma once

#include "Engine/Movement/Ease.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageAwardController.h"
#include "Game/LiveOps/Events/WinStreakInfoBubbleView.h"

namespace Game::LiveOps::Digging::inline Screen {

class DiggingRewardBarItemView : public BaseView {
public:
    Signal<> ChestTapped;

    enum class State : uint8_t { Claimed, Current, Coming };
    void Bind(const DiggingStageAwardSummary& award, State state, const Shop::SpecialPackViewContentBuilder& rewards);
    void SetClaimed();

private:
    Control<Button> m_button{this, "", ChestTapped};
    Control<Image> m_tile{this, "Tile"};
    Control<Object> m_glow{this, "Glow"};
    Control<Image> m_chest{this, "Chest"};
    Control<Object> m_reward{this, "Reward"};
    Control<Animator> m_tick{this, "Tick"};
    Shop::RewardTileView* m_single = nullptr;
};

// Reports when the player begins and ends dragging the row. The scroll view on the same object handles the drag itself.
class DiggingRewardBarScrollSnap : public Engine::Component, public Engine::IPointerDrag {
public:
    Signal<> DragBegan, DragEnded;

    bool CanDragTowards(Engine::Vector2) const override { return false; }
    void OnBeginDrag(const Engine::Pointer&) override { DragBegan.Fire(); }
    void OnDrag(const Engine::Pointer&) override {}
    void OnEndDrag(const Engine::Pointer&) override { DragEnded.Fire(); }
};

// Shows the awards of the stages in a scrollable row, which snaps to a stage after a drag. The chest of the last stage
// stands beside the row and does not scroll.
class DiggingRewardBarView : public BaseView {
public:
    void Bind(std::vector<DiggingStageAwardSummary> awards, int32_t current,
              const Shop::SpecialPackViewContentBuilder& rewards);
    Task<> AnimateStageClaimed(int32_t stageNumber);
    void HideBubbles() { m_bubble->Hide(); }
    // `bubble` shows the contents of chests. Its parent must be in the middle of the screen, because the position of
    // the bubble is measured from there.
    void SetBubble(WinStreakInfoBubbleView& bubble) { m_bubble = &bubble; }

private:
    // Scrolls until the stage before `stage` is at the left end.
    Task<> ScrollToAsync(int32_t stage);
    void ListenToDrags();
    // After a drag, waits until the row has slowed down, and moves it to the nearest stage.
    Task<> SettleAsync();
    Task<> MoveAsync(float from, float to, float seconds, Engine::Ease ease, std::function<void(float)> set);
    void ShowChestContents(const Object& chest, const DiggingStageAwardSummary& award);

    Control<Label> m_stage{this, "Stage"};
    Control<ScrollView> m_scroll{this, "Steps"};
    Control<Object> m_row{this, "Content"};
    Control<Engine::Area> m_filled{this, "Filled"};
    Control<Button> m_final{this, "Final"};
    Control<Animator> m_finalTick{this, "FinalTick"};

    WinStreakInfoBubbleView* m_bubble = nullptr;
    const Shop::SpecialPackViewContentBuilder* m_rewards = nullptr;
    std::vector<DiggingStageAwardSummary> m_awards;
    std::vector<DiggingRewardBarItemView*> m_items;
    Engine::Subscription m_finalTapped;
    DiggingRewardBarScrollSnap* m_snap = nullptr;  // null before the first Bind
    Task<> m_scrolling;
    Task<> m_filling;
};

}
