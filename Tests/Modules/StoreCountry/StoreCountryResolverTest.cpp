#include "Modules/StoreCountry/StoreCountryResolver.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::StoreCountry {
namespace {

struct StoreCountryTest : FrameworkTest {
    Platform::StoreCountryStandIn store;
    std::unique_ptr<StoreCountryResolver> resolver = std::make_unique<StoreCountryResolver>(store, frame, logger);

    CountrySourceStatus Resolve() {
        auto country = resolver->ResolveAsync();
        Run(0.1);
        return country.Take().status;
    }
};

TEST_F(StoreCountryTest, TheStoreIsAskedUntilTheCountryIsKnown) {
    store.answer = {.countryCode = "US", .nativeStatus = 3};
    EXPECT_EQ(Resolve(), CountrySourceStatus::Failed);
    store.answer = {.countryCode = "  "};
    EXPECT_EQ(Resolve(), CountrySourceStatus::Failed);
    store.answer = {.countryCode = " de "};
    EXPECT_EQ(Resolve(), CountrySourceStatus::Success);
    EXPECT_EQ(resolver->ResolveAsync().Take().country, "DE");
    EXPECT_EQ(resolver->ResolveAsync().Take().source, CountrySource::Store);
    EXPECT_EQ(store.requests, 3);
}

TEST_F(StoreCountryTest, TheAnswerThatThereIsNoStoreIsKept) {
    store.answer = {.hasStore = false};
    EXPECT_EQ(Resolve(), CountrySourceStatus::NotApplicable);
    EXPECT_EQ(Resolve(), CountrySourceStatus::NotApplicable);
    EXPECT_EQ(resolver->ResolveAsync().Take().source, CountrySource::None);
    EXPECT_EQ(store.requests, 1);
}

TEST_F(StoreCountryTest, AnExceptionOfTheStoreIsReturnedAsAFailure) {
    struct NoStore : Platform::StoreCountryStandIn {
        void GetStoreCountryCode(std::function<void(const Platform::StoreCountryAnswer&)>) override {
            throw std::runtime_error("no store");
        }
    } noStore;
    EXPECT_EQ(StoreCountryResolver(noStore, frame, logger).ResolveAsync().Take().status, CountrySourceStatus::Failed);
}

TEST_F(StoreCountryTest, SimultaneousCallsShareOneRequestAndAreCancelledWithTheResolver) {
    store.isSlow = true;
    Engine::CancellationSource leaving;
    auto first = resolver->ResolveAsync(leaving.Token());
    auto second = resolver->ResolveAsync();
    leaving.Cancel();
    EXPECT_EQ(first.Take().status, CountrySourceStatus::Cancelled);
    store.GiveAnswer();
    Run(0.1);
    EXPECT_EQ(second.Take().country, "US");
    EXPECT_EQ(store.requests, 1);

    resolver = std::make_unique<StoreCountryResolver>(store, frame, logger);
    auto late = resolver->ResolveAsync();
    resolver.reset();
    EXPECT_EQ(late.Take().status, CountrySourceStatus::Cancelled);
    store.GiveAnswer();
    Run(0.1);
}

}
}
