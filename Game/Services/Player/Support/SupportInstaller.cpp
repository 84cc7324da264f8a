#include "Game/Services/Player/Support/SupportInstaller.h"

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/InternetReachability/NoInternetGameChecker.h"
#include "Game/Services/Player/RateUs/RateUsService.h"
#include "Game/Services/Player/Support/CompensationService.h"
#include "Game/Services/Player/Support/EmailSender.h"
#include "Game/Services/Player/Support/SupportSettings.h"
#include "Game/Services/Player/Support/UpdatePopupService.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Support {

using Engine::Container;
using InternetReachability::NoInternetGameChecker;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;

static void InstallRateUs(Container& container) {
    using namespace RateUs;
    Register<RateUsAvailabilityProvider, IRateUsAvailabilityProvider>(container);
    container.Single<INativeRateUs>([](Container& c) -> std::unique_ptr<INativeRateUs> {
        auto& logger = c.Get<Velmora::Logging::IGlobalLogger>();
        if (auto* store = c.Try<Platform::ReviewManager>()) {
            return std::make_unique<AndroidRateUs>(*store, logger, c.Get<Engine::Frame>().Errors());
        }
        return std::make_unique<DummyRateUs>(logger);
    });
    Register<RateUsService>(container);
}

void InstallSupport(Container& container) {
    container.Single<EmailSender>([](Container& c) {
        const EmailSender::Sources sources{c.Get<Velmora::User::UserService>(), c.Get<Platform::BuildInfoProvider>(),
                                           c.Get<Localization::ILocalizationManager>(), c.Get<Levels::ILevelProvider>(),
                                           c.Get<Platform::Device>()};
        return std::make_unique<EmailSender>(sources, ReadSupportSettings().emailAddress, c.Get<Platform::UrlOpener>(),
                                             c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Register<CompensationService, ICompensationService>(container);
    container.Single<IUpdateChecker>([](Container& c) -> std::unique_ptr<IUpdateChecker> {
        auto* store = c.Try<Platform::AppUpdateManager>();
        if (!store) return std::make_unique<DummyUpdateChecker>();
        return std::make_unique<NativeUpdateChecker>(*store, c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Register<UpdatePopupService, IUpdatePopupService>(container);
    Register<UpdateAppStep>(container);
    Register<NoInternetGameChecker, InternetReachability::INoInternetGameChecker>(container);
    InstallRateUs(container);
    AddCallStep<IPostBootStep>(container, "NoInternetStep", [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
        c.Get<NoInternetGameChecker>().Initialize();
        co_return;
    });
    AddCallStep<IPostBootStep>(container, "UpdateAppStep",
                               [](Container& c, Engine::CancellationToken) { return c.Get<UpdateAppStep>().RunAsync(); });
}

}
