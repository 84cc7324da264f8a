#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Settings {

struct IGameplayDeleteMyDataPopupView : IDeleteMyDataPopupView {
    Signal<> CancelPressed;
    virtual void SetViewState(DeleteState state) = 0;
    virtual void UpdateCountdown(int32_t secondsLeft) = 0;
};

class GameplayDeleteMyDataPopup : public GameAnimatedWindowView, public IGameplayDeleteMyDataPopupView {
    void SetViewState(DeleteState state) override {
        m_content->Play(state == DeleteState::Deleted ? "deleted" : "ask");
        if (state == DeleteState::Deleted) return;  // the buttons fade with the question
        const bool isIdle = state == DeleteState::Idle;
        m_delete->Owner().SetActive(isIdle);
        m_close->Owner().SetActive(isIdle);
        m_cancel->Owner().SetActive(state == DeleteState::GracePeriod);
        m_counter->SetActive(state == DeleteState::GracePeriod);
    }
    void UpdateCountdown(int32_t secondsLeft) override { m_countdown->SetText(std::to_string(secondsLeft)); }

    Control<Button> m_delete{this, "Delete", DeletePressed};
    Control<Button> m_no{this, "No", NoPressed};
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_cancel{this, "Cancel", CancelPressed};
    Control<Animator> m_content{this, "Panel"};
    Control<Object> m_counter{this, "Counter"};
    Control<Label> m_countdown{this, "Countdown"};
};

class DeleteMyDataPresenter : public Presenter<IGameplayDeleteMyDataPopupView> {
    using Presenter::Presenter;

    void Initialize() override;
    void Release() override { m_grace.End(); }
    Task<> GraceCountdownAsync();
    Task<> DeleteAsync();
    Task<> DeleteEverythingAsync();
    void Track(const char* action);

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Task<> m_grace;
};

}
