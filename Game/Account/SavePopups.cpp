#include "Game/Account/SavePopups.h"

#include "Game/Services/CloudSave/CloudSaveService.h"

namespace Game::Account {

using Services::Analytics::IGameplayScreenAnalytics;

void CloudSaveConflictPopupView::SetSaveInfo(const CloudMergeState& local, const CloudMergeState& cloud) {
    m_cloudLevel->Say("SocLogin/LevelNumber", {std::to_string(cloud.level + 1)});
    m_cloudCoins->SetText(std::to_string(cloud.coins));
    m_deviceLevel->Say("SocLogin/LevelNumber", {std::to_string(local.level + 1)});
    m_deviceCoins->SetText(std::to_string(local.coins));
    m_cloudAhead->SetActive(cloud.level > local.level);
    m_deviceAhead->SetActive(local.level > cloud.level);
}

void CloudSaveNeedUpdatePopupPresenter::Initialize() {
    On(View().UpdatePressed, [this]() -> Task<> {
        co_await CloseAsync();
        Get<Services::CloudSave::IAppRebootService>().RequestReboot();
    });
}

void SocialLoginAnotherSaveFoundView::SetSaveInfo(const Services::CloudSave::AccountSaveDetails& cloud) {
    m_level->Say("SocLogin/LevelNumber", {std::to_string(cloud.level)});
    m_coins->SetText(std::to_string(cloud.coins));
}

void SocialLoginAnotherSaveFoundView::SetSaveTime(std::optional<double> secondsSinceSave) {
    m_timeInfo->SetActive(secondsSinceSave.has_value());
    if (!secondsSinceSave) return;
    const auto minutes = static_cast<int64_t>(*secondsSinceSave / 60);
    if (minutes >= 24 * 60) {
        m_time->Say("SocLogin/Timer", {std::to_string(minutes / 60 / 24), std::to_string(minutes / 60 % 24)});
    } else if (*secondsSinceSave > 3600) {
        m_time->Say("SocLogin/TimerHours", {std::to_string(minutes / 60), std::to_string(minutes % 60)});
    } else {
        m_time->Say("SocLogin/TimerMinutes", {std::to_string(minutes)});
    }
}

void SocialLoginAnotherSaveFoundPresenter::Initialize() {
    View().SetSaveInfo(Payload().cloud);
    View().SetSaveTime(Payload().cloud.timeSinceSave);
    On(View().ConfirmPressed, [this] { return SayAsync(true); });
    On(View().ClosePressed, [this] { return SayAsync(false); });
    Get<IGameplayScreenAnalytics>().SendPopupShowEvent(
        {.placement = Payload().placement, .screenName = "social_login_save_found"});
}

Task<> SocialLoginAnotherSaveFoundPresenter::SayAsync(bool isConfirmed) {
    Payload().confirmed.SetValue(isConfirmed);
    return CloseAsync();
}

void SocialLoginRestartPopupPresenter::Initialize() {
    Get<IGameplayScreenAnalytics>().SendPopupShowEvent(
        {.placement = Payload().placement, .screenName = "social_login_restart_to_apply"});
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
