#include "Modules/Ads/DisabledAds.h"
#include "Modules/Ads/Floor/DynamicFloorApiService.h"
#include "Modules/Ads/Mediation/ApplovinAdsService.h"
#include "Modules/BackendAccess.h"
#include "Modules/Logging/LoggingInstaller.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/Privacy/ConsentService.h"
#include "Platform/Ads/AmazonSdk.h"
#include "Platform/Ads/MaxStandIn.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Ads {
namespace {

using Mediation::AdNetworksSettings;
using Platform::MaxAdInfo;
using Platform::MaxErrorInfo;

enum class Trouble : uint8_t { None, NoFill, Error, Late, Twice, Lost };
constexpr Trouble Troubles[] = {Trouble::None, Trouble::NoFill, Trouble::Error,
                                Trouble::Late, Trouble::Twice,  Trouble::Lost};

// A mediation SDK that misbehaves: ads fail to load or to appear, events come late or twice, or an ad that is shown
// sends no events.
class TroubledMax : public Platform::MaxStandIn {
public:
    explicit TroubledMax(Engine::Frame& frame) : MaxStandIn(frame), m_frame(frame), m_work(frame.Errors()) {}

    Trouble trouble = Trouble::None;
    std::vector<std::string> loads;
    std::vector<std::string> parameters;
    std::string customData;

    void LoadInterstitial(const std::string& id) override { Start(&TroubledMax::LoadAd, interstitial, id); }
    void LoadRewardedAd(const std::string& id) override { Start(&TroubledMax::LoadAd, rewarded, id); }
    void ShowInterstitial(const std::string& id, const std::string&, const std::string& data) override {
        customData = data;
        Start(&TroubledMax::ShowAd, interstitial, id);
    }
    void ShowRewardedAd(const std::string& id, const std::string&, const std::string& data) override {
        customData = data;
        Start(&TroubledMax::ShowAd, rewarded, id);
    }
    bool IsInterstitialReady(const std::string& id) const override { return ready.contains(id); }
    bool IsRewardedAdReady(const std::string& id) const override { return ready.contains(id); }
    void SetExtraParameter(const std::string& key, const std::string& value) override {
        parameters.push_back(key + "=" + value);
    }
    void SetInterstitialExtraParameter(const std::string& id, const std::string& key, const std::string& value) override {
        parameters.push_back(id + "." + key + "=" + value);
    }
    void SetRewardedAdExtraParameter(const std::string& id, const std::string& key, const std::string& value) override {
        parameters.push_back(id + "." + key + "=" + value);
    }

    std::set<std::string> ready;

private:
    using Step = Engine::Task<> (TroubledMax::*)(Platform::AdCallbacks&, std::string);
    static MaxAdInfo Info(const std::string& id) {
        return {.adUnitIdentifier = id, .adFormat = "AD", .networkName = "House", .revenue = 0.002};
    }

    void Start(Step step, Platform::AdCallbacks& format, const std::string& id) { m_work.Run((this->*step)(format, id)); }
    Engine::Task<> LoadAd(Platform::AdCallbacks& format, std::string id) {
        loads.push_back(id);
        const Trouble now = trouble;
        co_await m_frame.Seconds(now == Trouble::Late ? 20 : 0.1);
        if (now == Trouble::NoFill || now == Trouble::Error) {
            format.OnAdLoadFailedEvent.Fire(id, {.code = now == Trouble::NoFill ? MaxErrorInfo::NoFill : -1});
            co_return;
        }
        ready.insert(id);
        for (int i = now == Trouble::Twice ? 2 : 1; i > 0; --i) format.OnAdLoadedEvent.Fire(id, Info(id));
    }
    Engine::Task<> ShowAd(Platform::AdCallbacks& format, std::string id) {
        const Trouble now = trouble;
        ready.erase(id);
        if (now == Trouble::Lost) co_return;
        co_await m_frame.Seconds(now == Trouble::Late ? 20 : 0.1);
        for (int i = now == Trouble::Twice ? 2 : 1; i > 0; --i) {
            if (now == Trouble::NoFill || now == Trouble::Error) {
                format.OnAdDisplayFailedEvent.Fire(id, {.code = -1}, Info(id));
                continue;
            }
            format.OnAdDisplayedEvent.Fire(id, Info(id));
            if (&format == &rewarded) format.OnAdReceivedRewardEvent.Fire(id, Info(id));
            format.OnAdHiddenEvent.Fire(id, Info(id));
        }
    }

