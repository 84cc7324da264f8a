#include "Game/Notices/NoticesInstaller.h"

#include "Game/Notices/BubbleBanner.h"
#include "Game/Notices/CompensationPopup.h"
#include "Game/Notices/FullDiskNotice.h"
#include "Game/Notices/HouseAd.h"
#include "Game/Notices/LoaderWithSpinner.h"
#include "Game/Notices/NoInternetPopup.h"
#include "Game/Notices/RateUsPopups.h"
#include "Game/Notices/SomethingWentWrongPopup.h"
#include "Game/Notices/StoreSheet.h"
#include "Game/Notices/UpdatePopup.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Modules/Boot/CallStep.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Notices {

using Velmora::Windows::Looks;

void InstallNotices(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<BubbleBannerPresenter, BubbleBannerView>()
        .As(GameWindowsNames::BubbleBanner)
        .WithReference("Notices/BubbleBanner", Looks::Both);
    Register<FullDiskNotice>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "FullDiskNotice",
                                                             [](Engine::Container& c, Engine::CancellationToken) -> Task<> {
                                                                 c.Get<FullDiskNotice>();
                                                                 co_return;
                                                             });
    windows.RegisterPresenter<LoaderWithSpinnerPresenter, LoaderWithSpinnerView>()
        .As(Services::Popups::LoaderWithSpinnerPopupService::RegistrationId)
        .WithReference("Notices/LoaderWithSpinner", Looks::Both);
    windows.RegisterPresenter<NoInternetPopupPresenter, NoInternetPopupView>()
        .As(Services::Popups::NoInternetPopupService::RegistrationId)
        .WithReference("Notices/NoInternet", Looks::Both);
    windows.RegisterPresenter<SomethingWentWrongPopupPresenter, SomethingWentWrongPopupView>()
        .As(GameWindowsNames::SomethingWentWrongPopup)
        .WithReference("Notices/SomethingWentWrong", Looks::Both);
    windows.RegisterPresenter<HouseAdPresenter, HouseAdView>().As(HouseAdPayload::WindowId).WithReference("Notices/HouseAd");
    Register<HouseAds>(container);
    windows.RegisterPresenter<StoreSheetPresenter, StoreSheetView>()
        .As(StoreSheetPayload::WindowId)
        .WithReference("Notices/StoreSheet");
    windows.RegisterPresenter<CompensationPopupPresenter, CompensationPopupView>()
        .As(GameWindowsNames::CompensationPopup)
        .WithReference("Notices/Compensation", Looks::Both);
    windows.RegisterPresenter<UpdatePopupPresenter, UpdatePopupView>()
        .As(GameWindowsNames::UpdatePopup)
        .WithReference("Notices/Update", Looks::Both);
    windows.RegisterPresenter<RateUsPresenter, RateUsView>().As(WindowsNames::RateUs).WithReference("Notices/RateUs");
    windows.RegisterPresenter<StarRateUsPresenter, RateUsStarsView>()
        .As(GameWindowsNames::RateUsStars)
        .WithReference("Notices/RateUsStars", Looks::Both);
}

}
