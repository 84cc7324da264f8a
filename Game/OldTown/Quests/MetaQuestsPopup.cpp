#include "Game/OldTown/Quests/MetaQuestsPopup.h"

#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::OldTown {

void MetaQuestsPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { return LeaveAsync(); });
    KeepWhileOpen(m_store.Subscribe([this](const MetaState& state) { OnMetaStateChanged(state); }));
    m_scroller.Initialize(View().Scroller(), View().ScrollerConfig());
    On(m_scroller.OnRowClicked, [this](const QuestsCellClickDto& clicked) {
        return PlayAsync("{0} purchase object async exception: {1}", [this, clicked](CancellationToken token) {
            return PurchaseObjectAsync(clicked, std::move(token));
        });
    });
    m_costIcons.Initialize(Get<Engine::Templates>(), View().ScrollerConfig().costAnimatedObjectTemplate, View().PopupRect(),
                           Services::Ui::GlobalSorting::FlyingItem);
    if (const auto state = m_store.State()) OnMetaStateChanged(*state);
    m_scroller.UpdateDataInstantly(m_cells);
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::MetaQuestsPopup));
}

void MetaQuestsPopupPresenter::Release() {
    MetaPresenter::Release();
    m_costIcons.Dispose();
}

void MetaQuestsPopupPresenter::OnMetaStateChanged(const MetaState& state) {
    const SceneState* scene = TryGetActiveSceneState(&state);
    if (!scene) return;
    View().ShowScene(scene->sceneId);
    m_cells = m_builder.Build(*scene, state.stars, m_store.Prev().get());
}

Task<> MetaQuestsPopupPresenter::PurchaseObjectAsync(QuestsCellClickDto clicked, CancellationToken token) {
    // Touches are blocked during both steps. Each has its own block, because one block for both could exceed the
    // longest time that a block may last.
    if (co_await m_input.WithBlockUI(BuildAsync(std::move(clicked), std::move(token))))
        co_await m_input.WithBlockUI(GoToAsync(GameWindowsNames::MetaGalleryWindow));
}

Task<bool> MetaQuestsPopupPresenter::BuildAsync(QuestsCellClickDto clicked, CancellationToken token) {
    co_await PlayCostAnimation(clicked.cost, *clicked.costIcon, token);
    co_await View().PlayHideAnimation(token);
    co_await m_service.PurchaseObjectAsync(clicked.objectKey);
    co_await m_scenes.SyncScene(token);
    co_await View().PlayShowAnimation(token);
    co_await UpdateScrollDataAsync(token);
    if (IsActiveSceneCompleted(m_store.State().get())) {
        co_await m_service.OpenNextSceneAsync();
        co_await UpdateScrollDataAsync(token);
        // If another scene has opened, the player stays in this window. Unclaimed rewards wait until the next purchase.
        if (!IsActiveSceneCompleted(m_store.State().get())) co_return false;
    }
    std::vector<XpRoadRewardsConfig> rewards;
    co_return m_service.TryGetUnclaimedRewards(rewards);
}

Task<> MetaQuestsPopupPresenter::PlayCostAnimation(int32_t cost, const Object& target, CancellationToken token) {
    return FlyAsync({.from = PlaceOf(WindowsConstants::UiTokens::HoodStarsCounter),
                     .to = target,
                     .count = cost,
                     .lend = [this] { return LendTo(m_costIcons); }},
                    std::move(token));
}

Task<> MetaQuestsPopupPresenter::UpdateScrollDataAsync(CancellationToken token) {
    return m_scroller.UpdateDataAsync(m_cells, m_store.ObjectsDiff(), std::move(token));
}

}
