#include "Modules/Attribution/AppsflyerService.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/Privacy/ConsentCleanerService.h"
#include "Modules/Privacy/ConsentService.h"
#include "Tests/Modules/Backend/Phone.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Privacy {
namespace {

struct ConsentServiceTest : FrameworkTest {
    Platform::ConsentStandIn sdk{frame};
    ConsentSettings settings;
    ConsentService consent{sdk, settings, frame, logger};

    std::pair<int, ConsentStatus> Ask() {
        auto asking = consent.TryShow(false, {});
        int seconds = 0;
        for (; !asking.IsDone() && seconds < 100; ++seconds) Run(1);
        return {seconds, asking.Take()};
    }
};

TEST_F(ConsentServiceTest, TheGameWaitsForThePlayersAnswerButNotForASlowNetwork) {
    EXPECT_EQ(Ask().second, ConsentStatus::Success);
    EXPECT_TRUE(consent.IsAdsAllowed());

    consent.Reset();
    sdk.isRequired = true;
    sdk.formSeconds = 60;
    auto [seconds, status] = Ask();
    EXPECT_EQ(status, ConsentStatus::Success);
    EXPECT_GE(seconds, 60);
    EXPECT_EQ(consent.FormStatus(), ConsentFormStatus::Obtained);

    consent.Reset();
    sdk.updateSeconds = 30;
    std::tie(seconds, status) = Ask();
    EXPECT_EQ(status, ConsentStatus::Canceled);
    EXPECT_LE(seconds, 5);
    Run(60);
    EXPECT_EQ(consent.Status(), ConsentStatus::Canceled) << "the form must not appear after the timeout";
    EXPECT_FALSE(consent.IsAdsAllowed());

    sdk.updateSeconds = 0;
    sdk.error = "no network";
    EXPECT_EQ(Ask().second, ConsentStatus::Error);
}

struct ConsentCleanerServiceTest : testing::Test {
    TestBackend backend;
    Phone phone{backend};
    Logging::LogRecorder log;
    Engine::Container container{phone.container.get()};
    ConsentCleanerService cleaner{container};

    ConsentCleanerServiceTest() { container.Instance(log).As<Logging::IGlobalLogger, Logging::ILogger>(); }
};

TEST_F(ConsentCleanerServiceTest, ADeletionIsRepeatedUntilTheBackendHasAcceptedIt) {
    EXPECT_EQ(phone.Finish(cleaner.CleanGdprData()), GdprStatus::Canceled) << "no player is signed in";
    phone.SignIn();
    EXPECT_TRUE(phone.Finish(cleaner.RepeatPendingDeletion()));
    phone.SignIn();
    EXPECT_FALSE(phone.Finish(cleaner.RepeatPendingDeletion()));
    const int32_t userId = phone.user.Account()->userId;

    backend.server.SimulateFault({.route = "gdpr/create", .times = 1, .status = 500});
    EXPECT_EQ(phone.Finish(cleaner.CleanGdprData()), GdprStatus::Canceled);
    phone.SignIn();
    EXPECT_EQ(phone.user.Account()->userId, userId);
    EXPECT_TRUE(phone.Finish(cleaner.RepeatPendingDeletion()));
    phone.SignIn();
    EXPECT_NE(phone.user.Account()->userId, userId);
    EXPECT_FALSE(phone.Finish(cleaner.RepeatPendingDeletion())) << "the new account's data must not be deleted";
}

TEST(AdsIdentifierTest, TheAdvertisingIdIsOnlyEnabledWithThePlayersConsent) {
    Platform::AdvertisingIdStandIn client;
    Logging::LogRecorder log;
    AndroidAdsIdentifierProvider provider(client, log);
    Platform::Device device;
    const AppTrackingTransparency tracking(client, device, log);
    EXPECT_EQ(tracking.IdentifierForAdvertising(), "") << "only iOS has this id";
    device.platform = "ios";
    IOSAdsIdentifierProvider elsewhere(tracking);
    EXPECT_EQ(elsewhere.AdsId(), "");
    EXPECT_TRUE(elsewhere.Initialize({}).IsDone());
    EXPECT_EQ(elsewhere.AdsId(), client.info->id);
    EXPECT_TRUE(provider.IsEnabled() && elsewhere.IsEnabled());
    EXPECT_EQ(tracking.TrackingAuthorizationStatus(), AuthorizationStatus::AUTHORIZED);
    client.info->isLimitAdTrackingEnabled = true;
    EXPECT_FALSE(provider.IsEnabled() || elsewhere.IsEnabled());
    EXPECT_EQ(provider.AdsId(), client.info->id);
    EXPECT_EQ(tracking.TrackingAuthorizationStatus(), AuthorizationStatus::DENIED);
    client.info.reset();
    EXPECT_FALSE(provider.IsEnabled());
    EXPECT_EQ(provider.AdsId(), "");
    EXPECT_EQ(tracking.TrackingAuthorizationStatus(), AuthorizationStatus::NOT_DETERMINED);
}

TEST(AppsflyerServiceTest, DeepLinksAreReportedWhileTheyAreEnabled) {
    using namespace Attribution;
    Platform::AppsflyerStandIn sdk;
    AppsflyerModuleSettings settings{.platformSettings = {{"ios", "no", "no"}, {"android", "a secret", "the.game"}}};
    const Platform::Device device;
    Logging::LogRecorder log;
    AppsflyerService service(sdk, settings, device, log);
    std::string updates;
    const auto links = service.DeeplinkUpdated.Subscribe(
        [&](DeeplinkType type) { updates += type == DeeplinkType::Deferred ? "deferred " : "direct "; });
    service.Init();
    EXPECT_TRUE(sdk.isStarted);
    EXPECT_EQ(sdk.developerKey + sdk.applicationId, "a secretthe.game");
    for (const std::string& line : log.lines) EXPECT_EQ(line.find("a secret"), std::string::npos);

    using Status = Platform::DeepLink::Status;
    sdk.callbacks->onDeepLink({Status::Found, true, {{"a", "1"}}});
    EXPECT_EQ(updates, "") << "links are off";
    settings.isEnableDeeplink = true;
    sdk.callbacks->onDeepLink({Status::Found, true, {{"a", "1"}}});
    sdk.callbacks->onDeepLink({Status::Found, false, {{"a", "2"}}});
    sdk.callbacks->onDeepLink({Status::NotFound, false, {}});
    sdk.callbacks->onDeepLink({Status::Error, false, {}});
    EXPECT_EQ(updates, "deferred direct ");
    EXPECT_EQ(service.GetActual().deepLinkParams[0].second, "2");
}

}
}
