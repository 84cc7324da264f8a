#pragma once

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/DiggingWinScreenRewardProvider.h"
#include "Game/Services/Interface/LiveOps/IPuzzleEventFeatureService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/RateUs/IRateUsAvailabilityProvider.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Session/MainFlowVariantProvider.h"
#include "Game/Session/WinCoins.h"
#include "Game/Winning/WinScreenContracts.h"
#include "Game/Winning/WinScreenPolicies.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Winning {

using Session::MainFlowVariantProvider;
using Velmora::Windows::WindowId;

template <class TContract>
class WinScreenPresenterBase : public Presenter<TContract> {
public:
    using Presenter<TContract>::Presenter;

    void Initialize() override {
        using namespace Services::LayerCommunication;
        this->template Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(true);
        m_layers.Send(UpdateShopPlacementEvent{"win"});
        this->KeepWhileOpen(m_layers.Subscribe<StartGameFromBoosterSelectionPopupEvent>([this](const auto& event) {
            if (ShouldContinueAfterStarterBoosterSelection(event.source)) ContinueAfterWinScreen();
        }));

        auto counters = this->template Get<Services::TopBar::HoodAccessService>().AccessFrom(Id());
        if (Level() <= LevelAfterTutorial) counters.HideCounter(Services::TopBar::HoodCounterId::Coins, /*animated=*/false);
        this->KeepWhileOpen(std::move(counters));

        if (!this->template Get<Services::InternetReachability::IInternetReachabilityProvider>().IsReachable()) {
            ++m_userData.Data<Services::Saves::NoInternetData>().levelsWithoutInternet;
            m_userData.SavePlayerData();
        }
        this->View().SetData(Level());
        this->On(this->View().NextLevelPressed, [this] { OnNextLevelPressed(); });
        this->template Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
        ShowEventRewards();
        this->RunWhileOpen(FinishInitializeFlowAsync());
        InitializeRewardsGrid();

        this->template Get<Services::Analytics::LoadingScreenAnalytics>().SetLoadingScreenAnalyticsPlacement("win");
        this->KeepWhileOpen(
            Services::CloudSave::EnterOverlay(this->Get(), Services::CloudSave::CloudSaveAnalyticsPlacement::Win));
    }

protected:
    virtual const WindowId& Id() const = 0;
    virtual Services::Levels::TriggerSource ContinueTriggerSource() const {
        return Services::Levels::TriggerSource::WinPopup;
    }
    virtual bool ShouldContinueAfterStarterBoosterSelection(
        Services::LayerCommunication::StartGameFromBoosterSelectionPopupSource source) const {
        return source == Services::LayerCommunication::StartGameFromBoosterSelectionPopupSource::WinScreen;
    }

    // Shows the coins of the level. Called before ads and popups open.
    virtual Task<> SetupExtraData() {
        this->View().SetCoinsText(this->template Get<Session::WinCoinsContextProvider>().Get().coinsForLevelCollected);
        co_return;
    }
    // Called last, to play the animation of the coins. Afterwards the player can press "Next", even if the animation
    // has failed.
    virtual Task<> PlayCoinsAsync() {
        this->View().SetNextButtonActivityState(true);
        co_return;
    }
    virtual void OnNextLevelPressed() {
        this->View().NextLevelPressed.Block();
        if (!TryShowStarterBoosterSelectionPopup()) ContinueAfterWinScreen();
    }
    virtual void ContinueAfterWinScreen() {
        this->template Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
        m_layers.Send(Services::LayerCommunication::LevelWinContinued{});
        const bool isMainFlow = IsMainFlow();
        Policy<IWinScreenContinuePolicy>().Execute(ContinueTriggerSource());
        // The return to the main screen closes all windows, including this one.
        if (!isMainFlow) this->Run(this->CloseAsync());
        this->Run(TryShowInterstitial());
    }
    virtual int32_t RewardsCount() const {
        return 1 + (CascadeTokens().tokensCollected > 0) + HasPuzzleEventReward() + HasDiggingReward();
    }
    void InitializeRewardsGrid() { this->View().SetUpRewardsContainer(RewardsCount()); }

    bool TryShowStarterBoosterSelectionPopup() {
        if (!Policy<IWinScreenContinuePolicy>().ShouldOpenStarterBoosterSelectionPopup()) return false;
        if (!this->template Get<Services::Boosters::StarterBoosterService>().IsAnyBoosterAvailable(Level() + 1))
            return false;
        m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>() = {};
        m_userData.SavePlayerData();
        this->Run(ShowStarterBoosterSelectionPopup());
        return true;
    }

    Task<> TryShowInterstitial() {
        if (m_adsConfig.onWinScreenAds) {
            co_await this->template Get<Services::Ads::IAdsFlowService>().RequestInterstitialShowAsync("win");
        }
    }