    Engine::Frame& m_frame;
    Engine::TaskScope m_work;
};

// A backend for the minimum prices of ads.
class TroubledFloors : public Floor::DynamicFloorApiService {
public:
    explicit TroubledFloors(Engine::Container& c)
        : DynamicFloorApiService(c.Get<AdNetworksSettings>().floors, c.Get<Http::AuthorizedHttpRequestService>(),
                                 c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Engine::Frame>(),
                                 c.Get<Logging::IGlobalLogger>()),
          m_max(c.Get<TroubledMax>()), m_frame(c.Get<Engine::Frame>()) {}

    Engine::Task<Floor::DynamicFloorData> RequestFloor(Floor::DynamicFloorRequest request) override {
        requests.push_back(request.requestType + " " + request.adSource + " " + request.revenue);
        return Answer();
    }
    Engine::Task<Floor::DynamicV3FloorData> RequestV3Floor(Floor::DynamicV3FloorRequest request) override {
        requests.push_back(request.requestType + " " + request.adSource + " " + request.revenue);
        co_return Floor::DynamicV3FloorData{co_await Answer(), false};
    }
    Engine::Task<Floor::DynamicFloorData> RequestV4Floor(Floor::DynamicV4AdFloorRequest request,
                                                         Floor::DelayService&) override {
        requests.push_back("v4 " + std::to_string(request.impression_try));
        return Answer();
    }
    Engine::Task<Floor::DynamicV4GenericResponseData> SendAdFloorV4SessionRequest(Floor::DynamicV4AdFloorSessionRequest,
                                                                                  Floor::DelayService&) override {
        requests.push_back("v4 session");
        co_return Floor::DynamicV4GenericResponseData{(co_await Answer()).isSuccess, ""};
    }
    Engine::Task<Floor::DynamicV4GenericResponseData> SendAdFloorV4AdLoadedRequest(Floor::DynamicV4AdFloorAdLoadedRequest,
                                                                                   Floor::DelayService&) override {
        co_return Floor::DynamicV4GenericResponseData{(co_await Answer()).isSuccess, ""};
    }
    Engine::Task<Floor::DynamicV4GenericResponseData> SendAdFloorV4AdImpressionRequest(
        Floor::DynamicV4AdFloorAdImpressionRequest, Floor::DelayService&) override {
        co_return Floor::DynamicV4GenericResponseData{(co_await Answer()).isSuccess, ""};
    }

    std::vector<std::string> requests;

private:
    Engine::Task<Floor::DynamicFloorData> Answer() {
        const Trouble now = m_max.trouble;
        co_await m_frame.Seconds(now == Trouble::Late ? 15 : 0.1);
        if (now == Trouble::NoFill || now == Trouble::Error) co_return Floor::DynamicFloorData{};
        co_return Floor::DynamicFloorData{true, "0.7", "r1"};
    }

    TroubledMax& m_max;
    Engine::Frame& m_frame;
};

struct EventRecorder : Analytics::IAnalyticsService {
    void SendEvent(const Analytics::EventParams& event, Analytics::AnalyticsType) override {
        names.push_back(event.eventName);
        last = event;
    }
    std::vector<std::string> names;
    std::optional<Analytics::EventParams> last;
};

AdNetworksSettings Settings() {
    AdNetworksSettings settings;
    settings.nefta.androidAppId = "app";
    auto& units = settings.unitIds;
    units.interstitialSettings = {.androidID = {"i1", "i2"}, .androidDefaultUnitId = "i"};
    units.rewardedSettings.androidDefaultUnitId = "r";
    units.bannerSettings.androidDefaultUnitId = "b";
    units.dualTrackSettings.androidPlatformConfig = {{"id"}, {"if"}, {"rd"}, {}};
    auto& floors = settings.floors;
    floors.enableFloorLogic = true;
    floors.interstitialFloorSettings = {{{11, {"iH", "iM", "iL"}, "iC"}}, {500, 1000}};
    floors.rewardedFloorSettings = {{{11, {"rH", "rM", "rL"}, "rC"}}, {500, 1000}};
    floors.interstitialDynamicFloorSettings.androidPlatformKeys.defaultDynamicAdUnitKey = "i1v";
    floors.rewardedDynamicFloorSettings.androidPlatformKeys.defaultDynamicAdUnitKey = "r1v";
    floors.interstitialDynamicV3FloorSettings.androidPlatformKeys = {{}, "i3v", {}, "i3f"};
    floors.rewardedDynamicV3FloorSettings.androidPlatformKeys = {{}, "r3v", {}, "r3f"};
    floors.interstitialDynamicV4FloorSettings.androidPlatformKeys = {{}, "i4v"};
    floors.rewardedDynamicV4FloorSettings.androidPlatformKeys = {{}, "r4v"};
    return settings;
}

enum class Adapter : uint8_t { Nefta, Applovin };

struct AdNetworksTest : FrameworkTest {
    AdNetworksTest() {
        Logging::InstallLogging(container, folder.Path(), Logging::InTerminal::No);
        container.Instance(logger).As<Logging::IGlobalLogger, Logging::ILogger>();
        container.Instance(analytics).As<Analytics::IAnalyticsService>();
        container.Instance(device);
        container.Instance(max).As<Platform::MaxSdk>();
        container.Instance(nefta).As<Platform::NeftaSdk>();
        container.Instance(amazon).As<Platform::AmazonSdk>();
        container.Instance(appsflyer).As<Platform::AppsflyerSdk>();
        container.Instance(consent).As<Privacy::IConsentService>();
        container.Single<Privacy::AppTrackingTransparency>([this](Engine::Container&) {
            return std::make_unique<Privacy::AppTrackingTransparency>(advertisingId, device, logger);
        });
        InstallBackendAccess(container, {{{Http::Environment::Production, "http://nowhere", "s"}}, "game"});
    }

