#include "Game/LiveOps/LavaQuest/Windows/LavaQuestWindow.h"

#include <cmath>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/WaitAsync.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::LavaQuest {

void LavaQuestAnimatedCounterView::SetValue(int32_t value, int32_t total) {
    m_value->SetText(std::to_string(value));
    m_total->SetText("/" + std::to_string(total));
}

Task<> LavaQuestAnimatedCounterView::AnimateFontSize(float to) {
    constexpr float Duration = 0.2f;
    auto& frame = World().Frame();
    const float from = m_value->fontSize;
    for (float time = 0; time < Duration; time += static_cast<float>(frame.Delta())) {
        m_value->fontSize = Engine::Math::Lerp(from, to, time / Duration);
        m_value->Restyle();
        co_await frame.Next();
    }
    m_value->fontSize = to;
    m_value->Restyle();
}

Task<> LavaQuestAnimatedCounterView::AnimateValueAsync(int32_t from, int32_t to, int32_t total) {
    constexpr double Duration = 1;
    auto& frame = World().Frame();
    const float size = m_value->fontSize;
    SetValue(from, total);
    co_await AnimateFontSize(size * 1.5f);
    m_animator->Play("shine");
    for (double time = 0; time < Duration; time += frame.Delta()) {
        SetValue(from + static_cast<int32_t>(std::lround((to - from) * time / Duration)), total);
        co_await frame.Next();
    }
    SetValue(to, total);
    co_await AnimateFontSize(size);
    if (to >= from) co_return;
    m_change->SetText("\u2212" + std::to_string(from - to));
    m_animator->Play("changed");
}

void LavaQuestWindowView::PreInitialize() {
    constexpr const char* Counter = "LiveOps/LavaQuest/Counter";
    m_progress = &Add<LavaQuestAnimatedCounterView>(*m_steps, Counter);
    m_participants = &Add<LavaQuestAnimatedCounterView>(*m_crowd, Counter, {{"icon", "avatar-bear"}, {"isFace", "true"}});
}

void LavaQuestWindowView::SetEventTime(const std::string& timeLeft) {
    m_timer->SetActive(!timeLeft.empty());
    m_time->SetText(timeLeft);
}

void LavaQuestWindowView::ShowTimerFinishedState() {
    m_timer->SetActive(true);
    m_time->SetTextByKey("LavaQuest/TimeIsUp");
    m_result->SetTextByKey("LavaQuest/Over");
    ShowStateInfo(true);
}

void LavaQuestWindowView::ShowStateInfo(bool hasFailed) {
    m_active->SetActive(!hasFailed);
    m_failed->SetActive(hasFailed);
    m_go->Owner().SetActive(!hasFailed);
    m_tapHint->SetActive(hasFailed);
}

bool LavaQuestWindowView::ShowTutorial(int32_t step, int32_t participants) {
    const auto bubbles = m_bubbles->Children();
    const bool isShown = step < static_cast<int32_t>(bubbles.size());
    if (isShown) {
        m_tutorial->SetActive(true);
    } else {
        m_animator->Play("explained");
    }
    for (size_t i = 0; i < bubbles.size(); ++i) bubbles[i]->SetActive(static_cast<int32_t>(i) == step);
    if (step == 0)
        bubbles[0]->Find("**/Text")->Get<Label>()->SetTextByKey("LavaQuest/Tutorial1", {std::to_string(participants)});
    return isShown;
}

