#include "Game/Notices/RateUsPopups.h"

#include "Engine/Objects/World.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"

namespace Game::Notices {

void RateUsPresenter::Initialize() {
    On(View().ClosePressed, [this] { return CloseWithResult("close", false); });
    On(View().AcceptClicked, [this] {
        m_rateUs.ShowNativePopup();
        m_rateUs.SetRateUsAvailabilty(false);
        return CloseWithResult("yes", false);
    });
    On(View().DeclineClicked, [this] { return CloseWithResult("no", ContactUsEnabled()); });
    View().SetButtonsState(ContactUsEnabled());
    BeginAsking();
}

Task<> RateUsPresenter::CloseWithResult(std::string action, bool withContactUs) {
    TaskSource<> written;
    if (withContactUs)
        co_await Windows().ShowAsync(Resolve(GameWindowsNames::ContactUs), ContactUsPayload{"rate_us", written});
    EndAsking(action);
    co_await CloseAsync();
    if (withContactUs) co_await written.Wait();
    Payload().awaiter.SetValue();
}

void RateUsStarsView::PreInitialize() {
    BlockDuringShow(RatePressed);
    for (int32_t i = 0; i < MaxStars; ++i) {
        auto& star = *m_stars->Children()[static_cast<size_t>(i)];
        On(star.Get<Button>()->clicked, [this, i] {
            if (m_rating.IsEmpty() || m_rating.IsDone()) m_rating = PlayRatingFlowAsync(i + 1);
        });
    }
}

Task<> RateUsStarsView::PlayRatingFlowAsync(int32_t rating) {
    constexpr double BetweenStars = 0.26, LastStar = 0.2, DelayAfterAnimation = 0.3;
    auto& frame = World().Frame();
    ChangeInteractable(false);
    for (int32_t i = 0; i < rating; ++i) {
        if (i > 0) co_await frame.Seconds(BetweenStars);
        m_stars->Children()[static_cast<size_t>(i)]->Get<Animator>()->Play("shine");
    }
    co_await frame.Seconds(LastStar + DelayAfterAnimation);
    ChangeInteractable(true);
    m_starCount = rating;
    RatePressed.Fire();
}

void StarRateUsPresenter::Initialize() {
    KeepWhileOpen(Services::CloudSave::EnterOverlay(Get(), Services::CloudSave::CloudSaveAnalyticsPlacement::RateUsStars));
    BeginAsking();
    On(View().ClosePressed, [this] {
        EndAsking("close");
        Payload().awaiter.SetValue();
        return CloseAsync();
    });
    On(View().RatePressed, [this] { return ProcessRateAsync(); });
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::Success);
}

bool StarRateUsPresenter::IsIn(const std::vector<int32_t>& stars) const {
    return std::ranges::find(stars, View().StarCount()) != stars.end();
}

Task<> StarRateUsPresenter::ProcessRateAsync() {
    const int32_t stars = View().StarCount();
    const bool areAll = stars == 5;
    if (areAll) m_rateUs.ShowNativePopup();
    if (areAll || IsIn(m_rateUsConfig.starNoRepeat)) m_rateUs.SetRateUsAvailabilty(false);
    const bool withContactUs = !areAll && ContactUsEnabled() && !IsIn(m_rateUsConfig.starEqualClose);
    TaskSource<> written;
    if (withContactUs) {
        co_await Windows().ShowAsync(Resolve(GameWindowsNames::ContactUs), ContactUsPayload{"rate_us_stars", written});
    }
    EndAsking(std::to_string(stars) + (stars == 1 ? "star" : "stars"));
    co_await CloseAsync();
    if (withContactUs) co_await written.Wait();
    Payload().awaiter.SetValue();
}

}
