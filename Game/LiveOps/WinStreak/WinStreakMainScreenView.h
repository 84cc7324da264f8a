#pragma once

#include "Game/LiveOps/Events/WinStreakInfoBubbleView.h"
#include "Game/RewardFlights/Bought/RewardsStage.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"

namespace Game::LiveOps::WinStreak {

using Services::LiveOps::StageProgressInfo;

struct IWinStreakMainScreen : RewardFlights::Bought::IRewardsStage {
    Signal<> OkPressed, ClosePressed, InfoPressed, ClaimPressed, ChestClicked, InfoBubblePressed;
    Signal<> RewardMoved;  // a reward other than coins begins to fly to its counter, or arrives there

    virtual Button& CloseButton() = 0;
    virtual void SetTime(const std::string& text) = 0;
    // Called when the time of the streak is up: further wins bring no keys.
    virtual void SetOver() = 0;
    // Shows a row with the chests of all stages, and a large picture of the first chest after `lastClaimed`.
    virtual void SetupView(std::vector<StageProgressInfo> stages, int32_t lastClaimed, int32_t keysPerWin,
                           const Shop::SpecialPackViewContentBuilder& rewards) = 0;
    virtual void AnimateProgressFromLastShownValueToNew(int32_t lastShown) = 0;
    virtual Task<> PlayChestOpenAsync() = 0;
    virtual Task<> AnimateChestTransitionAsync() = 0;
    // Shows that all chests are open.
    virtual void SetFinishedState() = 0;
};

// A chest in the row at the top.
class WinStreakChestView : public BaseView {
public:
    enum class State : uint8_t { Claimed, Current, Future };
    void Show(const StageProgressInfo& stage, State state);

    Signal<> Pressed;

private:
    Control<Button> m_button{this, "", Pressed};
    Control<Image> m_picture{this, "Picture"};
    Control<Object> m_highlight{this, "Highlight"};
    Control<Image> m_place{this, "Place"};
    Control<Label> m_number{this, "Number"};
    Control<Object> m_tick{this, "Tick"};
};

class WinStreakKeyView : public BaseView {
public:
    void Show(bool isThere, bool isNext) { m_animator->Play(isThere ? "there" : isNext ? "next" : "missing"); }
    void Drop() { m_animator->Play("drop"); }

private:
    Control<Animator> m_animator{this, ""};
};

class WinStreakMainScreenView
    : public RewardFlights::Bought::RewardsStageView<Velmora::Windows::AnimatedWindowView, IWinStreakMainScreen> {
public:
    void PreInitialize() override;

private:
    Button& CloseButton() override { return *m_close; }
    void SetTime(const std::string& text) override { m_time->SetTextOrKey(text); }
    void SetOver() override;
    void SetupView(std::vector<StageProgressInfo> stages, int32_t lastClaimed, int32_t keysPerWin,
                   const Shop::SpecialPackViewContentBuilder& rewards) override;
    void AnimateProgressFromLastShownValueToNew(int32_t lastShown) override { m_arriving = DropKeysAsync(lastShown); }
    Task<> PlayChestOpenAsync() override;
    Task<> AnimateChestTransitionAsync() override;
    void SetFinishedState() override;
    Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger, RewardResolveContext context) override;

    const StageProgressInfo& Shown() const { return m_stages[static_cast<size_t>(m_shown)]; }
    Task<> DropKeysAsync(int32_t lastShown);
    void ShowChest();
    void ShowRow();
    // The bar below the row of chests ends at the current chest.
    float FilledWidth() const;
    Task<> FillBarAsync();
    // The keys of a full chest fly into its lock, once.
    void UnlockKeys();
    void ShowText();
    float PlaceInRow(int32_t stage) const;

    Control<Button> m_play{this, "Play", OkPressed, Velmora::Windows::Blocked::DuringShow};
    Control<Button> m_open{this, "Open", ClaimPressed, Velmora::Windows::Blocked::DuringShow};
    Control<Button> m_close{this, "Close", ClosePressed, Velmora::Windows::Blocked::DuringShow};
    Control<Button> m_info{this, "Info", InfoPressed, Velmora::Windows::Blocked::DuringShow};
    Control<Button> m_chest{this, "Chest", ChestClicked, Velmora::Windows::Blocked::DuringShow};
    Control<Label> m_time{this, "Time"};
    Control<Object> m_row{this, "Row"};
    Control<Engine::Area> m_filled{this, "Filled"};
    Control<Object> m_bubblePlace{this, "BubblePlace"};
    Control<Animator> m_heading{this, "Heading"};
    Control<Animator> m_stage{this, "Stage"};
    Control<Animator> m_chestAnimator{this, "Chest"};
    Control<Image> m_closedChest{this, "ClosedChest"};
    Control<Image> m_openChest{this, "OpenChest"};
    Control<Object> m_keys{this, "Keys"};
    Control<Animator> m_keysAnimator{this, "Keys"};
    Control<Label> m_text{this, "StageText"};
    Control<Object> m_prizes{this, "Prizes"};
    Control<Animator> m_bag{this, "Bag"};

    const Shop::SpecialPackViewContentBuilder* m_rewardTiles = nullptr;
    std::vector<StageProgressInfo> m_stages;
    int32_t m_shown = 0;
    int32_t m_keysPerWin = 1;
    bool m_isOver = false;
    std::vector<WinStreakChestView*> m_chests;
    std::vector<WinStreakKeyView*> m_keyPlaces;
    bool m_areKeysGone = false;
    Task<> m_arriving;
    Task<> m_filling;
    WinStreakInfoBubbleView* m_bubble = nullptr;
};

}