void LavaQuestWindowPresenter::Initialize() {
    const auto& payload = Payload();
    On(View().ClosePressed, [this]() -> Task<> {
        if (!Payload().closeCompletionSource) co_return co_await CloseAsync();  // opened by the developers' gallery
        Payload().closeCompletionSource.SetValue();
    });
    On(View().InfoPressed, [this] { return OnInfoPressed(); });
    KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::LavaQuestWindow));

    ShowTime(std::chrono::duration_cast<Ticks>(std::chrono::duration<float>(payload.eventEndSecondsLeft)));
    if (payload.shouldTrackEventTimer) {
        On(m_quest.Ticked, [this] {
            if (m_quest.TimeLeft() > Ticks()) ShowTime(m_quest.TimeLeft());
        });
    }
    // After a won or lost level, the counter starts with the previous step, because `m_quest` already contains the new
    // one.
    const bool isPast = payload.shouldAnimateStageChange || payload.playerFail;
    View().SetProgress(isPast ? payload.fromStep : m_quest.PassedSteps(),
                       std::max(m_quest.CurrentEventMaxSteps(), payload.toStep));
    View().SetParticipantsCount(payload.fromActiveParticipants, payload.totalParticipants);
    View().HideTutorial();
    View().ShowStateInfo(payload.playerFail);
    // After the last step, the prize is shown automatically, and the tutorial popup would cover it.
    View().SetInfoActive(m_quest.EventState() != LavaQuestEventState::WaitingForRewardClaim);
    RunWhileOpen([this] { return AnimateCountersAsync(); });
    if (payload.timeExpiredRequestSource) RunWhileOpen([this] { return AwaitTimeExpired(); });

    Get<LavaQuestAnalytics>().SendLavaQuestWindowShowEvent(payload.invokeSource, m_quest.ActiveBotsCount());
    const bool isRunning = m_quest.EventState() == LavaQuestEventState::RunActive;
    if (isRunning && !m_quest.IsTutorialPassed()) RunWhileOpen([this] { return RunTutorialAsync(); });
}

void LavaQuestWindowPresenter::ShowTime(Ticks left) {
    View().SetEventTime(left > Ticks() ? Get<ITimerFormatter>().FormatTime(left) : "");
}

void LavaQuestWindowPresenter::PlayCounterFeedback() {
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::LavaQuestCounterChange);
}

Task<> LavaQuestWindowPresenter::AnimateCountersAsync() {
    auto& payload = Payload();
    View().SetTapToContinueActiveState(false);
    if (payload.shouldAnimateStageChange && payload.stageChangeRequestSource) {
        co_await payload.stageChangeRequestSource->Wait();
        co_await View().AnimateProgressAsync(payload.fromStep, payload.toStep, m_quest.CurrentEventMaxSteps());
        PlayCounterFeedback();
        payload.stageChangeCompletionSource.SetValue();
    }
    if (!payload.shouldAnimateCompetitors) {
        View().SetParticipantsCount(payload.playerFail ? payload.toActiveParticipants : m_quest.ActiveBotsCount() + 1,
                                    payload.totalParticipants);
    } else if (payload.participantsCountChanged) {
        co_await View().AnimateParticipantsCountAsync(payload.fromActiveParticipants, payload.toActiveParticipants,
                                                      payload.totalParticipants);
        PlayCounterFeedback();
    } else {
        View().SetParticipantsCount(payload.toActiveParticipants, payload.totalParticipants);
    }
    payload.animationCompletionSource.SetValue();
    // After the last step, the prize is shown without a tap.
    View().SetTapToContinueActiveState(payload.playerFail ||
                                       m_quest.EventState() != LavaQuestEventState::WaitingForRewardClaim);
}

Task<> LavaQuestWindowPresenter::AwaitTimeExpired() {
    co_await Payload().timeExpiredRequestSource->Wait();
    View().SetParticipantsCount(0, Payload().totalParticipants);
    View().ShowTimerFinishedState();
}

Task<> LavaQuestWindowPresenter::RunTutorialAsync() {
    // Marked as passed at the start, so that the tutorial is shown only once, even if it is interrupted.
    m_quest.MarkTutorialPassed();
    auto& board = Get<LavaQuestTutorialNotifier>();
    {
        const Engine::DisposableAction ended([&board] { board.TutorialEnded.Fire(); });
        for (int32_t step = 0; View().ShowTutorial(step, m_quest.TotalBotsCount() + 1); ++step) {
            board.TutorialStepStarted.Fire(step);
            const Services::Time::SimpleStopWatch watch(Get<Engine::Frame>());
            co_await Engine::WaitAsync(View().TutorialPressed);
            const auto seconds = static_cast<int32_t>(std::nearbyint(watch.ElapsedTime()));
            Get<LavaQuestAnalytics>().SendTutorialStepEvent(step, seconds);
        }
    }
    co_await OnInfoPressed();
}

}
