#include "Game/Account/SavePopups.h"

#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Player/CloudSave/CloudSaveService.h"

namespace Game::Account {

using Services::Analytics::ScreenAnalyticsKeys::SocialLoginRestartToApply;
using Services::Analytics::ScreenAnalyticsKeys::SocialLoginSaveFound;

static void Mark(Object& ahead, Button& keep, bool isAhead) {
    ahead.SetActive(isAhead);
    ahead.Parent()->Get<Image>()->SetSprite(isAhead ? "helper-chosen" : "helper");
    keep.Owner().Get<Image>()->SetSprite(isAhead ? "button-green" : "button-blue");
}

void CloudSaveConflictPopupView::SetSaveInfo(const CloudMergeState& local, const CloudMergeState& cloud) {
    m_cloudLevel->SetTextByKey("SocLogin/LevelNumber", {std::to_string(cloud.level + 1)});
    m_cloudCoins->SetText(std::to_string(cloud.coins));
    m_deviceLevel->SetTextByKey("SocLogin/LevelNumber", {std::to_string(local.level + 1)});
    m_deviceCoins->SetText(std::to_string(local.coins));
    Mark(*m_cloudAhead, *m_cloud, cloud.level > local.level);
    Mark(*m_deviceAhead, *m_device, local.level > cloud.level);
}

void CloudSaveNeedUpdatePopupPresenter::Initialize() {
    On(View().UpdatePressed, [this]() -> Task<> {
        co_await CloseAsync();
        Get<Services::CloudSave::IAppRebootService>().RequestReboot();
    });
    On(View().ClosePressed, [this] { return CloseAsync(); });
}

void SocialLoginAnotherSaveFoundView::SetSaveInfo(const Services::CloudSave::AccountSaveDetails& cloud) {
    m_level->SetTextByKey("SocLogin/LevelNumber", {std::to_string(cloud.level)});
    m_coins->SetText(std::to_string(cloud.coins));
}

void SocialLoginAnotherSaveFoundView::SetSaveTime(std::optional<double> secondsSinceSave) {
    m_timeInfo->SetActive(secondsSinceSave.has_value());
    if (!secondsSinceSave) return;
    const auto minutes = static_cast<int64_t>(*secondsSinceSave / 60);
    if (minutes >= 24 * 60) {
        m_time->SetTextByKey("SocLogin/Timer", {std::to_string(minutes / 60 / 24), std::to_string(minutes / 60 % 24)});
    } else if (*secondsSinceSave > 3600) {
        m_time->SetTextByKey("SocLogin/TimerHours", {std::to_string(minutes / 60), std::to_string(minutes % 60)});
    } else {
        m_time->SetTextByKey("SocLogin/TimerMinutes", {std::to_string(minutes)});
    }
}

void SocialLoginAnotherSaveFoundPresenter::Initialize() {
    View().SetSaveInfo(Payload().cloud);
    View().SetSaveTime(Payload().cloud.timeSinceSave);
    On(View().ConfirmPressed, [this] { return AnswerAsync("load_save", true); });
    On(View().ClosePressed, [this] { return AnswerAsync("close", false); });
    m_cancelled = Payload().token.OnCancel([this] { Payload().confirmed.Cancel(); });
    m_analytics.SendPopupShowEvent({.placement = Payload().placement, .screenName = SocialLoginSaveFound});
}

Task<> SocialLoginAnotherSaveFoundPresenter::AnswerAsync(const char* action, bool isConfirmed) {
    m_analytics.SendPopupActionEvent(
        {.placement = Payload().placement, .screenName = SocialLoginSaveFound, .action = action});
    Payload().confirmed.SetValue(isConfirmed);
    return CloseAsync();
}

void SocialLoginRestartPopupPresenter::Initialize() {
    Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
        {.placement = Payload().placement, .screenName = SocialLoginRestartToApply});
    RunWhileOpen(RunCountdownAsync());
}

Task<> SocialLoginRestartPopupPresenter::RunCountdownAsync() {
    for (int32_t seconds = CountdownSeconds; seconds > 0; --seconds) {
        View().SetCountdown(seconds);
        co_await Get<Engine::Frame>().Seconds(1);
    }
    Payload().countdownFinished.SetValue();
}

}
