#pragma once

#include <array>

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/RateUs/RateUsService.h"
#include "Modules/Input/VibrationService.h"

// Two popups that ask how the player likes the game. Satisfied players can rate it in the store, others can write to
// us.
namespace Game::Notices {

template <class TView>
class RateUsPresenterBase : public Presenter<TView, RateUsPayload> {
protected:
    using Base = Presenter<TView, RateUsPayload>;
    RateUsPresenterBase(Engine::Container& services, const char* screenName) : Base(services), m_screenName(screenName) {}

    void BeginAsking() {
        m_rateUs.SetPending(true);
        m_analytics.SendPopupShowEvent({.placement = "win", .screenName = m_screenName});
    }
    void EndAsking(const std::string& action) {
        m_rateUs.SetPending(false);
        m_analytics.SendPopupActionEvent({.placement = "win", .screenName = m_screenName, .action = action});
    }
    bool ContactUsEnabled() const { return m_application.contactUsEnabled && m_rateUsConfig.contactUs; }

    const Services::Configuration::ApplicationConfig& m_application =
        Base::template Get<Services::Configuration::ApplicationConfig>();
    const Services::Configuration::RateUsConfig& m_rateUsConfig =
        Base::template Get<Services::Configuration::RateUsConfig>();
    Services::RateUs::RateUsService& m_rateUs = Base::template Get<Services::RateUs::RateUsService>();

private:
    Services::Analytics::GameplayScreenAnalytics& m_analytics =
        Base::template Get<Services::Analytics::GameplayScreenAnalytics>();
    const char* const m_screenName;
};

struct IRateUsView : IContract {
    Signal<> ClosePressed, AcceptClicked, DeclineClicked;
    virtual void SetButtonsState(bool isContactUsEnabled) = 0;
};

class RateUsView : public GameAnimatedWindowView, public IRateUsView {
    void SetButtonsState(bool isContactUsEnabled) override { m_close->Owner().SetActive(isContactUsEnabled); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_accept{this, "Accept", AcceptClicked, Blocked::DuringShow};
    Control<Button> m_decline{this, "Decline", DeclineClicked, Blocked::DuringShow};
};

class RateUsPresenter : public RateUsPresenterBase<IRateUsView> {
public:
    explicit RateUsPresenter(Engine::Container& services) : RateUsPresenterBase(services, "rate_us") {}

private:
    void Initialize() override;
    Task<> CloseWithResult(std::string action, bool withContactUs);
};

struct IStarRateView : IContract {
    Signal<> ClosePressed, RatePressed;
    virtual int32_t StarCount() const = 0;
};

class RateUsStarsView : public GameAnimatedWindowView, public IStarRateView {
    static constexpr int32_t MaxStars = 5;

    void PreInitialize() override;
    int32_t StarCount() const override { return m_starCount; }
    Task<> PlayRatingFlowAsync(int32_t rating);
    void OnDestroy() override { m_rating.End(); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_later{this, "Later", ClosePressed, Blocked::DuringShow};
    Control<Object> m_stars{this, "Stars"};
    int32_t m_starCount = 0;
    Task<> m_rating;
};

class StarRateUsPresenter : public RateUsPresenterBase<IStarRateView> {
public:
    explicit StarRateUsPresenter(Engine::Container& services) : RateUsPresenterBase(services, "rate_us_stars") {}

private:
    void Initialize() override;
    Task<> ProcessRateAsync();
    bool IsIn(const std::vector<int32_t>& stars) const;
};

}
