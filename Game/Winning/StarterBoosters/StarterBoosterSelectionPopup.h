#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Ui/Themes.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Player/Lives/LostLife.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Session/LevelStartService.h"
#include "Game/Winning/StarterBoosters/StarterBoosterSelection.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Game::Winning {

using Core::Levels::LevelDifficulty;
using Services::InternetReachability::OnlineActionHandler;
using Services::Levels::GameplayState;

struct IStarterBoosterSelectionPopupView : IContract {
    Signal<> MagnetClicked, HammerClicked, PlayClicked, CloseClicked;

    virtual void SetLevelText(std::string_view key, int32_t level) = 0;
    virtual void SetLevelReward(int32_t reward) = 0;
    virtual void InitializeRewardMultiplier(bool isVisible, float multiplier) = 0;
    virtual void SetupTheme(LevelDifficulty difficulty) = 0;
    // Only StarterBoosterSelectionPopupFailLevelView shows the lives.
    virtual void SetLives(const Services::Lives::LostLife& life) {}

    virtual void SetState(BoosterType type, BoosterState state) = 0;
    virtual void SetBoosterCount(BoosterType type, int32_t count) = 0;
    virtual void SetBoosterPrice(BoosterType type, int32_t price) = 0;
    // The booster with the lower value is shown first.
    virtual void SetBoosterOrder(int32_t magnetOrder, int32_t hammerOrder) = 0;
    virtual void SetTooltipText(BoosterType type, std::string_view key, int32_t level) = 0;
    virtual void ShowLockedTooltip(BoosterType type) = 0;
    virtual void HideLockedTooltips() = 0;
    virtual void SetBoosterButtonsInteractable(bool isInteractable) = 0;
};

class StarterBoosterButtonView : public BaseView {
public:
    Signal<> Clicked;

    void SetState(BoosterState state) {
        const std::pair<BoosterState, Object*> states[] = {{BoosterState::Available, m_available.Get()},
                                                           {BoosterState::Selected, m_selected.Get()},
                                                           {BoosterState::Coins, m_coins.Get()},
                                                           {BoosterState::Rewarded, m_rewarded.Get()},
                                                           {BoosterState::Locked, m_locked.Get()}};
        for (const auto& [shownIn, object] : states) object->SetActive(shownIn == state);
        m_look->Play(state == BoosterState::Selected ? "chosen" : state == BoosterState::Locked ? "locked" : "still");
        if (state != BoosterState::Locked) HideTooltip();
        m_button->ignoresStrayTaps = state == BoosterState::Coins;
    }
    void SetCount(int32_t count) {
        m_availableCount->SetTextByKey("StarterBooster/Left", {std::to_string(count)});
        m_selectedCount->SetTextByKey("StarterBooster/Left", {std::to_string(count)});
    }
    void SetPrice(int32_t price) { m_price->SetText("<sprite=coin> " + std::to_string(price)); }
    void SetTooltipText(std::string_view key, int32_t level) {
        m_tooltipText->SetTextByKey(key, {std::to_string(level)});
        m_lockedText->SetTextByKey("Level/Number", {std::to_string(level)});
    }
    void ShowTooltip() { m_tooltip->Play("show"); }
    void HideTooltip() { m_tooltip->Play("hidden"); }

private:
    Control<Button> m_button{this, "", Clicked};
    Control<Animator> m_look{this, ""};
    Control<Object> m_available{this, "Available"};
    Control<Object> m_selected{this, "Selected"};
    Control<Object> m_coins{this, "Coins"};
    Control<Object> m_rewarded{this, "Rewarded"};
    Control<Object> m_locked{this, "Locked"};
    Control<Label> m_availableCount{this, "Available/Text"};
    Control<Label> m_selectedCount{this, "Selected/Text"};
    Control<Label> m_price{this, "Coins/Text"};
    Control<Label> m_lockedText{this, "Locked/Text"};
    Control<Animator> m_tooltip{this, "Tooltip"};
    Control<Label> m_tooltipText{this, "Tooltip/Text"};
};

