#include "Game/LiveOps/DailyRewards/DailyRewardsPopup.h"

#include <cmath>

#include "Game/LiveOps/DailyRewards/DailyRewardsAnalytics.h"
#include "Game/LiveOps/Events/FlyRewards.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::DailyRewards {

using Services::Analytics::GameplayScreenAnalytics;
using Services::Analytics::ScreenAnalyticsKeys::DailyRewards;
using Shop::SpecialPackViewContentBuilder;

// ---- View

void DailyRewardsPopupView::PreInitialize() {
    m_dayInfo = &Add<InfoView>(*m_infos, "LiveOps/TextInfo");
    m_giftInfo = &Add<InfoView>(*m_infos, "LiveOps/RewardsInfo");
}

void DailyRewardsPopupView::Setup(const DailyRewardsState& state, const SpecialPackViewContentBuilder& builder) {
    using enum DailyRewardsDayView::ViewState;
    const int32_t received = state.Data().lastReceivedRewardIndex;
    for (int32_t day = 0; day < static_cast<int32_t>(state.RewardsByDay().size()); ++day) {
        const bool isLast = day + 1 == static_cast<int32_t>(state.RewardsByDay().size());
        auto& cell = isLast ? Add<DailyRewardsDayView>(*m_lastDay, "LiveOps/DailyRewards/LastDay")
                            : Add<DailyRewardsDayView>(*m_week, "LiveOps/DailyRewards/Day");
        const bool isToday = state.HasAvailableDayReward() && day == state.NextDay();
        cell.Setup(day,
                   isToday           ? Available
                   : day <= received ? Received
                                     : NotAvailable,
                   state.RewardsByDay()[static_cast<size_t>(day)], builder);
        On(cell.Pressed, [this, day] { DayPressed.Fire(day); });
        m_days.push_back(&cell);
    }
    m_milestones->SetActive(!state.MonthlyRewards().empty());
    if (!state.MonthlyRewards().empty()) SetupGifts(state);
}

void DailyRewardsPopupView::SetupGifts(const DailyRewardsState& state) {
    constexpr size_t MostGifts = 5;
    const auto& gifts = state.MonthlyRewards();
    const auto count = static_cast<int32_t>(std::min(gifts.size(), MostGifts));
    const int32_t next = std::clamp(state.Data().lastReceivedGiftIndex + 1, 0, count - 1);
    const int32_t days =
        std::min(state.Data().receivedRewardsCount, std::max(gifts[static_cast<size_t>(next)].daysRequired, 1) - 1);
    for (int32_t gift = 0; gift < count; ++gift) {
        auto& view = Add<DailyRewardsGiftView>(
            *m_giftsPlace, gift + 1 < count ? "LiveOps/DailyRewards/Gift" : "LiveOps/DailyRewards/LastGift");
        const float place = static_cast<float>(gift + 1) / static_cast<float>(count);
        view.Owner().Get<Engine::Area>()->anchor = {{place, 0.5f}, {place, 0.5f}};
        const int32_t daysRequired = gifts[static_cast<size_t>(gift)].daysRequired;
        view.Setup(daysRequired, days >= daysRequired, state.Data().lastReceivedGiftIndex >= gift);
        On(view.Pressed, [this, gift] { GiftPressed.Fire(gift); });
        m_gifts.push_back(&view);
        m_giftDays.push_back(daysRequired);
    }
    ShowDays(days);
    m_fill->anchor.max.x = FillAt(days);
}

float DailyRewardsPopupView::FillAt(int32_t days) const {
    int32_t before = 0;
    for (size_t i = 0; i < m_giftDays.size(); ++i) {
        if (days <= m_giftDays[i]) {
            const float part = static_cast<float>(days - before) / static_cast<float>(std::max(m_giftDays[i] - before, 1));
            return (static_cast<float>(i) + part) / static_cast<float>(m_giftDays.size());
        }
        before = m_giftDays[i];
    }
    return m_giftDays.empty() ? 0.0f : 1.0f;
}

void DailyRewardsPopupView::ShowDays(int32_t days) {
    m_shownDays = days;
    m_count->SetText(std::to_string(days));
}

Task<> DailyRewardsPopupView::ShowDaysAsync(int32_t days) {
    constexpr double SliderMoveDuration = 0.3;
    if (days == m_shownDays || m_gifts.empty()) co_return;
    ShowDays(days);
    const float from = m_fill->anchor.max.x, to = FillAt(days);
    for (double time = 0; time < SliderMoveDuration; time += World().Frame().Delta()) {
        m_fill->anchor.max.x = std::lerp(from, to, static_cast<float>(time / SliderMoveDuration));
        co_await Seconds(0);
    }
    m_fill->anchor.max.x = to;
    for (size_t i = 0; i < m_gifts.size(); ++i) {
        if (days >= m_giftDays[i]) m_gifts[i]->Reach();
    }
}

void DailyRewardsPopupView::OpenGift(int32_t gift) {
    if (static_cast<size_t>(gift) < m_gifts.size()) m_gifts[static_cast<size_t>(gift)]->Open();
}

void DailyRewardsPopupView::HideInfo() {
    m_dayInfo->Hide();
    m_giftInfo->Hide();
}

void DailyRewardsPopupView::ShowNextDayHint(int32_t nextDay) {
    m_dayInfo->ShowAt(m_days.at(static_cast<size_t>(nextDay))->Owner());
}

