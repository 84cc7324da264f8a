#pragma once

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/TopBar/HoodCounterPresenter.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"
#include "Game/Services/Player/Lives/ILivesService.h"

namespace Game::TopBar {

// Component of the animated heart. Fires HeartPulsed during each pulse. The number on the heart changes at that moment.
class LivesIconAnimationTriggerHandler : public Engine::Component {
public:
    Engine::Signal<> HeartPulsed;
    void OnHeartPulsed() { HeartPulsed.Fire(); }
    RECORD(LivesIconAnimationTriggerHandler);

protected:
    void OnAwake() override;

private:
    Engine::Subscription m_clipEvents;
};

class HoodLivesCounterView : public Services::TopBar::HoodCounterView {
public:
    float tooltipShowAnimationTimeInSeconds = 3;  // until the tooltip begins to disappear
    float tooltipHideAnimationTimeInSeconds = 0.2f;

    void Setup(const Services::Localization::ITimerFormatter& timerFormatter);
    void Release() override;

    void SetLivesCount(int32_t count) { SetIconValue(count); }
    void SetLivesCountAnimated(int32_t count);
    void ShowCurrentLivesAmountText() { SetIconValueObjectActive(true); }
    void HideCurrentLivesAmountText() { SetIconValueObjectActive(false); }

    void SetPlusObjectActiveState(bool isActive) { SetAddIconObjectActive(isActive); }
    void SetInfinityObjectActiveState(bool isActive) { m_infinity->SetActive(isActive); }
    void SetFullTextObjectActiveState(bool isActive) { m_full->SetActive(isActive); }
    void SetTimerObjectActiveState(bool isActive) { SetValueObjectActive(isActive); }
    void SetTimerValue(float seconds);

    bool IsTooltipVisible() const { return m_isTooltipVisible; }
    void ShowTooltipForFullLives() { ShowTooltip(*m_fullTooltip, *m_infiniteTooltip); }
    void ShowTooltipForInfiniteLives() { ShowTooltip(*m_infiniteTooltip, *m_fullTooltip); }
    void HideTooltip();

protected:
    void OnDestroy() override { m_tooltipWork.End(); }

private:
    void ShowTooltip(Engine::Object& shown, Engine::Object& other);
    Engine::Task<> ShowAndHideTooltip();
    Engine::Task<> HideTooltipAsync();

    Velmora::Windows::Control<Engine::Animator> m_heart{this, "Icon"};
    Velmora::Windows::Control<LivesIconAnimationTriggerHandler> m_pulse{this, "Icon"};
    Velmora::Windows::Control<Engine::Object> m_full{this, "Full"};
    Velmora::Windows::Control<Engine::Object> m_infinity{this, "Infinity"};
    Velmora::Windows::Control<Engine::Animator> m_tooltip{this, "Tooltip"};
    Velmora::Windows::Control<Engine::Object> m_fullTooltip{this, "FullLives"};
    Velmora::Windows::Control<Engine::Object> m_infiniteTooltip{this, "InfiniteLives"};

    const Services::Localization::ITimerFormatter* m_timerFormatter = nullptr;
    Engine::Subscription m_pulses;
    std::optional<int32_t> m_countAfterPulse;
    bool m_isTooltipVisible = false;
    bool m_isTooltipHiding = false;
    Engine::Task<> m_tooltipWork;
};

class ILivesCounterDisplayStrategy {
public:
    virtual ~ILivesCounterDisplayStrategy() = default;
    virtual void Activate(HoodLivesCounterView& view) = 0;
    virtual void Deactivate() = 0;
    virtual void Render() = 0;
    virtual void OnCounterPressed() = 0;
};

class LimitedLivesDisplayStrategy : public ILivesCounterDisplayStrategy, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Activate(HoodLivesCounterView& view) override;
    void Deactivate() override;
    void Render() override;
    void OnCounterPressed() override;

private:
    const Services::Lives::ILivesService& m_lives = Get();
    Engine::Handle<HoodLivesCounterView> m_view;
    std::optional<int32_t> m_rendered;
};

class InfiniteLivesDisplayStrategy : public ILivesCounterDisplayStrategy, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Activate(HoodLivesCounterView& view) override { m_view = view; }
    void Deactivate() override;
    void Render() override;
    void OnCounterPressed() override;

private:
    Engine::Handle<HoodLivesCounterView> m_view;
};

// Delays updates of the counter while lives fly to it.
class LivesCounterUpdateGate {
public:
    void Submit(std::function<void()> render);
    void Hold() { m_isHeld = true; }
    void Release();

private:
    bool m_isHeld = false;
    std::function<void()> m_pending;
};

class HoodLivesCounterPresenter : public Services::TopBar::HoodCounterPresenter<HoodLivesCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override;
    void Release() override;

private:
    void RequestRender();
    void Render();
    void OnCounterPressed();

    Services::Lives::ILivesService& m_lives = Get();
    LivesCounterUpdateGate m_gate;
    LimitedLivesDisplayStrategy m_limited{Services()};
    InfiniteLivesDisplayStrategy m_infinite{Services()};
    ILivesCounterDisplayStrategy* m_active = nullptr;
};

}