class StarterBoosterSelectionPopupView : public GameAnimatedWindowView, public IStarterBoosterSelectionPopupView {
public:
    void PreInitialize() override {
        m_magnet = &Add<StarterBoosterButtonView>(
            *m_boosters, BoosterTemplate(),
            {{"icon", "magnet"}, {"name", "StarterBooster/Magnet"}, {"about", "StarterBooster/MagnetAbout"}});
        m_hammer = &Add<StarterBoosterButtonView>(
            *m_boosters, BoosterTemplate(),
            {{"icon", "hammer"}, {"name", "StarterBooster/Hammer"}, {"about", "StarterBooster/HammerAbout"}});
        BlockDuringShow(MagnetClicked);
        BlockDuringShow(HammerClicked);
        On(m_magnet->Clicked, [this] { MagnetClicked.Fire(); });
        On(m_hammer->Clicked, [this] { HammerClicked.Fire(); });
    }

    void SetLevelText(std::string_view key, int32_t level) override { m_title->SetTextByKey(key, {std::to_string(level)}); }
    void SetLevelReward(int32_t reward) override {
        m_reward->Owner().Parent()->SetActive(true);
        m_reward->SetText(std::to_string(reward));
    }
    void InitializeRewardMultiplier(bool isVisible, float multiplier) override {
        m_multiplier->Initialize(isVisible);
        m_multiplier->SetMultiplier(multiplier);
    }
    void SetupTheme(LevelDifficulty difficulty) override { m_theme->ApplyTheme(difficulty); }

    void SetState(BoosterType type, BoosterState state) override { Find(type).SetState(state); }
    void SetBoosterCount(BoosterType type, int32_t count) override { Find(type).SetCount(count); }
    void SetBoosterPrice(BoosterType type, int32_t price) override { Find(type).SetPrice(price); }
    void SetBoosterOrder(int32_t magnetOrder, int32_t hammerOrder) override {
        if (magnetOrder != hammerOrder) m_magnet->Owner().SetSiblingIndex(magnetOrder < hammerOrder ? 0 : SIZE_MAX);
    }
    void SetTooltipText(BoosterType type, std::string_view key, int32_t level) override {
        Find(type).SetTooltipText(key, level);
    }
    void ShowLockedTooltip(BoosterType type) override {
        HideLockedTooltips();
        Find(type).ShowTooltip();
    }
    void HideLockedTooltips() override {
        m_magnet->HideTooltip();
        m_hammer->HideTooltip();
    }
    void SetBoosterButtonsInteractable(bool isInteractable) override {
        for (auto* clicked : {&MagnetClicked, &HammerClicked}) isInteractable ? clicked->Unblock() : clicked->Block();
    }

protected:
    virtual std::string_view BoosterTemplate() const { return "Winning/StarterBooster"; }

private:
    StarterBoosterButtonView& Find(BoosterType type) { return type == BoosterType::Magnet ? *m_magnet : *m_hammer; }

    Control<Button> m_play{this, "Play", PlayClicked, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", CloseClicked, Blocked::DuringShow};
    Control<Label> m_title{this, "Ribbon"};
    Control<Label> m_reward{this, "Reward/Amount"};
    Control<Services::Ui::RewardCoinsMultiplierComponent> m_multiplier{this, "Reward"};
    Control<Services::Ui::ThemeDifficultyComponentsOrchestrator> m_theme{this, ""};
    Control<Object> m_boosters{this, "Boosters"};
    StarterBoosterButtonView* m_magnet = nullptr;
    StarterBoosterButtonView* m_hammer = nullptr;
};

// The popup after the player has given up a level and lost a life.
class StarterBoosterSelectionPopupFailLevelView : public StarterBoosterSelectionPopupView {
    std::string_view BoosterTemplate() const override { return "Winning/StarterBoosterAgain"; }
    void SetLives(const Services::Lives::LostLife& life) override {
        m_heart->Show("break", 1);
        m_lostLife->SetActive(life.isLost);
        life.ShowIn(*m_text, "StarterBooster/LifeLost", "StarterBooster/Lives");
    }

