#pragma once

#include "Game/Losing/InterstitialShowHelper.h"
#include "Game/Losing/ReviveFooterController.h"
#include "Game/Losing/ReviveRewardedStateSetup.h"
#include "Game/Losing/RewardedAdShowRunner.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Player/Revive/IReviveProgressLossBuilder.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Session/LevelFailedPopupService.h"
#include "Game/Session/LevelStartService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Losing {

using namespace Services::LayerCommunication;
using Services::Analytics::AnalyticsPlacements::Gameplay;
using Services::Analytics::ScreenAnalyticsKeys::TryAgain;
using Services::Boosters::BoosterSourceType;
using Services::Economy::CoinsPurchaseType;
using Services::Levels::GameplayState;
using Services::Levels::GameplayUIStateEvent;
using Services::Levels::Progress::LevelProgressData;

// More moves or a joker, with which the player can continue the level.
struct Rescue {
    CoinsPurchaseType purchase;
    PayerRvLimitPlacement payerPlacement;
    std::string action;     // analytics action for a press on the button
    std::string reason;     // reason of the payment, and placement of the ad
    std::string placement;  // placement of the payment and of the shop
    Services::Configuration::ContinueGameItemPriceConfig Services::Configuration::SoftCurrencyConfig::* price;
};

inline const Rescue MovesRescue{CoinsPurchaseType::Moves,
                                PayerRvLimitPlacement::OutOfMoves,
                                "add_moves",
                                "add_moves",
                                "out_of_moves",
                                &Services::Configuration::SoftCurrencyConfig::outOfMoves};
inline const Rescue JokerRescue{CoinsPurchaseType::Joker,
                                PayerRvLimitPlacement::NoMoves,
                                "use_joker",
                                "booster_joker",
                                "no_moves_left",
                                &Services::Configuration::SoftCurrencyConfig::noMovesLeft};

// The common part of the windows that open before a level is lost.
template <class TContract, class TPayload>
class PreLosePresenter : public Presenter<TContract, TPayload> {
    using Base = Presenter<TContract, TPayload>;

public:
    explicit PreLosePresenter(Engine::Container& services) : Base(services), m_footer(services), m_adShow(services) {}

protected:
    using Base::CloseAsync;
    using Base::KeepWhileOpen;
    using Base::On;
    using Base::Resolve;
    using Base::Run;
    using Base::View;
    using Base::Windows;

    // Settings that differ between these windows.
    struct Terms {
        Velmora::Windows::WindowId window{""};
        std::string screenName;
        // Null if the window sells nothing.
        const Rescue* rescue = nullptr;
        Services::Revive::ReviveBoxCallingSource callingSource = {};
        Services::Levels::TriggerSource source = Services::Levels::TriggerSource::LosePopup;
        int32_t cardsLeft = 0;
        int32_t reportedCardsLeft = -1;  // for analytics of the window itself; -1 is not sent
        // For analytics of the offers below the panel.
        std::string footerPlacement = screenName;
        std::string footerContext = screenName;
        const Rescue* missingAd = rescue;  // analytics gets its `reason` if no ad can be shown
        std::string missingAdScreen = missingAd ? missingAd->placement : "";  // for analytics of the same case
        bool showBannerOnRelease = false;
    };

    // Shows the rescue and its price. Called again whenever the configuration has changed.
    virtual void ShowOffer(bool isSoftCurrencyActive, int32_t cost) = 0;
    virtual Task<> OnTryAgainPressed() = 0;

    void Open(Terms terms) {
        m_terms = std::move(terms);
        m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
        Base::KeepUntilGone(Base::template Get<Services::TopBar::HoodAccessService>().AccessFrom(m_terms.window));
        On(View().Activated, [this] { m_footer.OnViewActivated(); });
        On(View().TryAgainPressed, [this] { return m_input.WithBlockUI(OnTryAgainPressed()); });
        On(View().BuyItemPressed, [this] { return OnBuyPressed(); });
        On(View().RewardedPressed, [this] { return OnRewardedPressed(); });
        KeepWhileOpen(m_layers.template Subscribe<GameplayUIStateEvent>([this](const GameplayUIStateEvent& event) {
            if (event.state == GameplayState::Pause) m_adShow.Cancel();
        }));
        using Segmentation = Velmora::Segmentation::RemoteSegmentationService;
        if (auto* configuration = Base::Services().template Try<Segmentation>()) {
            KeepWhileOpen(configuration->ConfigUpdated.Subscribe([this](auto result) {
                if (result == Velmora::Segmentation::ConfigUpdateResult::Success) SetupView();
            }));
        }
        m_analytics.SendPopupShowEvent({.placement = Gameplay,
                                        .screenName = m_terms.screenName,
                                        .rewardedAmount = RemainingAdsToday(),
                                        .cardsLeftAmount = m_terms.reportedCardsLeft});
        m_vibration.Play(Velmora::Input::VibrationType::Failure);
        m_audio.PlayClip(Services::Audio::AudioClipType::LoseScreenClip);
        SetupView();
    }