bool DailyRewardsPopupView::ToggleGiftContent(int32_t gift, std::span<const Shop::GameRewardEntry> rewards,
                                              const SpecialPackViewContentBuilder& builder) {
    const auto& view = *m_gifts.at(static_cast<size_t>(gift));
    const bool isShown = m_shownGift == gift && m_giftInfo->IsShown();
    HideInfo();
    if (isShown || view.IsReceived()) return false;
    m_shownGift = gift;
    m_giftInfo->SetRewards(rewards, builder);
    m_giftInfo->ShowAt(view.Owner());
    return true;
}

// ---- Presenter

void DailyRewardsPopupPresenter::Initialize() {
    KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::DailyRewardsPopup));
    On(View().ClosePressed, [this] {
        TrackAction("close", m_contextOfGift);
        if (!Payload().awaiter) Run(CloseAsync());  // without an awaiter, the popup closes itself
        Payload().awaiter.SetValue();
    });
    On(View().DayPressed, [this](int32_t day) { OnDayPressed(day); });
    On(View().GiftPressed, [this](int32_t gift) { OnGiftPressed(gift); });

    const DailyRewardsState state = m_service.GetActualState();
    View().Setup(state, m_rewards);
    RunWhileOpen([this, days = state.Data().receivedRewardsCount]() -> Task<> {
        constexpr double ShowSeconds = 0.4;
        co_await Get<Engine::Frame>().Seconds(ShowSeconds);
        co_await View().ShowDaysAsync(days);
    });
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
    Get<GameplayScreenAnalytics>().SendPopupShowEvent({.placement = "main", .screenName = DailyRewards});
}

void DailyRewardsPopupPresenter::TrackAction(const char* action, std::string context) {
    Get<GameplayScreenAnalytics>().SendPopupActionEvent(
        {.placement = "main", .screenName = DailyRewards, .action = action, .context = std::move(context)});
}

void DailyRewardsPopupPresenter::OnDayPressed(int32_t day) {
    View().HideInfo();
    if (m_isReceiving) return;
    const DailyRewardsState state = m_service.GetActualState();
    if (state.HasAvailableDayReward()) {
        if (day == state.NextDay()) RunWhileOpen([this, day] { return ReceiveDayAsync(day); });
    } else if (day > state.Data().lastReceivedRewardIndex) {
        TrackAction("tap_future_day", m_contextOfGift);
        View().ShowNextDayHint(state.NextDay());
    }
}

void DailyRewardsPopupPresenter::OnGiftPressed(int32_t gift) {
    const auto gifts = m_service.GetActualState().MonthlyRewards();
    if (static_cast<size_t>(gift) >= gifts.size()) return;
    if (View().ToggleGiftContent(gift, gifts[static_cast<size_t>(gift)].rewards, m_rewards)) {
        TrackAction("tap_reward_preview", m_contextOfGift);
    }
}

// Gives the rewards before their animation starts, so that they are not lost if the window closes during the animation.
Task<> DailyRewardsPopupPresenter::ReceiveDayAsync(int32_t day) {
    const std::string context = GetAnalyticsContextJson(m_service.GetAnalyticsContext());
    auto rewards = m_service.GetActualState().RewardsByDay()[static_cast<size_t>(day)].rewards;
    if (!m_service.TryReceiveDayReward(day)) co_return;
    TrackAction("claim_day", context);

    m_isReceiving = true;
    View().SetCloseEnabled(false);
    const Engine::DisposableAction done([this] {
        m_isReceiving = false;
        View().SetCloseEnabled(true);
    });
    View().OpenDay(day, rewards, m_rewards);
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::DayOpenClip);
    const bool hasFlown = co_await FlyDayAsync(day, std::move(rewards));
    co_await View().ShowDaysAsync(m_service.GetActualState().Data().receivedRewardsCount);
    const auto gift = m_service.HasUnclaimedGift();
    if (hasFlown && gift) co_await ReceiveGiftAsync(*gift);
}

Task<bool> DailyRewardsPopupPresenter::FlyDayAsync(int32_t day, std::vector<Services::Rewards::GameRewardEntry> rewards) {
    constexpr double RewardResolveDelay = 0.12;
    // Updates the counters at the end, also if the animation fails or is cancelled.
    const Engine::DisposableAction landed([&services = Services()] { RewardFlights::CreditAll(services); });
    co_await Get<Engine::Frame>().Seconds(RewardResolveDelay, {}, Engine::TimeKind::Unscaled);
    try {
        const auto items = co_await Get<RewardFlights::Bought::RewardsShow>().PrepareAsync(View(), std::move(rewards),
                                                                                           std::string(m_service.Id()));
        View().PlaceRewardsOverDay(day, items);
        co_await FlyRewardsAsync(Services(), View(), items);
        co_return !items.empty();
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error("Failed to resolve daily reward day items for dayIndex {0}. {1}", day,
                                                     error.what());
        co_return false;
    }
}

Task<> DailyRewardsPopupPresenter::ReceiveGiftAsync(int32_t gift) {
    const std::string context = GetAnalyticsContextJson(m_service.GetAnalyticsContext());
    auto rewards = m_service.GetActualState().MonthlyRewards()[static_cast<size_t>(gift)].rewards;
    if (!m_service.TryReceiveGift(gift)) co_return;
    m_contextOfGift = context;

    auto& popup = Get<DailyRewardsGiftPopupController>();
    // Closes the popup of the gift together with the calendar.
    const Engine::DisposableAction goes([&popup] { popup.TryClosePopupWithCompletion(); });
    co_await popup.ShowPopupAsync(
        GameWindowsNames::DailyRewardsGiftPopup,
        DailyRewardsGiftPopupPayload{.rewards = std::move(rewards),
                                     .onGiftAnimationEnded = Safe([this, gift] { View().OpenGift(gift); })});
}

}
