#pragma once

#include "Game/Notices/PlatformWindow.h"

namespace Game::Notices {

struct HouseAdPayload {
    static constexpr Velmora::Windows::WindowId WindowId{"HouseAd"};

    bool isRewarded = true;
    int32_t number = 0;  // selects one of the ads
    Answer<bool> wasWatched;
};

struct IHouseAdView : IContract {
    Signal<> ClosePressed;
    virtual void Show(int32_t number) = 0;
    virtual void ShowCountdown(bool isRewarded, int32_t secondsLeft) = 0;
};

class HouseAdView : public GameAnimatedWindowView, public IHouseAdView {
    void Show(int32_t number) override {
        constexpr const char* pictures[] = {"castle", "letter-large", "duck-large"};
        constexpr const char* texts[] = {"HouseAd/Town", "HouseAd/Friend", "HouseAd/Duck"};
        const auto card = static_cast<size_t>(number) % std::size(pictures);
        m_picture->SetSprite(pictures[card]);
        m_text->SetTextByKey(texts[card]);
    }
    void ShowCountdown(bool isRewarded, int32_t secondsLeft) override {
        if (secondsLeft == 0) {
            m_countdown->SetTextByKey("HouseAd/Earned");
        } else {
            m_countdown->SetTextByKey(isRewarded ? "HouseAd/RewardIn" : "HouseAd/GoOnIn", {std::to_string(secondsLeft)});
        }
    }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Image> m_picture{this, "Hero/Icon"};
    Control<Label> m_text{this, "Text"};
    Control<Label> m_countdown{this, "Countdown"};
};

// An ad for the game itself, for platforms without an ad network.
class HouseAdPresenter : public Presenter<IHouseAdView, HouseAdPayload> {
    using Presenter::Presenter;

    void Initialize() override {
        View().Show(Payload().number);
        View().ShowCountdown(Payload().isRewarded, Seconds);
        On(View().ClosePressed, [this] { return CloseAsync(); });
        RunWhileOpen([this] { return CountDown(); });
    }

    Task<> CountDown() {
        for (int32_t left = Seconds; left > 0; --left) {
            View().ShowCountdown(Payload().isRewarded, left);
            co_await Get<Engine::Frame>().Seconds(1);
        }
        m_wasWatched = true;
        if (Payload().isRewarded) {
            View().ShowCountdown(true, 0);
        } else {
            Run(CloseAsync());
        }
    }

    void Release() override { Payload().wasWatched.SetValue(m_wasWatched); }

    static constexpr int32_t Seconds = 5;
    bool m_wasWatched = false;
};

class HouseAds : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Returns whether the player has watched the ad to its end.
    Task<bool> ShowAsync(bool isRewarded) {
        TaskSource<bool> wasWatched;
        return ShowPlatformWindow(Services(), HouseAdPayload{isRewarded, m_number++, wasWatched}, wasWatched);
    }

private:
    int32_t m_number = 0;
};

}
