#include "Game/TopBar/HoodLivesCounter.h"

#include "Engine/Objects/World.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::TopBar {

using Engine::Task;
using Services::Lives::IInfiniteLivesTimeLeftProvider;
using Services::Lives::ILimitLifeTimeLeftProvider;

RECORD_MEMBERS(LivesIconAnimationTriggerHandler, "LivesIconAnimationTriggerHandler")

struct LivesCounterAnalyticsContext {
    int32_t lives_amount = 0;
    bool is_full = false;
    bool is_unlimited = false;
    RECORD(LivesCounterAnalyticsContext);
};
RECORD_MEMBERS(LivesCounterAnalyticsContext, "LivesCounterAnalyticsContext", lives_amount, is_full, is_unlimited)

void LivesIconAnimationTriggerHandler::OnAwake() {
    if (auto* animator = Owner().Get<Engine::Animator>()) {
        m_clipEvents = animator->event.Subscribe([this](const Engine::ClipEvent& event) {
            if (event.name == "OnHeartPulsed") OnHeartPulsed();
        });
    }
}

void HoodLivesCounterView::Setup(const Services::Localization::ITimerFormatter& timerFormatter) {
    m_timerFormatter = &timerFormatter;
    ShowText("");
    m_tooltip->Owner().SetActive(false);
    m_pulses = m_pulse->HeartPulsed.Subscribe([this] {
        if (const auto count = std::exchange(m_countAfterPulse, {})) SetLivesCount(*count);
    });
}

void HoodLivesCounterView::Release() {
    m_tooltipWork.End();
    m_pulses.End();
    HoodCounterView::Release();
}

void HoodLivesCounterView::SetLivesCountAnimated(int32_t count) {
    m_countAfterPulse = count;
    m_heart->Play("pulse");
}

// Hours are shown only if there are any: "29:41" or "25:00:00".
void HoodLivesCounterView::SetTimerValue(float seconds) {
    const std::string clock = m_timerFormatter->FormatClock(seconds);
    ShowText(clock.starts_with("00:") ? clock.substr(3) : clock);
}

void HoodLivesCounterView::ShowTooltip(Engine::Object& shown, Engine::Object& other) {
    shown.SetActive(true);
    other.SetActive(false);
    m_tooltipWork.End();
    m_tooltipWork = ShowAndHideTooltip();
}

Task<> HoodLivesCounterView::ShowAndHideTooltip() {
    m_tooltip->Owner().SetActive(true);
    m_tooltip->Play("LifesBubbleRoot_show");
    m_isTooltipVisible = true;
    m_isTooltipHiding = false;
    co_await World().Frame().Seconds(tooltipShowAnimationTimeInSeconds);
    co_await HideTooltipAsync();
}

void HoodLivesCounterView::HideTooltip() {
    if (m_isTooltipHiding || !m_isTooltipVisible) return;
    m_tooltipWork.End();
    m_tooltipWork = HideTooltipAsync();
}

Task<> HoodLivesCounterView::HideTooltipAsync() {
    m_tooltip->Play("LifesBubbleRoot_hide");
    m_isTooltipHiding = true;
    co_await World().Frame().Seconds(tooltipHideAnimationTimeInSeconds);
    m_isTooltipVisible = m_isTooltipHiding = false;
    m_tooltip->Owner().SetActive(false);
}

void LimitedLivesDisplayStrategy::Activate(HoodLivesCounterView& view) {
    m_view = view;
    m_rendered.reset();
    view.ShowCurrentLivesAmountText();
}

void LimitedLivesDisplayStrategy::Render() {
    if (!m_view) return;
    const int32_t count = m_lives.CurrentLives();
    if (m_rendered && *m_rendered != count) {
        m_view->SetLivesCountAnimated(count);
    } else if (!m_rendered) {
        m_view->SetLivesCount(count);
    }
    m_rendered = count;
    const bool areFull = m_lives.AreLivesFull();
    m_view->SetPlusObjectActiveState(!areFull);
    m_view->SetTimerObjectActiveState(!areFull);
    m_view->SetFullTextObjectActiveState(areFull);
    if (!areFull) m_view->SetTimerValue(Get<ILimitLifeTimeLeftProvider>().SecondsUntilRestoreNextLife());
}

