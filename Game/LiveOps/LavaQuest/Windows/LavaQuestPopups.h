#pragma once

#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/LiveOps/Offers/OfferPopup.h"

namespace Game::LiveOps::LavaQuest {

struct ILavaQuestStartPopupView : IOfferPopupView {
    Signal<> StartPressed;
    virtual void SetCloseButtonVisible(bool isVisible) = 0;
    // `prize` may contain markup, such as `<sprite=coins>`. If it is empty, its box is hidden.
    virtual void SetDescription(int32_t steps, const std::string& prize) = 0;
};

class LavaQuestStartPopupView : public OfferPopupView<ILavaQuestStartPopupView> {
    void SetCloseButtonVisible(bool isVisible) override { m_close->SetActive(isVisible); }
    void SetDescription(int32_t steps, const std::string& prize) override;

    Control<Object> m_close{this, "Close"};
    Control<Button> m_start{this, "Join", StartPressed, Blocked::DuringShow};
    Control<Label> m_description{this, "Description"};
    Control<Object> m_box{this, "Box"};
    Control<Label> m_prize{this, "Prize"};
};

// Invites the player to join the quest.
class LavaQuestStartPopupPresenter : public Presenter<ILavaQuestStartPopupView, LavaQuestStartPopupPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    Task<> LeaveAsync();

    LavaQuestService& m_quest = Get();
};

struct ILavaQuestCooldownPopupView : IOfferPopupView {
    Signal<> OkPressed;
};

class LavaQuestCooldownPopupView : public OfferPopupView<ILavaQuestCooldownPopupView> {
    Control<Button> m_ok{this, "Ok", OkPressed, Blocked::DuringShow};
};

class LavaQuestCooldownPopupPresenter : public Presenter<ILavaQuestCooldownPopupView> {
public:
    using Presenter::Presenter;
    void Initialize() override;

private:
    Task<> LeaveAsync();

    LavaQuestService& m_quest = Get();
};

struct ILavaQuestTutorialPopupView : IContract {
    Signal<> ScreenTapped;
    virtual void SetTutorialTexts(int32_t participants, int32_t steps) = 0;
};

class LavaQuestTutorialPopupView : public AnimatedWindowView, public ILavaQuestTutorialPopupView {
    void SetTutorialTexts(int32_t participants, int32_t steps) override;

    Control<Button> m_screen{this, "Screen", ScreenTapped, Blocked::DuringShow};
    Control<Label> m_first{this, "Step1/Text"};
    Control<Label> m_second{this, "Step2/Text"};
};

class LavaQuestTutorialPopupPresenter : public Presenter<ILavaQuestTutorialPopupView> {
public:
    using Presenter::Presenter;
    void Initialize() override;
};

}
