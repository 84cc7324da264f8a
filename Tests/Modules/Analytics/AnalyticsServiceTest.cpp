#include "Modules/Analytics/AnalyticsService.h"

#include "Engine/Tasks/ErrorReporter.h"
#include "Modules/Analytics/OutsideElements.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora::Analytics {
namespace {

struct Listener : IAnalyticsElement {
    AnalyticsType type;
    std::string heard;
    bool fails = false;
    explicit Listener(AnalyticsType of) : type(of) {}

    AnalyticsType Type() const override { return type; }
    void SendEvent(const EventParams& event) override {
        if (fails) throw std::runtime_error("no more room");
        heard += event.eventName;
    }
};

TEST(AnalyticsServiceTest, AFilterOrAnErrorOfOneReceiverDoesNotAffectTheOthers) {
    Listener firebase(AnalyticsType::Firebase), appsflyer(AnalyticsType::Appsflyer), inHouse(AnalyticsType::InHouse);
    AnalyticsEventFilter filter;
    AnalyticsCoreSettings settings;
    Logging::LogRecorder log;
    AnalyticsService service({&firebase, &appsflyer, &inHouse}, filter, settings, log);
    IAnalyticsService& analytics = service;

    std::string seen;
    const auto looking = service.EventInvoked.Subscribe(
        [&](const AnalyticEventInfo& event) { seen += event.name + ": " + ToFriendlyString(event.analyticsType); });
    analytics.SendEvent(EventParams("a"));
    firebase.fails = true;
    analytics.SendEvent(EventParams("b"), AnalyticsType::AllPossible);
    firebase.fails = false;
    filter.AddFilter("c", AnalyticsType::Firebase | AnalyticsType::Appsflyer);
    filter.ClearFilters(std::vector<std::string>{"c"}, AnalyticsType::Appsflyer);
    EXPECT_FALSE(filter.IsFilterSet("c", AnalyticsType::All));
    EXPECT_EQ(seen, "");
    settings.invokedEventInfo = true;
    analytics.SendEvent(EventParams("c"), AnalyticsType::All | AnalyticsType::InHouse);
    analytics.SendEvent(EventParams("C"), AnalyticsType::Firebase);

    EXPECT_EQ(firebase.heard, "aC");
    EXPECT_EQ(appsflyer.heard, "abc");
    EXPECT_EQ(inHouse.heard, "bc");
    EXPECT_EQ(seen, "c: Firebase | Appsflyer | InHouseC: Firebase");
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST(EventParamsTest, DecimalCommasBecomePoints) {
    const std::pair<EventValue, const char*> cases[] = {{0.5f, "0.5"},
                                                        {"0,5", "0.5"},
                                                        {"12,50", "12.50"},
                                                        {"-1 000,5", "-1000.5"},
                                                        {"12,", "12"},
                                                        {"12,40,", "12,40,"},
                                                        {"a,b", "a,b"},
                                                        {",5", "0.5"},
                                                        {"1,5E2", "150"},
                                                        {"1.2,3", "1.2,3"},
                                                        {"\u22123,75", "-3.75"},
                                                        {true, "True"},
                                                        {EventValue(), ""},
                                                        {uint64_t{1} << 63, "9223372036854775808"},
                                                        {Utils::Decimal{499, 2}, "4.99"},
                                                        {"en, de", "en, de"},
                                                        {"{\"a\":1,\"b\":2}", "{\"a\":1,\"b\":2}"}};
    for (const auto& [value, expected] : cases) EXPECT_EQ(value.ToPlainText(), expected);
    // `Add` ignores the second "x". `AddIfKnown` ignores negative numbers and empty texts.
    EXPECT_EQ(EventParams("a").Add("x", 1).Add("x", 2).AddIfKnown("y", -1).AddIfKnown("z", "").params.size(), 1u);
}

struct OutsideElementsTest : testing::Test {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) {}};
    Engine::Frame frame{clock, errors};
    Platform::FirebaseAnalyticsStandIn firebase{frame};
    Platform::AppsflyerStandIn appsflyer;
    Platform::FacebookAnalyticsStandIn facebook;
};

TEST_F(OutsideElementsTest, EachSdkGetsEventsInItsOwnFormat) {
    const EventParams event("e", {{"int", 7},
                                  {"float", 7.5f},
                                  {"price", Utils::Decimal{125, 2}},
                                  {"bool", true},
                                  {"nothing", EventValue()},
                                  {"wide", uint64_t{9}},
                                  {"text", "3,75"}});
    FirebaseAnalyticsElement(firebase).SendEvent(event);
    const Platform::SentEvent typed{"e",
                                    {{"int", int64_t{7}},
                                     {"float", 7.5},
                                     {"price", 1.25},
                                     {"bool", "True"},
                                     {"nothing", "NULL"},
                                     {"wide", "9"},
                                     {"text", "3,75"}}};
    EXPECT_EQ(firebase.sent.All().back(), typed);

    AppsflyerAnalyticsElement(appsflyer).SendEvent(event);
    const Platform::SentEvent words{"e",
                                    {{"int", "7"},
                                     {"float", "7.5"},
                                     {"price", "1.25"},
                                     {"bool", "True"},
                                     {"nothing", ""},
                                     {"wide", "9"},
                                     {"text", "3.75"}}};
    EXPECT_EQ(appsflyer.sent.All().back(), words);
}

TEST_F(OutsideElementsTest, FacebookGetsTheParameterNamedValueAsANumber) {
    FacebookAnalyticsElement element(facebook);
    element.SendEvent(EventParams("alone", {{"value", 4.99f}}));
    EXPECT_EQ(facebook.lastValue, 4.99f);
    EXPECT_TRUE(facebook.sent.All().back().parameters.empty());
    element.SendEvent(EventParams("more", {{"value", Utils::Decimal{250, 2}}, {"fb_currency", "EUR"}}));
    EXPECT_EQ(facebook.lastValue, 2.5f);
    EXPECT_EQ(facebook.sent.All().back().parameters.size(), 2u);
    element.SendEvent(EventParams("worthless", {{"value", "free"}}));
    EXPECT_EQ(facebook.sent.All().size(), 2u);
    element.SendEvent(EventParams("plain", {{"a", 1}}));
    EXPECT_EQ(facebook.lastValue, std::nullopt);
}

}
}
