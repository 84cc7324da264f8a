/*
 * Checks that saving and loading a player's record through ICloudStorage gives the right result
 * for good answers, lost sessions, faults and cancelled calls, and that the recommended timeout
 * follows the connection. Every test gets its own TestBackend with a running server and one Phone
 * that talks to it. Load and Save reduce a round trip to its CloudProcessResult, which keeps the
 * tables of cases short. Without a sign-in a load ends in SessionError, so the storage tests call
 * SignIn before they expect a success.
 */
#include <gtest/gtest.h>

#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Tests/Modules/Backend/Phone.h"

namespace Velmora::CloudStorage {
namespace {

struct Progress {
    std::string mergeState;
    std::string progress;
    // The saves below leave this at zero; the timestamps that are compared come from the answers.
    int64_t timestamp = 0;
    RECORD(Progress);
};
RECORD_MEMBERS(Progress, "Tests.Progress", mergeState, progress, timestamp)

struct Weight {
    float weight = 0;
    RECORD(Weight);
};
RECORD_MEMBERS(Weight, "Tests.Weight", weight)

struct CloudStorageTest : testing::Test {
    TestBackend backend;
    // Declared after the backend because it keeps a reference to it: it is built later and
    // destroyed first.
    Phone phone{backend};
    ICloudStorage& cloud = phone.container->Get<ICloudStorage>();

    CloudProcessResult Load() { return phone.Finish(cloud.TryLoad<Progress>("api/user-progress/get")).result; }
    CloudProcessResult Save() {
        return phone.Finish(cloud.TrySave<Progress>("api/user-progress/update", Progress{"state", "packed"})).result;
    }
};

TEST_F(CloudStorageTest, TheLatestSaveIsLoaded) {
    EXPECT_EQ(Load(), CloudProcessResult::SessionError);
    phone.SignIn();
    const auto first = phone.Finish(cloud.TrySave<Progress>("api/user-progress/update", Progress{"state", "packed"}));
    const auto second = phone.Finish(cloud.TrySave<Progress>("api/user-progress/update", Progress{"state", "repacked"}));
    EXPECT_GT(second.data->timestamp, first.data->timestamp);
    const auto loaded = phone.Finish(cloud.TryLoad<Progress>("api/user-progress/get"));
    EXPECT_EQ(loaded.data->progress, "repacked");
    EXPECT_EQ(loaded.data->timestamp, second.data->timestamp);
}

TEST_F(CloudStorageTest, EachFailureReturnsTheMatchingResult) {
    phone.SignIn();
    const auto error = [](const std::string& code) { return R"({"error":{"code":")" + code + "\"}}"; };
    struct {
        int status;
        std::string body;
        CloudProcessResult load;
        CloudProcessResult save;
    } const cases[] = {
        {200, R"({"data":null})", CloudProcessResult::Error, CloudProcessResult::HttpError},
        {409, error("MultiplyAccountException"), CloudProcessResult::SessionError, CloudProcessResult::SessionError},
        {400, error("ApiSigException"), CloudProcessResult::SessionError, CloudProcessResult::SessionError},
        {400, error("ApiValidationException"), CloudProcessResult::HttpError, CloudProcessResult::HttpError},
        {500, "no JSON", CloudProcessResult::HttpError, CloudProcessResult::HttpError},
    };
    for (const auto& each : cases) {
        // Two uses, one for the load and one for the save, so that no fault is left over for the
        // next case.
        backend.server.SimulateFault({.times = 2, .status = each.status, .body = each.body});
        EXPECT_EQ(Load(), each.load) << each.body;
        EXPECT_EQ(Save(), each.save) << each.body;
    }

    const auto save = [&](auto record, CloudRetryConfig retry) {
        return phone.Finish(cloud.TrySave<Progress>("api/user-progress/update", record, retry)).result;
    };
    // JSON has no NaN, so this ends in Error and not in the HttpError of a request that the server
    // refused.
    EXPECT_EQ(save(Weight{NAN}, {}), CloudProcessResult::Error);
    // Negative retry values must not prevent the one regular attempt.
    EXPECT_EQ(save(Progress{"state", "packed"}, {-1, -1}), CloudProcessResult::Success);
    EXPECT_EQ(save(Weight{1}, {}), CloudProcessResult::HttpError) << "the record contains no progress";
    // The refused Weight record has not replaced the progress saved before it.
    EXPECT_EQ(phone.Finish(cloud.TryLoad<Progress>("api/user-progress/get")).data->progress, "packed");

    Engine::CancellationSource source;
    // The task is kept without being finished, so the Load below overlaps with it and is turned
    // away.
    auto first = cloud.TryLoad<Progress>("api/user-progress/get", {}, source.Token());
    EXPECT_EQ(Load(), CloudProcessResult::MultipleRequests);
    source.Cancel();
    EXPECT_EQ(phone.Finish(std::move(first)).result, CloudProcessResult::Cancelled);
    // The cancelled call no longer blocks the next one.
    EXPECT_EQ(Load(), CloudProcessResult::Success);
}

TEST_F(CloudStorageTest, TheRecommendedTimeoutDependsOnTheConnection) {
    using NetworkQuality::ConnectionQuality;
    const NetworkQuality::NetworkHealthSettings settings;
    // Each upper limit belongs to the better quality: 60 is still Ultra and 60.5 is High, 900 is
    // still Low and 901 is VeryLow.
    const std::pair<double, ConnectionQuality> cases[] = {{60, ConnectionQuality::Ultra},
                                                          {60.5, ConnectionQuality::High},
                                                          {400, ConnectionQuality::Medium},
                                                          {900, ConnectionQuality::Low},
                                                          {901, ConnectionQuality::VeryLow}};
    for (const auto& [milliseconds, quality] : cases) EXPECT_EQ(settings.Evaluate(milliseconds), quality) << milliseconds;

    auto& network = phone.container->Get<NetworkQuality::NetworkQualityService>();
    backend.server.SimulateFault({.delaySeconds = 0.13});
    const int32_t slow = phone.Finish(network.GetRecommendedTimeout());
    EXPECT_GE(slow, 10);
    phone.device.network = Platform::NetworkReachability::None;
    // Without a network the last result is returned and no ping is sent, which is why the count
    // stays at 1.
    EXPECT_EQ(phone.Finish(network.GetRecommendedTimeout()), slow);
    EXPECT_EQ(backend.server.CallsTo("api/health/ping"), 1);
    phone.device.network = Platform::NetworkReachability::CarrierNetwork;
    // A failed ping on the carrier network gives the fixed value 20 and not the result remembered
    // from before.
    backend.server.SimulateFault({.status = 500});
    EXPECT_EQ(phone.Finish(network.GetRecommendedTimeout()), 20);
}

}
}