    void Install(Adapter adapter) {
        if (adapter == Adapter::Nefta) {
            Mediation::InstallNeftaAds(container, Settings(), "Quillbrook");
        } else {
            Mediation::InstallAdsCore(container, Settings(), "Quillbrook");
            Register<Mediation::ApplovinNetworks>(container);
            Register<Mediation::ApplovinInterstitialAdapter, IAdsElement>(container);
            Register<Mediation::ApplovinRewardedAdapter, IAdsElement>(container);
            Register<Mediation::ApplovinBanner, IAdsElement>(container);
            Register<Mediation::ApplovinAdsService, BaseAdsService>(container);
            container
                .Single<Mediation::ApplovinUnitIdsProvider>([this](Engine::Container& c) {
                    return std::make_unique<Mediation::ApplovinUnitIdsProvider>(c.Get<AdNetworksSettings>(), "android",
                                                                                logger);
                })
                .As<IUnitsIdsProvider>();
            container
                .Single<Mediation::ApplovinMarketingEventsSystem>([this](Engine::Container& c) {
                    return std::make_unique<Mediation::ApplovinMarketingEventsSystem>(max, max, c.Get<AdsAnalyticsTracker>(),
                                                                                      appsflyer, frame, logger);
                })
                .As<BaseMarketingEventsSystem>();
        }
        Register<TroubledFloors, Floor::DynamicFloorApiService>(container);
    }

    BaseAdsService& Start(FloorType type) {
        container.Get<AdsInitializingService>().Init(AdsFloorLogicConfig{
            .activateFloorLogic = type != FloorType::NoFloor, .interstitialFloorType = type, .rewardedFloorType = type});
        return container.Get<BaseAdsService>();
    }

    bool Finish(Engine::Task<bool> show) {
        for (int i = 0; i < 120 && !show.IsDone(); ++i) Run(1);
        return show.IsDone() && show.Take();
    }