    Control<Button> m_home{this, "Home", CloseClicked, Blocked::DuringShow};
    Control<Animator> m_heart{this, "Heart"};
    Control<Object> m_lostLife{this, "Heart/Less/Badge"};
    Control<Label> m_text{this, "Question"};
};

template <class TPayload>
class StarterBoosterSelectionPopupPresenterBase : public Presenter<IStarterBoosterSelectionPopupView, TPayload> {
public:
    explicit StarterBoosterSelectionPopupPresenterBase(Engine::Container& services)
        : Presenter<IStarterBoosterSelectionPopupView, TPayload>(services), m_selection(services) {}

    void Initialize() override {
        auto& view = this->View();
        this->On(view.MagnetClicked, [this] { return ProcessBoosterClickAsync(BoosterType::Magnet); });
        this->On(view.HammerClicked, [this] { return ProcessBoosterClickAsync(BoosterType::Hammer); });
        this->On(view.PlayClicked, [this] { return OnPlayClickedAsync(); });
        this->On(view.CloseClicked, [this] { return OnCloseClickedAsync(); });
        this->KeepWhileOpen(this->template Get<Services::TopBar::HoodAccessService>().AccessFrom(
            GameWindowsNames::StarterBoosterSelectionPopup));
        OnInitializeBeforeStates();
        const auto multiplied =
            this->template Get<Services::Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(
                Services::Economy::MultipliedLevel::Next);
        view.InitializeRewardMultiplier(multiplied.hasMultiplier, multiplied.multiplier);
        // Subscribing also calls the function at once, which sets up the buttons.
        using namespace Services::Inventory;
        for (const auto* element : {&InventoryElements::Coins, &InventoryElements::Magnet, &InventoryElements::Hammer}) {
            this->KeepWhileOpen(this->template Get<InventoryService>().Observe(*element).Subscribe(
                [this](int32_t) { UpdateBoosterStates(); }));
        }
        SendPopupOpenedAnalytic();
    }
    void Release() override { m_adWait.Cancel(); }

protected:
    virtual void OnInitializeBeforeStates() = 0;
    virtual Task<> OnPlayClickedAsync() = 0;
    virtual Task<> OnCloseClickedAsync() = 0;
    virtual void SendPopupOpenedAnalytic() { SendShow(AnalyticsPlacement, "level_start"); }

    void SendShow(const std::string& placement, const std::string& screen) {
        this->template Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
            {.placement = placement, .screenName = screen, .context = m_selection.BuildContextJson()});
    }
    Task<> ShowInterstitial(std::string placement) {
        return this->template Get<Services::Ads::IAdsFlowService>().RequestInterstitialShowAsync(std::move(placement));
    }
    template <class Event>
    void Send(const Event& event) {
        this->template Get<Velmora::Layers::LayerCommunicatorService>().Send(event);
    }
    Task<> CloseFor(GameplayState state, Services::Levels::TriggerSource source, std::string interstitialPlacement) {
        // The popup closes even if the ad fails.
        auto advertisement = ShowInterstitial(std::move(interstitialPlacement));
        co_await advertisement.Settled();
        co_await this->CloseAsync();
        this->template Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
        Send(Services::Levels::GameplayUIStateEvent{state, source});
    }

