#include "Game/LiveOps/CascadeEvents/CascadeEventPopup.h"

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventKinds.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventTimerText.h"
#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Catalogues::GetRewardAmountText;
using Services::Localization::ITimerFormatter;

// ---- View

void CascadeEventStepView::SetPrize(int32_t number, const std::string& sprite, const std::string& amount) {
    m_number->SetText(std::to_string(number));
    m_prize->SetSprite(sprite);
    m_amount->SetTextOrKey(amount);
}

void CascadeEventStepView::MarkAsDone(bool hasTick, bool hasCrown) {
    m_badge->SetActive(false);
    m_prize->Owner().SetActive(false);
    m_amount->Owner().SetActive(false);
    m_tick->SetActive(hasTick);
    m_crown->SetActive(hasCrown);
}

void CascadeEventPopupView::ShowEvent(const CascadeEventStairsPayload& event, const ITimerFormatter& formatter) {
    const auto& kind = GetKind(event.cascadeEventType);
    const bool isGoldRush = event.cascadeEventType == CascadeEventType::GoldRush;
    m_title->SetTextByKey(kind.titleKey);
    m_rule->SetTextByKey(kind.ruleKey);
    m_categories->SetActive(!isGoldRush);
    m_goldRush->SetActive(isGoldRush);
    m_crownsPerMove->SetText("+" + std::to_string(event.tokenPerMoveValue));
    m_multiplier->SetText("x" + std::to_string(event.tokenMultiplierValue));

    const int32_t needed = std::max(event.stageNeededProgress, 1);
    m_fill->anchor.max.x =
        std::clamp(static_cast<float>(event.stageCurrentProgress) / static_cast<float>(needed), 0.0f, 1.0f);
    m_progress->SetText(std::to_string(event.stageCurrentProgress) + "/" + std::to_string(event.stageNeededProgress));
    m_stagePrize->SetSprite(event.stagePrizeData.rewardSprite);
    SetTime(event.timerInitValue);
    ShowSteps(event, formatter);
}

// Shows up to five steps: the last completed stage, the current one, the next two, and the last stage, which has the
// main prize. When the player gets near the last stage, the steps are the last five stages.
void CascadeEventPopupView::ShowSteps(const CascadeEventStairsPayload& event, const ITimerFormatter& formatter) {
    struct Place {
        float left, width, height;
    };
    constexpr Place Places[] = {{0, 150, 132}, {150, 170, 200}, {320, 158, 270}, {478, 158, 338}, {636, 268, 392}};
    constexpr int32_t Count = std::size(Places);

    const auto stages = static_cast<int32_t>(event.stagePrizes.size());
    // Stage -1 is the ground in front of the first step. The crown stands there until the first stage is completed.
    const int32_t first = std::max(std::min(event.currentStage - 1, stages - Count), -1);
    for (int32_t i = 0; i < Count && first + i < stages; ++i) {
        const bool isMain = i == Count - 1 || first + i == stages - 1;
        const int32_t stage = isMain ? stages - 1 : first + i;
        const bool isDone = stage < event.currentStage;
        const bool isCurrent = stage == event.currentStage;
        auto& step =
            Add<CascadeEventStepView>(*m_steps, isMain ? "LiveOps/CascadeEvents/MainStep" : "LiveOps/CascadeEvents/Step",
                                      {{"colour", isDone      ? "-green"
                                                  : isMain    ? "-violet"
                                                  : isCurrent ? "-gold"
                                                              : ""},
                                       {"badge", isCurrent ? "#5B3300" : "#5B330033"},
                                       {"number", isCurrent ? "Number" : "Reward"}});
        const Place& place = Places[isMain ? Count - 1 : i];
        auto& area = *step.Owner().Get<Engine::Area>();
        area.offset = {place.left, 0};
        area.size = {place.width, place.height};
        step.Rise(i);
        if (isDone) {
            step.MarkAsDone(stage >= 0, stage + 1 == event.currentStage);
        } else {
            const auto& prize = event.stagePrizes[static_cast<size_t>(stage)];
            const bool isPlain = isMain && prize.rewardType != Services::Rewards::RewardType::InfiniteLives;
            step.SetPrize(stage + 1, prize.rewardSprite,
                          isPlain ? Services::Texts::ToGroupedString(prize.rewardAmount)
                                  : GetRewardAmountText({prize.rewardType, prize.rewardAmount}, formatter));
        }
    }
}

void CascadeEventPopupView::SetTime(float seconds) { ShowTimeLeft(*m_time, seconds); }

// ---- Presenter

void CascadeEventsPopupPresenter::Initialize() {
    View().ShowEvent(Payload(), Get<ITimerFormatter>());
    On(View().ClosePressed, [this] { return CloseWith(CascadePopupUserDecision::Close); });
    On(View().PlayPressed, [this] { return CloseWith(CascadePopupUserDecision::PlayLevel); });
    RunWhileOpen([this]() -> Task<> {
        const auto* event = Services().Try<Board::ICascadeEventStatus>();
        if (!event) co_return;
        // The next event may begin while the popup still shows this one.
        const std::string id = event->CascadeEventId();
        while (event->HasActiveEvent() && event->CascadeEventId() == id) {
            View().SetTime(event->EventTimeLeft());
            co_await Get<Engine::Frame>().Seconds(1, {}, Engine::TimeKind::Unscaled);
        }
        View().SetTime(0);
    });
}

Task<> CascadeEventsPopupPresenter::CloseWith(CascadePopupUserDecision decision) {
    co_await CloseAsync();
    Payload().awaiter.SetValue(decision);
}

}
