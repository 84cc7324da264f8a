#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/Packs/PackViews.h"
#include "Game/Shop/PriceButton.h"
#include "Game/Shop/RewardTileView.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::inline Offers {

using Services::Localization::ITimerFormatter;
using Services::Offers::GameplayOfferNotifier;
using Shop::PriceButton;

struct IOfferPopupView : IContract {
    Signal<> ClosePressed;
    virtual void SetTimerFormatter(const ITimerFormatter& formatter) = 0;
    virtual void SetTime(Engine::Ticks timeLeft) = 0;
    virtual Task<> PlayCloseAnimation() = 0;
};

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
    // Closes the popup without an animation. If the player closes it, PlayCloseAnimation has already played one.
    Task<> CloseAsync() override { return WindowView::CloseAsync(); }

protected:
    // If the feature `featureId` has its own reward icons, the tiles show them.
    template <class TTile = Shop::PackContentItemView>
    void AddRewards(Object& row, const Shop::SpecialPackViewContentBuilder& builder,
                    std::span<const Shop::GameRewardEntry> rewards, Shop::RewardType excluded = {},
                    std::string_view featureId = {}, std::string_view tile = "LiveOps/OfferReward") {
        const auto next = [&]() -> Shop::IShopItemView& { return this->template Add<TTile>(row, tile); };
        builder.BuildExcluding(rewards, next, excluded, featureId);
    }

    Control<Label> m_time{this, "Time"};
    const ITimerFormatter* m_formatter = nullptr;

private:
    Control<Button> m_close{this, "Close", this->ClosePressed, Blocked::DuringShow};
};

// The payload must contain a `placement` and an `awaiter`. When the awaiter is completed, FeaturePopupController closes
// the window.
template <class TContract, class TPayload>
class OfferPopupPresenter : public Presenter<TContract, TPayload> {
public:
    using Presenter<TContract, TPayload>::Presenter;

protected:
    // Call this in `Initialize`. `screenName` is the popup's name in analytics.
    void Start(GameplayOfferNotifier& notifier, std::string screenName) {
        m_screenName = std::move(screenName);
        this->View().SetTimerFormatter(this->template Get<ITimerFormatter>());
        this->On(notifier.TimerTick, [this](Engine::Ticks timeLeft) { this->View().SetTime(timeLeft); });
        this->On(notifier.TimerStart, [this](Engine::Ticks timeLeft) {
            this->View().SetTime(timeLeft);
            TrackShown();
        });
        this->On(this->View().ClosePressed, [this] { return OnClosePressed(); });
        Vibrate(Velmora::Input::VibrationType::Success);
    }

    // Sends the analytics event of the opened popup. Called when the countdown starts, just after the popup has opened.
    virtual void TrackShown() {
        m_analytics.SendPopupShowEvent({.placement = this->Payload().placement, .screenName = m_screenName});
    }
    virtual void TrackAction(const std::string& action, const std::string& paymentProcessor = {}) {
        m_analytics.SendPopupActionEvent({.placement = this->Payload().placement,
                                          .screenName = m_screenName,
                                          .action = action,
                                          .paymentProcessor = paymentProcessor});
    }

    virtual Task<> OnClosePressed() {
        Vibrate(Velmora::Input::VibrationType::RigidImpact);
        TrackAction("close");
        co_await CloseWithResult();
    }
    Task<> CloseWithResult() {
        co_await this->View().PlayCloseAnimation();
        if (!this->Payload().awaiter) co_return co_await this->CloseAsync();  // opened without a controller
        this->Payload().awaiter.SetValue();
    }

    void Vibrate(Velmora::Input::VibrationType type) { this->template Get<Velmora::Input::IVibrationService>().Play(type); }

    std::string m_screenName;

private:
    Services::Analytics::GameplayScreenAnalytics& m_analytics = this->Get();
};

}