    // The offer below the panel can also sell moves, and handles the payment itself.
    void FollowMovesOffer() {
        auto& offer = Base::template Get<Services::Revive::IReviveMovesOfferService>();
        offer.ReInitializeOfferStatus();
        KeepWhileOpen(offer.ShopRequested.Subscribe([this] { OpenShop(); }));
        KeepWhileOpen(offer.ContinueGameRequested.Subscribe([this] {
            m_adShow.Cancel();
            ReturnToLevel();
        }));
    }

    void Release() override {
        m_footer.Release();
        m_adShow.Cancel();
    }

    virtual Task<> OnBuyPressed() {
        m_adShow.Cancel();
        if (OwnsRescue()) co_return co_await ContinueWithJoker();
        TrackBuyAction("coins");
        const Rescue& rescue = *m_terms.rescue;
        if (!m_rewards.TrySpend({Services::Rewards::RewardType::Coins, m_prices.GetItemCostByType(rescue.purchase)},
                                {.reason = rescue.reason, .placement = rescue.placement})) {
            OpenShop();
            co_return;
        }
        if (rescue.purchase == CoinsPurchaseType::Joker) {
            m_boosters.AddBooster(Services::Boosters::BoosterType::WildJoker, BoosterSourceType::Coins);
            co_await ContinueWithJoker();
        } else {
            m_counters.Count(&LevelProgressData::movesForCoinsUsed);
            ContinueWithMoves(m_boostersConfig.amountMovesRevive);
        }
    }

    Task<> GiveUpAsync(AreYouSureCallingSource callingSource) {
        m_adShow.Cancel();
        auto losses = Base::template Get<Services::Revive::IReviveProgressLossBuilder>().Build();
        if (losses.empty()) {
            co_return co_await RestartAsync(m_terms.screenName, m_terms.screenName,
                                            Services::Levels::TriggerSource::LosePopup);
        }
        TrackGivingUp();
        co_await CloseAsync();
        co_await m_input.BlockWhileAppearing(
            Windows().ShowAsync(Resolve(GameWindowsNames::AreYouSureGeneralPopup),
                                AreYouSureGeneralPayload{std::move(losses), callingSource, m_terms.cardsLeft}));
    }

    Task<> RestartAsync(std::string checkPlacement, std::string adPlacement, Services::Levels::TriggerSource source) {
        using Session::LevelStartResult;
        const LevelStartResult result = (co_await m_levelStart.CanStartLevelAsync(std::move(checkPlacement))).result;
        if (result != LevelStartResult::Success && result != LevelStartResult::FailNotEnoughLife) co_return;
        OnGivenUp(result == LevelStartResult::Success);
        co_await CloseAsync();
        if (result == LevelStartResult::FailNotEnoughLife) {
            co_await m_input.BlockWhileAppearing(Windows().ShowAsync(
                Resolve(GameWindowsNames::NeedMoreLivesPopup),
                NeedMoreLivesPopupPayload{.transferOnMainMenuAfterCloseClicked = true, .calledInGame = true}));
            co_return;
        }
        if (!m_failPopup.TryShowAsync(adPlacement)) {
            m_interstitials.Request(adPlacement);
            m_layers.Send(GameplayUIStateEvent{GameplayState::TryAgain, source});
        }
        m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
    }
    // Called when the player has given up the level. If `hasLife` is false, the window for lives opens instead of a
    // restart.
    virtual void OnGivenUp(bool hasLife) {
        if (hasLife) TrackGivingUp();
    }
    virtual void TrackGivingUp() {
        m_analytics.SendPopupActionEvent({.placement = Gameplay,
                                          .screenName = m_terms.screenName,
                                          .action = TryAgain,
                                          .cardsLeftAmount = m_terms.reportedCardsLeft});
    }

    const Terms& GetTerms() const { return m_terms; }
    void CancelAd() { m_adShow.Cancel(); }

    const Services::Configuration::BoosterConfig& m_boostersConfig = Base::Get();
    const Services::Configuration::SoftCurrencyConfig& m_softCurrencyConfig = Base::Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Base::Get();
    Services::LiveOps::IWinStreakService& m_winStreak = Base::Get();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Base::Get();

private:
    void SetupView() {
        const Rescue* rescue = m_terms.rescue;
        const auto& coins = m_softCurrencyConfig;
        const bool isOwned = OwnsRescue();
        const bool isSoftCurrencyActive = isOwned || (rescue && coins.enable && !(coins.*rescue->price).forReward);
        const int32_t cost = rescue && !isOwned ? m_prices.GetItemCostByType(rescue->purchase) : 0;
        ShowOffer(isSoftCurrencyActive, cost);
        if (rescue && !isOwned) m_rewardedState.Apply(View(), isSoftCurrencyActive, rescue->payerPlacement);
        m_footer.Setup(View(), {.context = {m_terms.footerContext, m_terms.callingSource, cost, m_terms.cardsLeft},
                                .requestScreenKey = m_terms.footerPlacement,
                                .isSoftCurrencyActive = isSoftCurrencyActive,
                                .showBannerOnRelease = m_terms.showBannerOnRelease});
    }