    StarterBoosterSelection m_selection;
    std::string AnalyticsPlacement;

private:
    void UpdateBoosterStates() {
        auto& view = this->View();
        const auto& boosters = this->template Get<Services::Boosters::StarterBoosterService>();
        m_selection.SelectLockedBoosters();
        view.HideLockedTooltips();
        view.SetBoosterOrder(boosters.GetBoosterOrder(BoosterType::Magnet), boosters.GetBoosterOrder(BoosterType::Hammer));
        for (const auto type : {BoosterType::Magnet, BoosterType::Hammer}) {
            view.SetTooltipText(type, "StarterBooster/SelectionPopup/Hint", boosters.GetBoosterUnlockLevel(type));
            view.SetBoosterPrice(type, boosters.GetBoosterCoinCost(type));
            view.SetBoosterCount(type, std::max(0, m_selection.GetBoosterCount(type)));
            view.SetState(type, m_selection.GetState(type));
        }
    }

    Task<> ProcessBoosterClickAsync(BoosterType type) {
        if (!m_selection.IsBoosterAvailable(type)) {
            this->View().ShowLockedTooltip(type);
            co_return;
        }
        switch (m_selection.GetState(type)) {
            case BoosterState::Available:
            case BoosterState::Selected:
                m_selection.ToggleSelectedBooster(type);
                break;
            case BoosterState::Rewarded:
                co_await TryRewardBoosterAsync(type);
                break;
            case BoosterState::Coins:
                if (!m_selection.TryPurchaseBooster(type)) ShowShop(type);
                break;
            case BoosterState::Locked:
                break;
        }
        UpdateBoosterStates();
    }

    Task<> TryRewardBoosterAsync(BoosterType type) {
        if (!m_selection.CanWatchAd()) co_return;
        auto& ads = this->template Get<Services::Ads::IAdsServiceProvider>();
        this->View().SetBoosterButtonsInteractable(false);
        const auto waiting = this->template Get<OnlineActionHandler>().TryRunOnlineActionWithRetryAsync(
            [this, type] { this->Run(ShowRewardedAdAsync(type)); },
            [&ads] { return ads.RewardedReady() || ads.InterReady(); }, "in_game", m_adWait.Token(),
            OnlineActionHandler::DelayBeforeNoInternet, OnlineActionHandler::PollingInterval);
        co_await const_cast<Task<bool>&>(waiting).Settled();
        this->View().SetBoosterButtonsInteractable(true);
    }

    Task<> ShowRewardedAdAsync(BoosterType type) {
        return this->template Get<Services::Ads::IAdsFlowService>().RequestRewardedShowAsync(
            type == BoosterType::Magnet ? "magnet_card" : "hammer_card", [this, type] { m_selection.ReceiveForAd(type); });
    }

    void ShowShop(BoosterType type) {
        m_selection.SavePendingAndSelectedBoosters();
        if (!this->template Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(GameWindowsNames::ShopView)) return;
        this->Run(this->Windows().ShowAsync(
            this->Resolve(GameWindowsNames::ShopView),
            ShopWindowPayload{.placement = type == BoosterType::Magnet ? "need_more_magnet_card" : "need_more_hammer_card",
                              .invokeSource = Services::LayerCommunication::InvokeSource::MainScreen}));
    }

    Engine::CancellationSource m_adWait;
};

