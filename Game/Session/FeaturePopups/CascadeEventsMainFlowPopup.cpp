#include "Game/Session/FeaturePopups/CascadeEventsMainFlowPopup.h"

#include "Engine/Frame/Frame.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Session/LevelStartService.h"

namespace Game::Session::FeaturePopups {

using namespace Services::LayerCommunication;
using Engine::Task;
using Services::LiveOps::ICascadeEventService;
using Velmora::Layers::LayerCommunicatorService;

bool CascadeEventsMainFlowPopup::HasDecision(Decision decision) const {
    return (static_cast<int32_t>(m_flowDecision) & static_cast<int32_t>(decision)) != 0;
}

Task<bool> CascadeEventsMainFlowPopup::IsLevelInProgress() {
    return Get<Game::Services::Levels::LevelAvailabilityService>().HasProgressInActualLevel();
}

Task<bool> CascadeEventsMainFlowPopup::NeedShowAsync() {
    const auto* status = Services().Try<Board::ICascadeEventStatus>();
    auto* events = Services().Try<ICascadeEventService>();
    if (!status || !events || !status->IsAvailableAndSynced()) co_return false;
    if (m_flowDecision == Decision::None) m_flowDecision = events->EvaluateFlowDecision(co_await IsLevelInProgress());
    co_return m_flowDecision != Decision::None;
}

Task<PopupShowResult> CascadeEventsMainFlowPopup::ShowAsync() {
    if (HasDecision(Decision::UnlockBar)) co_await UnlockBar();
    if (HasDecision(Decision::ShowRewards)) {
        co_await ShowRewards();
    } else if (HasDecision(Decision::ScheduleNewEvent)) {
        co_await BeginNextEvent();
    }
    const auto result = HasDecision(Decision::ShowPopup) ? co_await ShowEntryPopup() : PopupShowResult::Shown;
    m_flowDecision = Decision::None;
    co_return result;
}

Task<> CascadeEventsMainFlowPopup::UnlockBar() {
    Get<LayerCommunicatorService>().Send(CascadeEventUnlockBarEvent{});
    co_await Get<Engine::Frame>().Seconds(UnlockBarAnimationDuration);
}

Task<> CascadeEventsMainFlowPopup::ShowRewards() {
    auto& layers = Get<LayerCommunicatorService>();
    Engine::TaskSource<> applied;
    layers.Send(CascadeEventRewardsTriggeredEvent{.completionSource = applied});
    if (HasDecision(Decision::ScheduleNewEvent)) {
        const bool hasNext = co_await Get<ICascadeEventService>().TryScheduleNextEventOnCurrentEventEndWithRewards(
            applied, [&layers] { layers.Send(CascadeEventBarUpdateEvent{}); });
        if (hasNext) co_await ShowEntryPopup();
    }
    co_await applied.Wait();
}

Task<> CascadeEventsMainFlowPopup::BeginNextEvent() {
    auto& events = Get<ICascadeEventService>();
    if (!events.TryScheduleNextEvent(false)) co_return;
    const auto next = static_cast<int32_t>(events.EvaluateFlowDecision(co_await IsLevelInProgress()));
    if (next & static_cast<int32_t>(Decision::UnlockBar)) {
        co_await UnlockBar();
    } else {
        Get<LayerCommunicatorService>().Send(CascadeEventBarUpdateEvent{});
    }
    co_await ShowEntryPopup();
}

Task<PopupShowResult> CascadeEventsMainFlowPopup::ShowEntryPopup() {
    using Services::Windows::CascadePopupUserDecision;
    // The popup invites the player to win levels. It opens later, when there are new ones.
    if (Get<Game::Services::Levels::LevelAvailabilityService>().IsMaxLevelReached()) co_return PopupShowResult::Skip;
    Engine::TaskSource<CascadePopupUserDecision> decision;
    if (!co_await Get<ICascadeEventService>().ShowCurrentEventPopup(decision)) co_return PopupShowResult::Shown;
    if (co_await decision.Wait() != CascadePopupUserDecision::PlayLevel) co_return PopupShowResult::Shown;
    if (!(co_await Get<LevelStartService>().CanStartLevelOrGetLifeAsync("main")).IsSuccess())
        co_return PopupShowResult::Shown;
    Get<LayerCommunicatorService>().Send(UpdateShopPlacementEvent{"in_game"});
    Get<GameplayNavigator>().RequestGoToGameplay(Game::Services::Analytics::LevelAnalyticsPlacement::Cascade);
    co_return PopupShowResult::Stop;
}

}