void LimitedLivesDisplayStrategy::OnCounterPressed() {
    if (!m_lives.AreLivesFull()) {
        Get<Velmora::Windows::StateWindows>().ShowInBackground(
            Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::NeedMoreLivesPopup),
            NeedMoreLivesPopupPayload{.allowMultiplePurchase = true});
    } else if (m_view->IsTooltipVisible()) {
        m_view->HideTooltip();
    } else {
        m_view->ShowTooltipForFullLives();
    }
}

void LimitedLivesDisplayStrategy::Deactivate() {
    if (m_view) {
        m_view->SetPlusObjectActiveState(false);
        m_view->SetFullTextObjectActiveState(false);
        m_view->HideCurrentLivesAmountText();
        m_view->HideTooltip();
    }
    m_view = {};
}

void InfiniteLivesDisplayStrategy::Render() {
    if (!m_view) return;
    m_view->SetInfinityObjectActiveState(true);
    m_view->SetPlusObjectActiveState(false);
    m_view->SetTimerObjectActiveState(true);
    m_view->SetTimerValue(Get<IInfiniteLivesTimeLeftProvider>().SecondsUntilEnd());
}

void InfiniteLivesDisplayStrategy::OnCounterPressed() {
    if (m_view->IsTooltipVisible()) {
        m_view->HideTooltip();
    } else {
        m_view->ShowTooltipForInfiniteLives();
    }
}

void InfiniteLivesDisplayStrategy::Deactivate() {
    if (m_view) {
        m_view->HideTooltip();
        m_view->SetInfinityObjectActiveState(false);
    }
    m_view = {};
}

void LivesCounterUpdateGate::Submit(std::function<void()> render) {
    if (m_isHeld) {
        m_pending = std::move(render);
    } else {
        render();
    }
}

void LivesCounterUpdateGate::Release() {
    m_isHeld = false;
    if (const auto render = std::exchange(m_pending, nullptr)) render();
}

void HoodLivesCounterPresenter::Initialize() {
    View().Setup(Get<Services::Localization::ITimerFormatter>());
    View().SetInfinityObjectActiveState(false);
    View().SetFullTextObjectActiveState(false);
    View().UnblockButton();
    On(View().ButtonPressed, [this] { OnCounterPressed(); });
    for (auto* change :
         {&m_lives.OnLifeRestored, &m_lives.OnLifeSpent, &m_lives.OnInfiniteLivesApplied, &m_lives.OnInfiniteLivesFinished,
          &Get<ILimitLifeTimeLeftProvider>().OnTimerChanged, &Get<IInfiniteLivesTimeLeftProvider>().OnTimerChanged}) {
        On(*change, [this] { RequestRender(); });
    }
    Keep(Get<Velmora::Layers::LayerCommunicatorService>()
             .Subscribe<Services::LayerCommunication::LivesCounterRewardFlightEvent>(
                 [this](const auto& flight) { flight.isInFlight ? m_gate.Hold() : m_gate.Release(); }));
    Render();
}

void HoodLivesCounterPresenter::Release() {
    if (auto* active = std::exchange(m_active, nullptr)) active->Deactivate();
    HoodCounterPresenter::Release();
}

void HoodLivesCounterPresenter::RequestRender() {
    m_gate.Submit([this] { Render(); });
}

void HoodLivesCounterPresenter::Render() {
    ILivesCounterDisplayStrategy* wanted = &m_limited;
    if (m_lives.HasInfinityLives()) wanted = &m_infinite;
    if (m_active != wanted) {
        if (m_active) m_active->Deactivate();
        m_active = wanted;
        m_active->Activate(View());
    }
    m_active->Render();
}

void HoodLivesCounterPresenter::OnCounterPressed() {
    if (auto* analytics = Services().Try<Services::Analytics::GameplayScreenAnalytics>()) {
        const LivesCounterAnalyticsContext context{m_lives.CurrentLives(), m_lives.AreLivesFull(),
                                                   m_lives.HasInfinityLives()};
        analytics->SendScreenActionEvent("main", "main", Services::Analytics::ScreenAnalyticsKeys::LivesClick,
                                         Engine::ToJson(context));
    }
    m_active->OnCounterPressed();
}

}
