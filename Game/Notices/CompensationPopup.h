#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Notices {

struct ICompensationPopupView : IContract {
    Signal<> ClaimPressed;
    virtual void SetCoinsAmount(int32_t value) = 0;
    virtual Object& Coins() = 0;
};

class CompensationPopupView : public GameAnimatedWindowView, public ICompensationPopupView {
    void SetCoinsAmount(int32_t value) override { m_amount->SetText("+" + std::to_string(value)); }
    Object& Coins() override { return *m_coins; }

    Control<Button> m_claim{this, "Claim", ClaimPressed, Blocked::DuringShow};
    Control<Label> m_amount{this, "Amount"};
    Control<Object> m_coins{this, "Coin"};
};

// Offers coins that the game owes the player. When the coins have flown to their counter, the caller closes the popup
// and adds them to the balance.
class CompensationPopupPresenter : public Presenter<ICompensationPopupView, CompensationPopupPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        KeepWhileOpen(Get<Services::TopBar::CoinsButtonStateService>().PushSuppression());
        KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::CompensationPopup));
        On(View().ClaimPressed, [this] { return ClaimAsync(); });
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
        m_analytics.SendPopupShowEvent({.placement = "main", .screenName = "reset_gift"});
        View().SetCoinsAmount(Payload().coinsAmount);
    }

    Task<> ClaimAsync() {
        View().ClaimPressed.Block();
        // Lets the caller continue, even if the coins cannot fly.
        const Engine::DisposableAction claimed([answer = Payload().completionSource]() mutable { answer.SetValue(true); });
        m_analytics.SendPopupActionEvent({.placement = "main", .screenName = "reset_gift", .action = "claim"});
        Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::CoinsWinScreenClip);
        co_await FlyCoins();
    }

    Task<> FlyCoins() {
        using namespace Services;
        const auto* counter = Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins);
        if (!counter) co_return;
        Object& from = View().Coins();
        Ui::ScatterTokenPool coins(Get<Engine::Templates>(), "MainScreen/Rewards/coin", *from.Parent(), Count);
        Ui::ScatterFlyBatch flight(Get<Engine::Tweens>(), Get<Engine::Frame>());
        co_await flight.RunAsync({.count = Count,
                                  .startWorldPosition = from.WorldPosition(),
                                  .targetWorldPosition = counter->IncrementAnimationTarget().WorldPosition(),
                                  .scatterRadius = 220 * from.WorldMatrix().MeanScale(),
                                  .motion = {.timing = {.scatterDuration = 0.35f, .flyDelay = 0.1f, .flyDuration = 0.55f}},
                                  .spawnDelay = 0.03f,
                                  .acquire = [&](int32_t) { return coins.Acquire(); }});
    }

    static constexpr int32_t Count = 12;
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

}
