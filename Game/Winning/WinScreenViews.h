#pragma once

#include <cmath>

#include "Game/Services/Content/Audio/ButtonWithAudio.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Winning/PiggyBankWinWidgetView.h"
#include "Game/Winning/WinScreenContracts.h"
#include "Game/Winning/WinScreenParts.h"

namespace Game::Winning {

// The XML template of a screen may omit the tiles for event rewards.
template <class TContract>
class WinScreenViewOf : public AnimatedWindowView, public TContract {
public:
    WinScreenViewOf() { windowType = Velmora::Windows::WindowType::Fullscreen; }

    void PreInitialize() override {
        m_puzzles = Tile("Puzzles");
        m_cascadeTokens = Tile("CascadeTokens");
        m_digging = Tile("DiggingTokens");
    }

    void SetData(int32_t level) override { m_title->SetTextByKey(TitleKey(), {std::to_string(level)}); }
    void SetCoinsText(int32_t coinsCount) override { m_coins->SetText("+" + std::to_string(coinsCount)); }
    void SetNextButtonActivityState(bool isActive) override { m_next->Owner().SetActive(isActive); }
    void SetUpRewardsContainer(int32_t totalRewardsCount) override {
        m_rewards->Owner().SetActive(totalRewardsCount > 0);
        m_rewards->SetUpView(totalRewardsCount);
    }

    void SetUpPuzzleEventReward(int32_t rewardValue) override { Show(m_puzzles, rewardValue); }
    void DisablePuzzleEventReward() override { Hide(m_puzzles); }
    void TriggerPuzzleEventRewardAnimation() override { Celebrate(m_puzzles); }
    void SetUpCascadeEventReward(int32_t startValue, int32_t endValue) override {
        Show(m_cascadeTokens, startValue);
        m_cascadeTokens.endValue = endValue;
    }
    void DisableCascadeEventReward() override { Hide(m_cascadeTokens); }
    void TriggerCascadeEventRewardAnimation() override { Celebrate(m_cascadeTokens); }
    void SetUpDiggingReward(int32_t amount) override { Show(m_digging, amount); }
    void DisableDiggingReward() override { Hide(m_digging); }

protected:
    struct Reward {
        Engine::Handle<WinScreenRewardView> tile;
        int32_t startValue = 0;
        int32_t endValue = 0;
        Task<> celebrating;
    };

    virtual std::string_view TitleKey() const { return "WinScreen/Title"; }

    Reward Tile(std::string_view name) {
        auto* tile = Owner().Find("**/" + std::string(name));
        return {.tile = tile ? tile->template Get<WinScreenRewardView>() : nullptr};
    }
    static void Show(Reward& reward, int32_t value) {
        reward.startValue = reward.endValue = value;
        if (!reward.tile) return;
        reward.tile->Owner().SetActive(true);
        reward.tile->SetRewardValue(value);
    }
    static void Hide(Reward& reward) {
        if (reward.tile) reward.tile->Owner().SetActive(false);
    }
    static void Celebrate(Reward& reward) {
        if (!reward.tile || !reward.tile->Owner().IsActive()) return;
        reward.celebrating = reward.tile->TryPlayRewardAnimation(reward.startValue, reward.endValue);
    }

    Control<Label> m_title{this, "Ribbon/Text"};
    Control<Label> m_coins{this, "CoinsText"};
    Control<Button> m_next{this, "Next", this->NextLevelPressed, Blocked::DuringShow};
    Control<GeneralWinScreenRewardsContainer> m_rewards{this, "Rewards"};

private:
    Reward m_puzzles;
    Reward m_cascadeTokens;
    Reward m_digging;
};

class WinScreenView : public WinScreenViewOf<IAdvancedWinScreen> {};

template <class TContract>
class ShopWinScreenOf : public WinScreenViewOf<TContract> {
public:
    void PreInitialize() override {
        WinScreenViewOf<TContract>::PreInitialize();
        m_piggyBank = this->Tile("PiggyBank");
        this->On(m_heap->event, [this](const Engine::Movement::ClipEvent& event) { HandleClipEvent(event.name); });
    }

    // On this screen, the coins have no tile.
    void SetUpRewardsContainer(int32_t totalRewardsCount) override {
        WinScreenViewOf<TContract>::SetUpRewardsContainer(totalRewardsCount - 1);
        const CoinsPlace place = PlaceOfCoins(totalRewardsCount > 1);
        m_won->offset.y = place.height;
        m_won->Owner().SetScale(place.scale);
        m_light->offset.y = place.lightHeight;
    }

