#include "Game/LiveOps/WinStreak/WinStreakWinPopup.h"

namespace Game::LiveOps::WinStreak {

using namespace Services::Levels;

void WinStreakWinPopupView::PreInitialize() {
    ShopWinScreenOf::PreInitialize();
    m_keys = Tile("Keys");
    m_bubble = &Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble");
}

void WinStreakWinPopupView::Setup(const StageProgressInfo& stage, int32_t keys) {
    const auto [held, needed] = stage.resourceInfo;
    m_picture->SetSprite(Services::LiveOps::ChestPicture(stage.chestID));
    m_needed = static_cast<float>(std::max(needed, 1));
    m_keysPerWin = static_cast<float>(std::max(keys, 1));
    ShowProgress(static_cast<float>(held));
    ShowHint();
    keys > 0 ? Show(m_keys, keys) : Hide(m_keys);
}

void WinStreakWinPopupView::SetOver() {
    m_isOver = true;
    ShowHint();
}

void WinStreakWinPopupView::ShowHint() {
    const auto wins = std::lround(std::ceil((m_needed - m_shown) / m_keysPerWin));
    if (wins < 1) return m_hint->SetTextByKey("WinStreak/Full");
    if (m_isOver) return m_hint->SetTextByKey("WinStreak/Over");
    m_hint->SetTextByKey(wins == 1 ? "WinStreak/OneWin" : "WinStreak/Wins", {std::to_string(wins)});
}

void WinStreakWinPopupView::ShowProgress(float value) {
    m_shown = value;
    m_filled->anchor.max.x = std::clamp(value / m_needed, 0.0f, 1.0f);
    m_progress->SetText(std::to_string(std::lround(value)) + " / " + std::to_string(std::lround(m_needed)));
}

Task<> WinStreakWinPopupView::AnimateProgressBarToANewValue(int32_t newValue, int32_t keys) {
    constexpr int32_t MostKeys = 5;
    constexpr double FillSeconds = 0.4;
    m_keyFlight->minCoinRandomRange = std::clamp(keys, 1, MostKeys);
    m_keyFlight->maxCoinRandomRange = m_keyFlight->minCoinRandomRange + 1;
    const auto onKeyMoved = [this] { KeyMoved.Fire(); };
    co_await m_keyFlight->FlyAsync(m_progress->Owner().WorldPosition(), onKeyMoved, onKeyMoved);
    const float from = m_shown;
    const auto to = static_cast<float>(newValue);
    for (double elapsed = 0; elapsed < FillSeconds; elapsed += World().Frame().Delta()) {
        ShowProgress(std::lerp(from, to, static_cast<float>(elapsed / FillSeconds)));
        co_await Seconds(0);
    }
    ShowProgress(to);
    ShowHint();
}

void WinStreakWinPopupView::ShowInfoBubble(const StageProgressInfo& stage,
                                           const Shop::SpecialPackViewContentBuilder& rewards) {
    m_bubble->Show(m_chest->Owner().Get<Engine::Area>()->offset.x, stage.rewards, rewards);
}

void WinStreakWinPopupPresenter::Prepare(const Session::WinCoinsContext& coins) {
    On(View().InfoPressed, [this] {
        m_streak.SetRequestWinStreakForceShow(true);
        return GoToWinStreakMainScreenAsync();
    });
    On(View().ChestClicked, [this] {
        Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact);
        View().ShowInfoBubble(m_streak.FirstUnclaimedStageProgressInfo(), Get<Shop::SpecialPackViewContentBuilder>());
    });
    On(View().KeyMoved,
       [this] { Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact); });
    View().Setup(m_streak.FirstUnclaimedStageProgressInfo(), m_keys);
    RunWhileOpen([this]() -> Task<> {
        co_await CountDownAsync(Services(), m_streak, "WinStreak/Timer/Finished",
                                [this](const std::string& text) { View().SetTime(text); });
        View().SetOver();
    });
    ShowPiggyBankReward(coins);
    m_flow.Initialize(View(), coins,
                      {.continueToNextLevelLegacy = Safe([this] { ContinueToNextLevel(); }),
                       .goToWinStreakMainScreen = Safe([this] { Run(GoToWinStreakMainScreenAsync()); }),
                       .leaveWinStreakEvent = [&streak = m_streak] { streak.UpdateRun(); },
                       .tryShowInterstitial = Safe([this] { Run(TryShowInterstitial()); }),
                       .canPlayWithoutInternet = [this] { return CanPlayWithoutInternet(); },
                       .showNoInternetPopup = [this] { ShowNoInternet(); }});
}

void WinStreakWinPopupPresenter::ContinueToNextLevel() {
    View().NextLevelPressed.Block();
    if (!TryShowStarterBoosterSelectionPopup()) ContinueAfterWinScreen();
}

// Returns to the main screen, which also closes this window. The main screen opens WinStreakMainScreen if a chest is
// full, or if SetRequestWinStreakForceShow(true) was called.
Task<> WinStreakWinPopupPresenter::GoToWinStreakMainScreenAsync() {
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    m_layers.Send(Services::LayerCommunication::LevelWinContinued{});
    m_layers.Send(GameplayUIStateEvent{GameplayState::Home, TriggerSource::WinStreak});
    co_await Get<Engine::Frame>().Frames(1);
    if (auto* widgets = Services().Try<Services::Widgets::MainWidgetsOrchestrator>()) widgets->RefreshAll();
}

}
