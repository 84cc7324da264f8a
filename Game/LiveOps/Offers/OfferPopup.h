#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/PriceButton.h"
#include "Game/Shop/RewardTileView.h"
#include "Modules/Input/VibrationService.h"

// What the popups of offers share: the time that is left, rewards in tiles, and the way out. Prices stand on a Shop::PriceButton.
namespace Game::LiveOps::inline Offers {

using Services::Localization::ITimerFormatter;
using Services::Offers::GameplayOfferNotifier;
using Shop::PriceButton;

struct IOfferPopupView : IContract {
    Signal<> ClosePressed;
    virtual void SetTimerFormatter(const ITimerFormatter& formatter) = 0;
    virtual void SetTime(Engine::Ticks timeLeft) = 0;
    // Nothing of it can be pressed any more. It has gone when this ends.
    virtual Task<> PlayCloseAnimation() = 0;
};

// Its template has a label "Time" and a button "Close".
template <class TContract = IOfferPopupView>
class OfferPopupView : public GameAnimatedWindowView, public TContract {
public:
    void PreInitialize() override { m_time->SetText(""); }
    void SetTimerFormatter(const ITimerFormatter& formatter) override { m_formatter = &formatter; }
    void SetTime(Engine::Ticks timeLeft) override {
        if (m_formatter) m_time->SetText(m_formatter->FormatTime(timeLeft));
    }
    Task<> PlayCloseAnimation() override {
        ChangeInteractable(false);
        return GameAnimatedWindowView::CloseAsync();
    }
    // An offer that has ended goes without a farewell.
    Task<> CloseAsync() override { return WindowView::CloseAsync(); }

protected:
    // A tile in `row` for each of them but those of the type `excluded`, with the pictures that `featureId` has for them.
    void AddRewards(Object& row, const Shop::SpecialPackViewContentBuilder& builder,
                    std::span<const Shop::GameRewardEntry> rewards, Shop::RewardType excluded = {},
                    std::string_view featureId = {}, std::string_view tile = "LiveOps/OfferReward") {
        const auto next = [&]() -> Shop::IShopItemView& { return Add<Shop::RewardTileView>(row, tile); };
        builder.BuildExcluding(rewards, next, excluded, featureId);
    }

    Control<Label> m_time{this, "Time"};
    const ITimerFormatter* m_formatter = nullptr;

private:
    Control<Button> m_close{this, "Close", this->ClosePressed, Blocked::DuringShow};
};

// Shows the time that is left and leads out. The payload has a `placement` and an `awaiter`, with which the popup controller
// closes the window.
template <class TContract, class TPayload>
class OfferPopupPresenter : public Presenter<TContract, TPayload> {
public:
    using Presenter<TContract, TPayload>::Presenter;

protected:
    // To be called in `Initialize`. `screenName` is by which analytics knows the popup.
    void Start(GameplayOfferNotifier& notifier, std::string screenName) {
        m_screenName = std::move(screenName);
        this->View().SetTimerFormatter(this->template Get<ITimerFormatter>());
        this->On(notifier.TimerTick, [this](Engine::Ticks timeLeft) { this->View().SetTime(timeLeft); });
        this->On(notifier.TimerStart, [this](Engine::Ticks timeLeft) {
            this->View().SetTime(timeLeft);
            TellShown();
        });
        this->On(this->View().ClosePressed, [this] { return OnClosePressed(); });
        Vibrate(Velmora::Input::VibrationType::Success);
    }

    // The countdown begins when the popup has arrived.
    virtual void TellShown() {
        m_analytics.SendPopupShowEvent({.placement = this->Payload().placement, .screenName = m_screenName});
    }
    virtual void TellAction(const std::string& action, const std::string& paymentProcessor = {}) {
        m_analytics.SendPopupActionEvent({.placement = this->Payload().placement,
                                          .screenName = m_screenName,
                                          .action = action,
                                          .paymentProcessor = paymentProcessor});
    }

    virtual Task<> OnClosePressed() {
        Vibrate(Velmora::Input::VibrationType::RigidImpact);
        TellAction("close");
        co_await CloseWithResult();
    }
    // Has the popup leave, and then whoever opened it go on.
    Task<> CloseWithResult() {
        co_await this->View().PlayCloseAnimation();
        if (!this->Payload().awaiter) co_return co_await this->CloseAsync();  // nobody else does
        this->Payload().awaiter.SetValue();
    }

    void Vibrate(Velmora::Input::VibrationType type) { this->template Get<Velmora::Input::IVibrationService>().Play(type); }

    std::string m_screenName;

private:
    Services::Analytics::GameplayScreenAnalytics& m_analytics = this->Get();
};

}