// Opens before a level. Also opens when the player gives up a level and this costs no life.
class StarterBoosterSelectionPopupPresenter
    : public StarterBoosterSelectionPopupPresenterBase<StarterBoosterSelectionPopupPayload> {
    using StarterBoosterSelectionPopupPresenterBase::StarterBoosterSelectionPopupPresenterBase;
    using Source = StarterBoosterSelectionPopupSource;

    void OnInitializeBeforeStates() override {
        AnalyticsPlacement = Payload().source == Source::WinScreen ? "win"
                             : Payload().source == Source::Fail    ? "fail"
                                                                   : "main";
        View().SetLevelText("MainScreen/PlayLevel", m_selection.LevelNumber());
        View().SetLevelReward(Get<Services::Configuration::SoftCurrencyConfig>().levelReward);
        View().SetupTheme(Payload().difficulty);
        if (Payload().source == Source::Fail) Send(Services::LayerCommunication::LevelFailedPopupOpenedEvent{});
    }

    Task<> OnPlayClickedAsync() override {
        using enum Services::LayerCommunication::StartGameFromBoosterSelectionPopupSource;
        m_selection.SavePendingAndSelectedBoosters();
        if (Payload().source == Source::Fail) co_return co_await Leave(GameplayState::TryAgain);
        co_await CloseAsync();
        Send(Services::LayerCommunication::StartGameFromBoosterSelectionPopupEvent{
            Payload().source == Source::WinScreen   ? WinScreen
            : Payload().source == Source::WinStreak ? WinStreak
                                                    : MainMenu});
    }
    Task<> OnCloseClickedAsync() override {
        return Payload().source == Source::Fail ? Leave(GameplayState::Home) : CloseAsync();
    }
    Task<> Leave(GameplayState state) {
        return CloseFor(state, Services::Levels::TriggerSource::LevelFailedPopup,
                        Payload().interstitialPlacement.empty() ? "level_failed" : Payload().interstitialPlacement);
    }
};

// Opens when the player gives up a level and this costs a life, if boosters are available. Takes the life.
class StarterBoosterSelectionPopupFailLevelPresenter
    : public StarterBoosterSelectionPopupPresenterBase<StarterBoosterSelectionPopupFailLevelPayload> {
    using StarterBoosterSelectionPopupPresenterBase::StarterBoosterSelectionPopupPresenterBase;

    void OnInitializeBeforeStates() override {
        AnalyticsPlacement = "fail";
        // Takes only one life for each loss, even if the popup opens several times.
        auto& lives = Get<Services::Lives::ILivesService>();
        const bool isLifeTaken = m_lifeToSpend.CanSpentLife();
        if (isLifeTaken) {
            lives.TrySpendLife();
            m_lifeToSpend.RemoveMarkLifeCanBeSpent();
            if (!lives.HasInfinityLives()) {
                Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::SpendLife);
            }
        }
        View().SetLives({lives, isLifeTaken});
        On(lives.OnLifeRestored, [this, &lives] { View().SetLives({lives, false}); });
        Send(Services::LayerCommunication::LevelFailedPopupOpenedEvent{});
    }
    void SendPopupOpenedAnalytic() override {
        SendShow("in_game", "level_failed");
        StarterBoosterSelectionPopupPresenterBase::SendPopupOpenedAnalytic();
    }

    Task<> OnPlayClickedAsync() override {
        using Services::Levels::TriggerSource;
        SendClick("restart");
        m_selection.SavePendingAndSelectedBoosters();
        const auto check = co_await Get<Session::LevelStartService>().CanStartLevelAsync("level_failed");
        if (check.IsSuccess()) {
            m_lifeToSpend.MarkLifeCanBeSpent();
            co_await CloseFor(
                GameplayState::TryAgain,
                Payload().isPaidRestoreStock ? TriggerSource::PaidRestoreStock : TriggerSource::LevelFailedPopup,
                "level_failed");
        } else if (check.result == Session::LevelStartResult::FailNotEnoughLife) {
            co_await CloseAsync();
            co_await Windows().ShowAsync(
                Resolve(GameWindowsNames::NeedMoreLivesPopup),
                NeedMoreLivesPopupPayload{.transferOnMainMenuAfterCloseClicked = true, .calledInGame = true});
        }
    }
    Task<> OnCloseClickedAsync() override {
        SendClick("close");
        m_lifeToSpend.MarkLifeCanBeSpent();
        return CloseFor(GameplayState::Home, Services::Levels::TriggerSource::LevelFailedPopup, "level_failed");
    }
    void SendClick(const char* action) {
        Get<Services::Analytics::GameplayScreenAnalytics>().SendPopupActionEvent(
            {.placement = "in_game", .screenName = "level_failed", .action = action});
    }

    Services::Lives::LivesSpendProvider& m_lifeToSpend = Get();
};

}
