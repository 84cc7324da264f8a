#pragma once

#include "Game/Services/TopBar/HoodCounterPresenter.h"

// The counters of the top bar.
namespace Game::TopBar {

using Services::TopBar::HoodCounterPresenter;
using Services::TopBar::HoodCounterView;

// Counts up to a new number.
class HoodCoinsCounterView : public HoodCounterView {
public:
    void Initialize() override;
    void SetValue(int32_t value) override { SetValue(value, true); }
    void SetValue(int32_t value, bool needToAnimate);

protected:
    void OnDestroy() override { m_counting.End(); }

private:
    Engine::Task<> CountTo(int32_t value);

    int32_t m_shown = 0;
    Engine::Task<> m_counting;
};

class HoodCoinsCounterPresenter : public HoodCounterPresenter<HoodCoinsCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override;
};

class HoodLivesCounterView : public HoodCounterView {
public:
    // The number is on the heart; beside it stands whether these are all.
    void SetLives(int32_t count, bool areFull);

private:
    Velmora::Windows::Control<Engine::Label> m_text{this, "Value"};
};

class HoodLivesCounterPresenter : public HoodCounterPresenter<HoodLivesCounterView> {
public:
    using HoodCounterPresenter::HoodCounterPresenter;
    void Initialize() override;
};

}