    EventRecorder analytics;
    Platform::Device device;
    TroubledMax max{frame};
    Platform::NeftaStandIn nefta{max};
    Platform::AmazonStandIn amazon;
    Platform::AppsflyerStandIn appsflyer;
    Platform::AdvertisingIdStandIn advertisingId;
    struct Consent : Privacy::IConsentService {
        Privacy::ConsentStatus Status() const override { return Privacy::ConsentStatus::Success; }
        Engine::Task<Privacy::ConsentStatus> TryShow(bool, Engine::CancellationToken) override { co_return Status(); }
        Privacy::ConsentFormStatus FormStatus() const override { return Privacy::ConsentFormStatus::Obtained; }
        bool IsAdsAllowed() const override { return true; }
        void Reset() override {}
    } consent;
};

struct AnyTroubleTest : AdNetworksTest, testing::WithParamInterface<std::tuple<Adapter, FloorType, Trouble>> {};

TEST_P(AnyTroubleTest, AdsAreShownAgainWhenTheTroubleIsOver) {
    const auto [adapter, type, trouble] = GetParam();
    Install(adapter);
    max.trouble = trouble;
    BaseAdsService& ads = Start(type);
    Run(60);
    // Ads are requested while the trouble lasts. The wait for each interstitial is cancelled after a second.
    for (int i = 0; i < 3; ++i) {
        Finish(ads.ShowRewardedVideoAsync({}));
        auto left = ads.ShowInterstitialAsync({});
        Run(1);
        left.End();
        Run(45);
    }
    max.trouble = Trouble::None;
    Run(200);
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(ads.RewardedReady() && ads.InterReady()) << i;
        EXPECT_TRUE(Finish(ads.ShowRewardedVideoAsync({}))) << i;
        EXPECT_TRUE(Finish(ads.ShowInterstitialAsync({}))) << i;
        Run(10);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(AdNetworksTest, AnAdThatSendsNoEventsEndsWithoutARewardWhenTheNextAdIsShown) {
    Install(Adapter::Nefta);
    BaseAdsService& ads = Start(FloorType::NoFloor);
    Run(5);
    max.trouble = Trouble::Lost;
    auto lost = ads.ShowRewardedVideoAsync({});
    Run(200);
    EXPECT_FALSE(lost.IsDone());
    max.trouble = Trouble::None;
    EXPECT_TRUE(Finish(ads.ShowRewardedVideoAsync({})));
    ASSERT_TRUE(lost.IsDone());
    EXPECT_FALSE(lost.Take());
}

std::string NameOfCase(const testing::TestParamInfo<std::tuple<Adapter, FloorType, Trouble>>& info) {
    constexpr const char* names[] = {"NoTrouble", "NoFill", "Error", "Late", "Twice", "Lost"};
    const auto [adapter, type, trouble] = info.param;
    return std::string(adapter == Adapter::Nefta ? "Nefta_" : "Applovin_") + std::string(Engine::NameOf(type)) + "_" +
           names[static_cast<size_t>(trouble)];
}

INSTANTIATE_TEST_SUITE_P(WithNefta, AnyTroubleTest,
                         testing::Combine(testing::Values(Adapter::Nefta),
                                          testing::Values(FloorType::NoFloor, FloorType::Levels, FloorType::Control,
                                                          FloorType::Dynamic, FloorType::DynamicV3, FloorType::DynamicV4),
                                          testing::ValuesIn(Troubles)),
                         NameOfCase);
INSTANTIATE_TEST_SUITE_P(WithoutNefta, AnyTroubleTest,
                         testing::Combine(testing::Values(Adapter::Applovin),
                                          testing::Values(FloorType::NoFloor, FloorType::Levels, FloorType::Control,
                                                          FloorType::Dynamic),
                                          testing::ValuesIn(Troubles)),
                         NameOfCase);

struct LoadedOnDemandTest : AdNetworksTest {
    // Applies the configuration. Returns the ad units that the mediation SDK is told not to load by itself.
    std::string Places(bool isOptimized, FloorType interstitial, FloorType rewarded) {
        max.parameters.clear();
        container.Get<AdsInitializingService>().Init(AdsFloorLogicConfig{.activateFloorLogic = true,
                                                                         .interstitialFloorType = interstitial,
                                                                         .rewardedFloorType = rewarded,
                                                                         .enableMediationOptimization = isOptimized});
        const std::string key = "disable_b2b_ad_unit_ids=";
        return !max.parameters.empty() && max.parameters[0].starts_with(key) ? max.parameters[0].substr(key.size()) : "";
    }
};

TEST_F(LoadedOnDemandTest, AdsWithFloorPricesOrOptimizationAreLoadedOnDemandOnly) {
    Install(Adapter::Nefta);
    EXPECT_EQ(Places(false, FloorType::Levels, FloorType::DynamicV3), "iH, iM, iL, r3f, r3v");
    EXPECT_EQ(Places(false, FloorType::Control, FloorType::Dynamic), "r1v");
    EXPECT_EQ(Places(false, FloorType::NoFloor, FloorType::Control), "");
    EXPECT_EQ(Places(true, FloorType::Levels, FloorType::Levels), "id,if,rd");
}

TEST_F(LoadedOnDemandTest, WithoutNeftaTheFloorTypeDynamicV4HasNoAds) {
    Install(Adapter::Applovin);
    EXPECT_EQ(Places(true, FloorType::Levels, FloorType::DynamicV4), "iH, iM, iL");
    Run(5);
    EXPECT_TRUE(container.Get<BaseAdsService>().InterReady());
    EXPECT_FALSE(container.Get<BaseAdsService>().RewardedReady());
}

TEST_F(AdNetworksTest, EachAdSendsItsPlacementAndTheIdOfItsFloorRequest) {
    Install(Adapter::Nefta);
    User::UserInfo player;
    player.userId = 7;
    container.Get<User::UserService>().UpdateToken(User::TokenPair{"t", ""});
    container.Get<User::UserService>().UpdateAccount(player);
    BaseAdsService& ads = Start(FloorType::DynamicV4);
    Run(5);
    EXPECT_TRUE(Finish(ads.ShowInterstitialAsync({"win", "4", "standard", 5, "whatever"})));
    EXPECT_EQ(max.customData,
              R"({"level_type":"standard","level_order":5,"level_id":"4","placement":"win","ad_display_id":1,)"
              R"("ad_placement_type":"inter","creative_identifier":"","latency":0,"user_id":"7","request_id":"r1"})");
    EXPECT_NE(std::ranges::find(max.parameters, "i4v.vF8Sy=0.7"), max.parameters.end());
}

TEST_F(AdNetworksTest, TheFirstFloorRequestSendsTheRevenueOfTheLastAd) {
    Install(Adapter::Nefta);
    Start(FloorType::Dynamic);
    Run(5);
    auto& floors = container.Get<TroubledFloors>();
    EXPECT_EQ(floors.requests, std::vector<std::string>());
    // The floor request fails, so the minimum price is calculated from the revenue of the ad.
    max.trouble = Trouble::Error;
    max.interstitial.OnAdHiddenEvent.Fire("i1v", {.networkName = "House", .revenue = 0.0005});
    max.trouble = Trouble::None;
    Run(10);
    EXPECT_EQ(floors.requests.front(), "initial House 0.0005");
    EXPECT_NE(std::ranges::find(max.parameters, "i1v.vF8Sy=0.05"), max.parameters.end());
}

TEST_F(AdNetworksTest, TheBackendChoosesOnlyAmongShippedAdUnits) {
    Install(Adapter::Nefta);
    auto& units = container.Get<IUnitsIdsProvider>();
    const struct {
        std::vector<std::string> wanted;
        bool hasChanged;
        const char* id;
    } cases[] = {{{}, false, "i"},
                 {{"x", "i"}, false, "i"},
                 {{"x", "i2"}, true, "i2"},
                 {{"i2", "i1"}, true, "i1"},
                 {{"x"}, false, "i1"}};
    for (const auto& c : cases) {
        AdsUnitIdsConfig config;
        config.defaultTypeConfig.androidPlatformConfig.interstitialUnitIds = c.wanted;
        EXPECT_EQ(units.TryApply(config), c.hasChanged);
        EXPECT_EQ(units.GetNoFloorInterstitialUnitId(), c.id);
    }
}

TEST_F(AdNetworksTest, EachFloorTypeHasItsOwnAdUnits) {
    Install(Adapter::Nefta);
    const auto& units = container.Get<IUnitsIdsProvider>();
    const struct {
        AdUnit unit;
        const char* interstitial;
        const char* rewarded;
    } cases[] = {{AdUnit::NoFloor, "i", "r"},          {AdUnit::Dynamic, "i1v", "r1v"},
                 {AdUnit::DynamicV3, "i3v", "r3v"},    {AdUnit::DynamicV3Fallback, "i3f", "r3f"},
                 {AdUnit::DynamicV4, "i4v", "r4v"},    {AdUnit::DualTrack, "id", "rd"},
                 {AdUnit::DualTrackFallback, "if", ""}};
    for (const auto& c : cases) {
        EXPECT_EQ(units.GetUnitId(c.unit, AdElementType::Interstitial), c.interstitial);
        EXPECT_EQ(units.GetUnitId(c.unit, AdElementType::Rewarded), c.rewarded);
    }
    EXPECT_EQ(units.GetBannerUnitId(), "b");
}

struct Format : DisabledAd {
    using DisabledAd::DisabledAd;
    bool IsReady() const override { return isReady; }
    const AdElementInfo* ElementInfo() const override { return &info; }
    bool isReady = true;
    AdElementInfo info;
};

TEST_F(AdNetworksTest, AnInterstitialThatPaysMoreReplacesTheRewardedAd) {
    Format interstitial(AdElementType::Interstitial), rewarded(AdElementType::Rewarded);
    const struct {
        const char* name;
        bool isReady;
        double interRevenue;
        const char* network;
        bool isExcluding, isInterstitial;
    } cases[] = {
        {"no rewarded ad", false, 0, "a", true, true},
        {"equal revenue", true, 0.02, "a", true, false},
        {"higher revenue", true, 0.03, "a", true, true},
        {"always excluded", true, 0.03, "FACEBOOK", true, false},
        {"excluded by the configuration", true, 0.03, "liar", true, false},
        {"exclusion is off", true, 0.03, "liar", false, true},
    };
    for (const auto& c : cases) {
        AdsElementsComparer comparer({true, true, true, {"Liar"}, c.isExcluding}, analytics, interstitial, rewarded);
        rewarded.isReady = c.isReady;
        rewarded.info = {.revenue = 0.02, .network = "b"};
        interstitial.info = {.revenue = c.interRevenue, .network = c.network};
        EXPECT_EQ(&comparer.GetActiveAds(rewarded) == &interstitial, c.isInterstitial) << c.name;
        EXPECT_EQ(&comparer.GetActiveAds(interstitial), &interstitial) << c.name;
    }
    EXPECT_EQ(analytics.names,
              (std::vector<std::string>{"inter_instead_rewarded", "inter_win_rewarded", "inter_win_rewarded"}));
}

TEST_F(AdNetworksTest, EqualRevenueWithinASecondIsReportedOnce) {
    Install(Adapter::Nefta);
    Start(FloorType::NoFloor);
    Run(5);
    analytics.names.clear();
    const auto pay = [&](double revenue) {
        max.interstitial.OnAdRevenuePaidEvent.Fire("i", {.adFormat = "AD", .networkName = "House", .revenue = revenue});
    };
    const auto told = [&] { return std::ranges::count(std::exchange(analytics.names, {}), "ad_revenue_paid"); };
    pay(0.0123), pay(0.0123004), pay(0.0124);
    Run(1.5);
    EXPECT_EQ(told(), 2);
    pay(0.0123);
    Run(1.5);
    EXPECT_EQ(told(), 1);
}

TEST_F(AdNetworksTest, EachRetryPolicyHasItsOwnDelays) {
    const auto listed = [](auto schedule, std::initializer_list<int32_t> numbers) {
        std::vector<double> seconds;
        for (const int32_t number : numbers) {
            const std::optional<double> delay = schedule(number);
            seconds.push_back(delay.value_or(-1));
        }
        return seconds;
    };
    using Seconds = std::vector<double>;
    EXPECT_EQ(listed(Floor::DynamicExponentialRetry(), {0, 1, 5, 6, 40}), (Seconds{1, 2, 32, 60, 60}));
    EXPECT_EQ(listed(Floor::DynamicListRetry({5, 10}), {0, 1, 9}), (Seconds{5, 10, 10}));
    EXPECT_EQ(listed(Floor::DynamicListRetry({}), {0, 3}), (Seconds{2, 2}));
    EXPECT_EQ(listed(Floor::FiniteExponentialDelayPolicy(2, 2), {0, 1, 2}), (Seconds{1, 2, -1}));
    EXPECT_EQ(listed(Floor::FiniteListDelayPolicy({3}), {0, 1}), (Seconds{3, -1}));
    EXPECT_EQ(listed(Floor::InfiniteExponentialDelayPolicy(2, 5), {0, 2, 9}), (Seconds{1, 4, 5}));
    EXPECT_EQ(listed(Floor::InfiniteListDelayPolicy({}, 4), {0, 9}), (Seconds{4, 4}));

    Floor::DynamicRetryService retry(frame, Floor::DynamicListRetry({2}));
    auto first = retry.TryStartRetry();
    EXPECT_FALSE(retry.TryStartRetry().Take());
    Run(2.1);
    EXPECT_TRUE(first.Take());
}

TEST_F(AdNetworksTest, AFloorRequestWithoutASignInFailsAfterThreeSeconds) {
    Install(Adapter::Nefta);
    Floor::DynamicFloorApiService& api = container.Get<TroubledFloors>();
    auto request = api.Floor::DynamicFloorApiService::RequestFloor({});
    Run(2.9);
    EXPECT_FALSE(request.IsDone());
    Run(0.2);
    ASSERT_TRUE(request.IsDone());
    EXPECT_FALSE(request.Take().isSuccess);
}

}
}