    template <class T>
    T& Policy() const {
        return this->template Get<MainFlowVariantProvider<T>>().Get();
    }
    bool IsMainFlow() const { return this->template Get<Session::MainFlowAvailabilityService>().IsEnabled(); }
    // The number of the won level. `currentLevel` already counts this level.
    int32_t Level() const { return m_userData.Data<Services::Saves::UserProgressData>().currentLevel; }
    void LogError(const std::exception_ptr& error, std::string_view what) const {
        m_logger.Error(error, "{0} {1} failed", Id().id, what);
    }

private:
    static constexpr int32_t LevelAfterTutorial = 1;
    static constexpr double RateUsShowDelay = 0.75;
    static constexpr double ButtonShowDelay = 0.25;

    // If a step fails, its error is logged and the next step runs, so that the player can always continue.
    Task<> FinishInitializeFlowAsync() {
        this->View().SetNextButtonActivityState(false);
        co_await Try(SetupExtraData(), "SetupExtraData");
        InitializeRewardsGrid();
        co_await Try(ShowFollowUpWindowsAsync(), "FinishInitializeFlowAsync");
        co_await Try(PlayCoinsAsync(), "PlayAsync");
        this->View().SetNextButtonActivityState(true);
    }
    Task<> Try(Task<> step, std::string_view name) {
        co_await step.Settled();
        if (const auto error = step.Error()) LogError(error, name);
    }

    Task<> ShowFollowUpWindowsAsync() {
        co_await TryShowInterstitial();
        co_await TryShowRateUs();
        co_await Policy<IWinScreenStarterOfferPolicy>().ExecuteAsync("win");
        co_await Policy<IWinScreenPiggyBankPolicy>().ExecuteAsync("win");
    }

    Task<> TryShowRateUs() {
        auto* rateUs = this->Services().template Try<Services::RateUs::IRateUsAvailabilityProvider>();
        if (!rateUs || !rateUs->IsCustomPopupAvailable()) co_return;
        auto& frame = this->template Get<Engine::Frame>();
        co_await frame.Seconds(RateUsShowDelay);
        TaskSource<> closed;
        const auto& window = m_rateUsConfig.rateUsStars ? GameWindowsNames::RateUsStars : WindowsNames::RateUs;
        co_await this->template Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(
            this->Windows().ShowAsync(this->Resolve(window), RateUsPayload{closed}));
        co_await closed.Wait();
        co_await frame.Seconds(ButtonShowDelay);
    }

    // "Next" is enabled again as soon as the popup is open, because the player may close the popup without playing.
    Task<> ShowStarterBoosterSelectionPopup() {
        co_await this->Windows().ShowAsync(
            this->Resolve(GameWindowsNames::StarterBoosterSelectionPopup),
            StarterBoosterSelectionPopupPayload{
                .source = StarterBoosterSelectionPopupSource::WinScreen,
                .difficulty = this->template Get<Services::Levels::ILevelProvider>().GetLevelDifficulty(Level())});
        this->View().SetNextButtonActivityState(true);
        this->View().NextLevelPressed.Unblock();
    }

    void ShowEventRewards() {
        if (HasPuzzleEventReward()) {
            this->View().SetUpPuzzleEventReward(Puzzles()->RewardPerLevel());
        } else {
            this->View().DisablePuzzleEventReward();
        }
        if (const auto tokens = CascadeTokens(); tokens.tokensCollected > 0) {
            this->View().SetUpCascadeEventReward(tokens.tokensCollected, tokens.MultipliedTokens());
        } else {
            this->View().DisableCascadeEventReward();
        }
        if (HasDiggingReward()) {
            this->View().SetUpDiggingReward(Digging()->RewardAmount());
        } else {
            this->View().DisableDiggingReward();
        }
    }

    auto* Puzzles() const { return this->Services().template Try<Services::LiveOps::IPuzzleEventFeatureService>(); }
    auto* Digging() const { return this->Services().template Try<Services::LiveOps::DiggingWinScreenRewardProvider>(); }
    bool HasPuzzleEventReward() const {
        return Puzzles() && Puzzles()->IsRewardPerLevelAvailable() && Puzzles()->RewardPerLevel() > 0;
    }
    bool HasDiggingReward() const { return Digging() && Digging()->IsRewardAvailable(); }
    Board::CascadeEventFinalizedLevelProgressData CascadeTokens() const {
        const auto* event = this->Services().template Try<Board::ICascadeEventStatus>();
        return event && event->HasActiveEvent() ? event->FinalizedLevelProgress()
                                                : Board::CascadeEventFinalizedLevelProgressData();
    }

protected:
    Services::Saves::UserDataService& m_userData = this->Get();
    const Services::Configuration::AdsConfigs& m_adsConfig = this->Get();
    const Services::Configuration::RateUsConfig& m_rateUsConfig = this->Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = this->Get();
    Velmora::Logging::IGlobalLogger& m_logger = this->Get();
};

}
