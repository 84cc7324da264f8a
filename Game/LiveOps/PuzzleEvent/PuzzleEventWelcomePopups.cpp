#include "Game/LiveOps/PuzzleEvent/PuzzleEventWelcomePopups.h"

#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::LiveOps::PuzzleEvent {

void PuzzleEventWelcomePopupView::SetData(int32_t minLevel, int32_t gift, int32_t tokens) {
    m_amount->SetTextByKey("PuzzleEvent/Pieces", {std::to_string(gift)});
    m_condition->SetTextByKey("PuzzleEvent/Description2", {std::to_string(minLevel)});
    m_tokens->SetText(std::to_string(tokens));
}

Task<> PuzzleEventWelcomePopupView::TakeGiftAsync(int32_t tokens) {
    co_await m_gift->PlayToEnd("take");
    m_tokens->SetText(std::to_string(tokens));
}

void PuzzleEventWelcomePopupPresenter::Initialize() {
    On(View().ConfirmPressed, [this] { return ConfirmAsync(); });
    On(View().ClosePressed, [this] { return LeaveAsync(); });
    View().SetData(m_puzzle.MinLevel(), m_puzzle.WelcomeGiftCurrencyAmount(), m_puzzle.TokensAmount());
    RunWhileOpen([this] {
        return CountDownAsync(Services(), m_puzzle, "Widget/Timer/Finished",
                              [this](const std::string& text) { View().UpdateTimer(text); });
    });
}

Task<> PuzzleEventWelcomePopupPresenter::LeaveAsync() {
    co_await CloseAsync();
    Payload().showCompletionSource.SetValue();
}

Task<> PuzzleEventWelcomePopupGiftPresenter::ConfirmAsync() {
    constexpr double DelayBeforeClose = 0.5;
    View().ConfirmPressed.Block();
    m_puzzle.ClaimWelcomeGift();
    auto flight = View().TakeGiftAsync(m_puzzle.TokensAmount());
    co_await flight.Settled();
    co_await Get<Engine::Frame>().Seconds(DelayBeforeClose);
    co_await LeaveAsync();
}

void PuzzleEventTutorialPopupPresenter::Initialize() {
    On(View().ClosePressed, [this]() -> Task<> {
        co_await CloseAsync();
        Payload().showCompletionSource.SetValue();
    });
}

void PuzzleEventBackgroundPresenter::Initialize() {
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::PuzzleEventBackground));
}

}
