#include "Game/OldTown/Gallery/MetaGalleryWindow.h"

#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"

namespace Game::OldTown {

using Services::Rewards::RewardType;

void MetaGalleryPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { return LeaveAsync(); });
    KeepWhileOpen(m_store.Subscribe([this](const MetaState& state) { OnMetaStateChanged(state); }));
    if (HasBar()) View().MakeRoomForBar();
    m_scroller.Initialize(View().Scroller(), View().ScrollerConfig());
    m_flying.Initialize(Get<Engine::Templates>(), View().ScrollerConfig().galleryRewardAnimatedObjectTemplate,
                        View().PopupRect());
    const auto state = m_store.State();
    if (!state) return;
    OnMetaStateChanged(*state);
    m_scroller.UpdateDataInstantly(m_rows);
    View().InitializeTrackScrollPosition();
    const auto before = m_store.Prev() ? m_store.Prev() : state;
    View().Slider().Setup(View().ScrollerConfig(), m_scroller.GetNormalizedProgress(before->currentXp), before->currentXp);
    Run(PlayAsync("{0} run update data async exception: {1}",
                  [this](CancellationToken token) { return UpdateDataAsync(std::move(token)); }));
}

Task<> MetaGalleryPopupPresenter::UpdateDataAsync(CancellationToken token) {
    // The list has no size until the window has been laid out.
    co_await Get<Engine::Frame>().Until([&view = *View().Scroller().view] { return view.WindowLength() > 0; }, token);
    m_scroller.JumpToBeginning();
    const int32_t xp = m_store.State()->currentXp;
    std::vector<XpRoadRewardsConfig> rewards;
    if (!m_service.TryGetUnclaimedRewards(rewards)) {
        View().Slider().UpdateSliderValueInstantly(m_scroller.GetNormalizedProgress(xp), xp);
        co_return;
    }
    for (const XpRoadRewardsConfig& reward : rewards) {
        // Touches are blocked for each reward separately. One block for all rewards could exceed the longest time that
        // a block may last.
        if (!co_await m_input.WithBlockUI(ReceiveAsync(reward, token))) co_return;
    }
}

Task<bool> MetaGalleryPopupPresenter::ReceiveAsync(XpRoadRewardsConfig reward, CancellationToken token) {
    const int32_t xp = m_store.State()->currentXp;
    const auto row = m_scroller.FindRewardRow(reward.RequiredXp);
    if (row) co_await m_scroller.ScrollToTargetDataIndexAsync(*row, token);
    const auto entries = m_scroller.TryGetRewardRowByXp(reward.RequiredXp);
    if (!row || entries.empty()) {
        m_logger.Error("{0} run update data async failed - no unclaimed reward found for xp: {1}", LogTag, xp);
        co_return false;
    }
    co_await View().Slider().UpdateSliderValueAsync(m_scroller.GetNormalizedProgress(xp), xp, token);
    // Giving the reward writes the save at once, but AddClaimedRewardsAsync only requests a save. In this order, both
    // changes are saved together. In the other order, the player could get the reward again after a crash.
    co_await m_service.AddClaimedRewardsAsync(reward);
    co_await AddToRewardsBufferAndClaimAsync(reward);
    co_await PlayRewardsAnimation(entries, token);
    m_scroller.UpdateData(m_rows);
    co_return true;
}

Task<> MetaGalleryPopupPresenter::AddToRewardsBufferAndClaimAsync(const XpRoadRewardsConfig& reward) {
    auto& buffer = Get<Services::RewardsBuffer::RewardsBufferService>();
    const auto rewards = ToRewardsBufferEntries(reward.Rewards, Get<RewardsMapProvider>());
    buffer.Add(rewards);
    co_await buffer.ClaimAsync(rewards);
}

Task<> MetaGalleryPopupPresenter::PlayRewardsAnimation(std::vector<RewardRowGalleryCellEntry> entries,
                                                       CancellationToken token) {
    // Normally, the coins are added to the balance when the first one lands. This adds them even if none lands.
    const Engine::DisposableAction count([&coins = Get<Services::Economy::CoinAwardService>()] { coins.FlushPending(); });
    for (const auto& entry : entries) {
        try {
            co_await PlayRewardAnimation(entry, token);
        } catch (const std::exception& error) {
            m_logger.Error("{0} play single cost animation exception: {1}", LogTag, error.what());
        }
    }
}

Task<> MetaGalleryPopupPresenter::PlayRewardAnimation(RewardRowGalleryCellEntry entry, CancellationToken token) {
    const auto& [type, amount, icon] = entry.reward;
    const auto tokens = type == RewardType::Coins ? Services::Ui::TokensCount::Random : Services::Ui::TokensCount::Exact;
    co_await FlyAsync({.from = *entry.item,
                       .to = GetRewardAnimationTarget(type),
                       .count = amount,
                       .tokens = tokens,
                       .lend = [&] { return m_flying.GetAnimatingInstance(type, icon); },
                       .onArrived =
                           [&] {
                               if (type == RewardType::Coins) Get<Services::Economy::CoinAwardService>().FlushPending();
                           }},
                      std::move(token));
}

Object& MetaGalleryPopupPresenter::GetRewardAnimationTarget(RewardType type) const {
    using namespace WindowsConstants::UiTokens;
    switch (type) {
        case RewardType::Coins:
            return PlaceOf(HoodCoinsCounter);
        case RewardType::Keys:
        case RewardType::Hint:
        case RewardType::Undo:
            return PlaceOf(NavigationBar_HomeButton);
        default:
            throw std::out_of_range("rewardType");
    }
}

std::string MetaGalleryPopupPresenter::IconOf(RewardType type) const {
    return Get<Services::Catalogues::ShopContentItemIconProvider>().GetIcon(type);
}

}