    Task<> CountCoinsAsync(CoinsOfLevel coins) override {
        constexpr double CountSeconds = 0.8;
        constexpr double MultiplySeconds = 0.3;
        co_await CountAsync(0, coins.collected, CountSeconds);
        if (coins.multiplier.empty()) co_return;
        m_multiplier->SetTextByKey(coins.difficultyKey, {coins.multiplier});
        m_badge->Owner().SetActive(true);
        co_await m_badge->PlayToEnd("land");
        if (static_cast<Engine::Lifetime&>(*this).HasEnded()) throw Engine::Cancelled{};
        this->CoinsTextBounce();
        co_await CountAsync(coins.collected, coins.toDisplay, MultiplySeconds);
    }
    void CoinsTextBounce() override { m_number->Play("bounce"); }
    void ShowStreakCoins(int32_t coins) override {
        m_streakCoins->Owner().SetActive(coins > 0);
        // Without a multiplier, its badge is hidden. The text about the streak then takes the place of the badge.
        const Object& badge = m_badge->Owner();
        if (!badge.IsActive())
            m_streakCoins->Owner().template Get<Engine::Area>()->offset = badge.Get<Engine::Area>()->offset;
        m_streakCoins->SetTextByKey("WinScreen/Streak", {std::to_string(coins)});
    }

    void PlayStageCompleteAnimation(IShopWinScreen::StageComplete tell) override {
        m_callbacks = std::move(tell);
        m_heap->Play("more");
    }
    void StopStageCompleteAnimation() override {
        m_callbacks = {};
        // If the game is closed while coins are being counted, the heap may already be destroyed.
        if (auto* heap = m_heap.Get()) heap->Play("still");
    }

    Task<> StartCoinAnimation(Services::TopBar::HoodCounterView* counter, std::function<void()> onCoinFlyFinished) override {
        this->SetNextButtonActivityState(false);
        if (counter) m_heap->Play("leave");
        return m_flight->SpawnAndMoveResources(counter, std::move(onCoinFlyFinished));
    }
    Task<> StartPiggyBankAnimation(PiggyBankFill fill, std::function<void()> onCoinFlyFinished) override {
        constexpr double FillSeconds = 0.25;
        m_piggyWidget->Initialize(fill);
        m_piggyAnimation = m_piggyWidget->PlayPigAnimationAsync();
        co_await m_piggyFlight->FlyAsync(m_piggyWidget->CoinsTarget().WorldPosition(), std::move(onCoinFlyFinished));
        co_await m_piggyWidget->AnimateProgress(fill.previousProgress, fill.progress, FillSeconds);
        co_await m_piggyAnimation.Settled();
        co_await m_piggyWidget->PlayHideAnimation();
    }

    void SetupPiggyBankReward(bool isActive) override {
        if (m_piggyBank.tile) m_piggyBank.tile->Owner().SetActive(isActive);
    }
    void SetPiggyBankCoinsText(int32_t coinsCount) override {
        if (m_piggyBank.tile) m_piggyBank.tile->SetRewardValue(coinsCount);
    }
    void SetPiggyBankIcon(std::string_view sprite) override {
        if (m_piggyBank.tile) m_piggyBank.tile->Owner().template GetInChildren<Image>()->SetSprite(sprite);
    }

protected:
    std::string_view TitleKey() const override { return "WinScreen/CoinsTitle"; }
    // Heights are measured from the middle of the screen.
    struct CoinsPlace {
        float height = 0;
        float scale = 1;
        float lightHeight = 240;
    };
    virtual CoinsPlace PlaceOfCoins(bool hasTiles) const {
        return hasTiles ? CoinsPlace{50, 1, 290} : CoinsPlace{-190, 1.35f, 150};
    }

private:
    Task<> CountAsync(int32_t from, int32_t to, double seconds) {
        auto& frame = this->World().Frame();
        for (double elapsed = 0; elapsed < seconds; elapsed += frame.Delta()) {
            // Slows down, so that the last numbers can be read.
            const double left = 1 - elapsed / seconds;
            this->SetCoinsText(static_cast<int32_t>(std::lround(to - (to - from) * left * left)));
            co_await this->Seconds(0);
        }
        this->SetCoinsText(to);
    }

    void HandleClipEvent(std::string_view event) {
        if (event == "begin") Services::Audio::PlayClip(this->World(), Services::Audio::AudioClipType::CoinsWinScreenClip);
        const auto& tell = event == "begin"  ? m_callbacks.onStart
                           : event == "coin" ? m_callbacks.vibration
                           : event == "out"  ? m_callbacks.onCoinsCompleted
                                             : m_callbacks.onCompleted;
        if (const auto call = tell) call();
    }

    Control<Engine::Area> m_won{this, "Won"};
    Control<Engine::Area> m_light{this, "Light"};
    Control<Animator> m_heap{this, "Heap"};
    Control<Animator> m_number{this, "CoinsText"};
    Control<Animator> m_badge{this, "Badge"};
    Control<Label> m_multiplier{this, "Badge/Text"};
    Control<Label> m_streakCoins{this, "StreakCoins"};
    Control<ShopWinScreenCoinsAnimator> m_flight{this, "Flight"};
    Control<ShopWinScreenCoinsAnimator> m_piggyFlight{this, "PiggyFlight"};
    Control<PiggyBankWinWidgetView> m_piggyWidget{this, "PiggyWidget"};
    typename WinScreenViewOf<TContract>::Reward m_piggyBank;
    Task<> m_piggyAnimation;
    IShopWinScreen::StageComplete m_callbacks;
};

class ShopWinScreen : public ShopWinScreenOf<IShopWinScreen> {};

}