    bool OwnsRescue() const {
        return m_terms.rescue == &JokerRescue && m_boosters.GetBoosterAmount(Services::Boosters::BoosterType::WildJoker) > 0;
    }

    Task<> OnRewardedPressed() {
        m_adShow.Cancel();
        TrackBuyAction("rewarded");
        co_await m_adShow.RunAsync({.showRewarded = [this] { Run(WatchAsync()); },
                                    .setLoading = [this](bool isLoading) { View().SetRewardedLoading(isLoading); },
                                    .analyticsScreen = m_terms.missingAdScreen,
                                    .failurePlacement = m_terms.missingAd->reason});
    }

    // The window's buttons are blocked until the video is over, so that the player neither pays twice nor gives up.
    Task<> WatchAsync() {
        const auto setOthersBlocked = [this](bool isBlocked) {
            for (Signal<>* other : {&View().BuyItemPressed, &View().RewardedPressed, &View().TryAgainPressed}) {
                isBlocked ? other->Block() : other->Unblock();
            }
        };
        setOthersBlocked(true);
        const Engine::DisposableAction over([&] { setOthersBlocked(false); });
        co_await m_ads.RequestRewardedShowAsync(m_terms.rescue->reason, [this] { OnRewardEarned(); });
    }

    void TrackBuyAction(const char* actionType) {
        m_analytics.SendPopupActionEvent({.placement = Gameplay,
                                          .screenName = m_terms.screenName,
                                          .action = m_terms.rescue->action,
                                          .actionType = actionType,
                                          .rewardedAmount = RemainingAdsToday(),
                                          .cardsLeftAmount = m_terms.reportedCardsLeft});
    }
    int32_t RemainingAdsToday() const {
        return m_rewardedState.RemainingToday(
            m_terms.rescue ? ReviveRewardedStateSetup::Placement(m_terms.rescue->payerPlacement) : std::nullopt);
    }

    void OnRewardEarned() {
        m_rewardedState.CommitWatch(m_terms.rescue->payerPlacement);
        if (m_terms.rescue->purchase == CoinsPurchaseType::Joker) {
            m_boosters.AddBooster(Services::Boosters::BoosterType::WildJoker, BoosterSourceType::Rewarded);
            Run(ContinueWithJoker());
        } else {
            ContinueWithMoves(m_boostersConfig.amountMovesReviveAds);
        }
    }

    void ContinueWithMoves(int32_t count) {
        m_counters.Count(&LevelProgressData::adsMovesUsed);
        m_counters.Count(&LevelProgressData::movesAddedAmount, count);
        m_layers.Send(AddExtraMovesEvent{count});
        ReturnToLevel();
    }

    void ReturnToLevel() {
        m_layers.Send(GameplayUIStateEvent{GameplayState::Continue, m_terms.source});
        m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
        m_winStreak.SetUserAcceptedLoseStreak(false);
        Run(CloseAsync());
    }

    Task<> ContinueWithJoker() {
        m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
        m_winStreak.SetUserAcceptedLoseStreak(false);
        co_await CloseAsync();
        Run(Windows().ShowAsync(Resolve(GameWindowsNames::WildJokerSelectionPopup),
                                WildJokerSelectionPopupPayload{Services::Windows::TriggerSource::LosePopup}));
        m_layers.Send(CustomGamePlayUIStateEvent{CustomGamePlayState::ResumeGame, InvokeSource::LoseScreen});
    }

    void OpenShop() {
        m_adShow.Cancel();
        Run(Windows().ShowAsync(Resolve(GameWindowsNames::ShopView),
                                ShopWindowPayload{m_terms.rescue ? m_terms.rescue->placement : "in_game"}));
    }

    Velmora::Input::BlockableInput& m_input = Base::Get();
    Velmora::Input::IVibrationService& m_vibration = Base::Get();
    Services::Audio::AudioSourceManager& m_audio = Base::Get();
    Services::Rewards::IRewardService& m_rewards = Base::Get();
    const Services::Economy::ItemPriceProvider& m_prices = Base::Get();
    Services::Boosters::BoosterService& m_boosters = Base::Get();
    Services::Levels::Progress::LevelSaveProgressService& m_counters = Base::Get();
    Services::Ads::IAdsFlowService& m_ads = Base::Get();
    InterstitialShowHelper& m_interstitials = Base::Get();
    const ReviveRewardedStateSetup& m_rewardedState = Base::Get();
    Session::LevelStartService& m_levelStart = Base::Get();
    Session::StarterBoosterFailPopupService& m_failPopup = Base::Get();

    Terms m_terms;
    ReviveFooterController m_footer;
    RewardedAdShowRunner m_adShow;
};

}
