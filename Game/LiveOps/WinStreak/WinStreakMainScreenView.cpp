#include "Game/LiveOps/WinStreak/WinStreakMainScreenView.h"

#include "Game/Services/Interface/LiveOps/ChestPictures.h"

namespace Game::LiveOps::WinStreak {

using Services::LiveOps::ChestPicture;

void WinStreakChestView::Show(const StageProgressInfo& stage, State state) {
    const bool isClaimed = state == State::Claimed;
    m_picture->SetSprite(ChestPicture(stage.chestID) + (isClaimed ? "-open" : ""));
    m_picture->color.a = isClaimed ? 0.6f : 1;
    m_picture->Owner().SetScale(stage.IsVioletReward() ? 1.25f : 1);
    m_highlight->SetActive(stage.IsVioletReward() && !isClaimed);
    m_place->SetSprite(isClaimed ? "step-green" : state == State::Current ? "step" : "step-violet");
    m_number->SetText(isClaimed ? "" : std::to_string(stage.stageIndex + 1));
    m_tick->SetActive(isClaimed);
}

void WinStreakMainScreenView::PreInitialize() {
    m_bubble = &Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble");
}

void WinStreakMainScreenView::SetupView(std::vector<StageProgressInfo> stages, int32_t lastClaimed, int32_t keysPerWin,
                                        const Shop::SpecialPackViewContentBuilder& rewards) {
    m_rewardTiles = &rewards;
    m_stages = std::move(stages);
    m_keysPerWin = std::max(keysPerWin, 1);
    m_shown = lastClaimed + 1;
    for (const auto& stage : m_stages) {
        auto& chest = *m_chests.emplace_back(&Add<WinStreakChestView>(*m_row, "LiveOps/WinStreak/Chest"));
        chest.Owner().Get<Engine::Area>()->offset.x = PlaceInRow(stage.stageIndex);
        On(chest.Pressed, [this, &stage] {
            m_bubble->Show(PlaceInRow(stage.stageIndex), stage.rewards, *m_rewardTiles);
            InfoBubblePressed.Fire();
        });
    }
    m_filled->size.x = FilledWidth();
    if (m_shown >= std::ssize(m_stages)) {
        SetFinishedState();
        return m_heading->Play("there");
    }
    ShowRow();
    ShowChest();
}

float WinStreakMainScreenView::PlaceInRow(int32_t stage) const {
    constexpr float Width = 802;
    const auto gaps = static_cast<float>(m_stages.size() - 1);
    return gaps > 0 ? Width * (static_cast<float>(stage) / gaps - 0.5f) : 0;
}

void WinStreakMainScreenView::ShowRow() {
    using enum WinStreakChestView::State;
    for (const auto& stage : m_stages) {
        const int32_t index = stage.stageIndex;
        m_chests[static_cast<size_t>(index)]->Show(stage, index < m_shown ? Claimed : index == m_shown ? Current : Future);
    }
}

float WinStreakMainScreenView::FilledWidth() const {
    const int32_t last = std::min(m_shown, static_cast<int32_t>(m_stages.size()) - 1);
    return PlaceInRow(last) - PlaceInRow(0) + 40;
}

Task<> WinStreakMainScreenView::FillBarAsync() {
    constexpr double FillSeconds = 1;
    const float from = m_filled->size.x, to = FilledWidth();
    for (double time = 0; time < FillSeconds; time += World().Frame().Delta()) {
        const auto part = static_cast<float>(time / FillSeconds);
        m_filled->size.x = std::lerp(from, to, Engine::Movement::Evaluate(Engine::Ease::OutQuad, part));
        co_await Seconds(0);
    }
    m_filled->size.x = to;
}

void WinStreakMainScreenView::ShowChest() {
    const StageProgressInfo& stage = Shown();
    const std::string chest = ChestPicture(stage.chestID);
    m_closedChest->SetSprite(chest + "-large");
    m_openChest->SetSprite(chest + "-open-large");
    m_chestAnimator->Play(stage.IsCompleted() ? "shake" : "idle");
    m_chest->SetInteractable(stage.IsCompleted());
    m_play->Owner().SetActive(!stage.IsCompleted());
    m_open->Owner().SetActive(stage.IsCompleted());
    ShowText();

    while (!m_prizes->Children().empty()) m_prizes->Children().back()->Destroy();
    m_rewardTiles->Build(stage.rewards, [this]() -> Shop::IShopItemView& {
        return Add<Shop::RewardTileView>(*m_prizes, "LiveOps/WinStreak/Prize");
    });

    constexpr float KeysAtFullSize = 6;
    const auto [held, needed] = stage.resourceInfo;
    while (!m_keys->Children().empty()) m_keys->Children().back()->Destroy();
    m_keyPlaces.clear();
    for (int32_t key = 0; key < needed; ++key) {
        m_keyPlaces.push_back(&Add<WinStreakKeyView>(*m_keys, "LiveOps/WinStreak/Key"));
        m_keyPlaces.back()->Show(key < held, key == held);
    }
    m_keysAnimator->Play("there");
    m_areKeysGone = false;
    m_keys->SetScale(std::min(1.0f, KeysAtFullSize / static_cast<float>(std::max(needed, 1))));
}

void WinStreakMainScreenView::ShowText() {
    const auto [held, needed] = Shown().resourceInfo;
    const int32_t wins = (needed - held + m_keysPerWin - 1) / m_keysPerWin;
    if (wins < 1) return m_text->SetTextByKey("WinStreak/Full");
    if (m_isOver) return m_text->SetTextByKey("WinStreak/Over");
    m_text->SetTextByKey(wins == 1 ? "WinStreak/OneWin" : "WinStreak/Wins", {std::to_string(wins)});
}

void WinStreakMainScreenView::SetOver() {
    m_isOver = true;
    if (m_shown < std::ssize(m_stages)) ShowText();
}

Task<> WinStreakMainScreenView::DropKeysAsync(int32_t lastShown) {
    constexpr double Arrival = 0.35, BetweenKeys = 0.15, BeforeLock = 0.5;
    const int32_t held = m_keyPlaces.empty() ? 0 : Shown().resourceInfo.currentProgress;
    if (lastShown >= 0 && lastShown < held) {
        for (int32_t key = lastShown; key < held; ++key)
            m_keyPlaces[static_cast<size_t>(key)]->Show(false, key == lastShown);
        co_await Seconds(Arrival);
        for (int32_t key = lastShown; key < held; ++key) {
            m_keyPlaces[static_cast<size_t>(key)]->Drop();
            co_await Seconds(BetweenKeys);
        }
    }
    if (m_keyPlaces.empty() || !Shown().IsCompleted()) co_return;
    co_await Seconds(BeforeLock);
    UnlockKeys();
}

void WinStreakMainScreenView::UnlockKeys() {
    if (!std::exchange(m_areKeysGone, true)) m_keysAnimator->Play("unlock");
}

Task<> WinStreakMainScreenView::PlayChestOpenAsync() {
    m_arriving = {};
    m_bubble->Hide();
    m_play->Owner().SetActive(false);
    m_open->Owner().SetActive(false);
    m_chest->SetInteractable(false);
    UnlockKeys();
    m_stage->Play("opened");
    m_heading->Play("away");
    co_await m_chestAnimator->PlayToEnd("open");
}

Task<> WinStreakMainScreenView::AnimateChestTransitionAsync() {
    m_bag->Reset();
    m_heading->Play("back");
    co_await m_stage->PlayToEnd("leave");
    ++m_shown;
    ShowRow();
    m_filling = FillBarAsync();
    ShowChest();
    if (Shown().IsCompleted()) {
        m_open->Owner().SetActive(false);  // the chest opens automatically
    } else {
        AnimateProgressFromLastShownValueToNew(0);
    }
    co_await m_stage->PlayToEnd("arrive");
}

Task<> WinStreakMainScreenView::ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                                       RewardResolveContext context) {
    const auto onMoved = [this](const IRewardItemView& item) {
        if (item.Type() != Services::Rewards::RewardType::Coins) RewardMoved.Fire();
    };
    context.onTokenSpawned = [onMoved, then = std::move(context.onTokenSpawned)](IRewardItemView& item) {
        then(item);
        onMoved(item);
    };
    context.onTokenArrived = [onMoved, then = std::move(context.onTokenArrived)](IRewardItemView& item, int32_t token,
                                                                                 int32_t count) {
        then(item, token, count);
        onMoved(item);
    };
    return RewardsStageView::ResolveSequentialAsync(std::move(items), stagger, std::move(context));
}

void WinStreakMainScreenView::SetFinishedState() {
    m_bag->Reset();
    m_shown = static_cast<int32_t>(m_stages.size());
    m_keyPlaces.clear();
    ShowRow();
    if (!m_stages.empty()) m_openChest->SetSprite(ChestPicture(m_stages.back().chestID) + "-open-large");
    m_chestAnimator->Play("open_idle");
    m_keysAnimator->Play("unlocked");
    m_stage->Play("finished");
    m_heading->Play("back");
    m_chest->SetInteractable(false);
    m_open->Owner().SetActive(false);
    m_play->Owner().SetActive(true);
    m_text->SetTextByKey("WinStreak/Finished");
}

}
