/*
 * Checks the two ways of calling the backend: HttpService, which sends a finished request, and
 * AuthorizedHttpRequestService, which has the request built with the player's token and refreshes
 * that token once it has expired. A typical test signs a Phone in, makes the server simulate
 * faults, starts calls and then compares the responses with the number of calls that reached a
 * route. Some tests leave a call unfinished on purpose, because they have to act while a refresh
 * is still under way.
 */
#include <gtest/gtest.h>

#include "Engine/Tasks/Together.h"

#include "Tests/Modules/Backend/Phone.h"

namespace Velmora::Http {
namespace {

struct HttpTest : testing::Test {
    TestBackend backend;
};

struct Echo {
    // The default differs from the 3 in the answers, so a field that was not read would be
    // noticed.
    int32_t gdprStatus = -1;
    RECORD(Echo);
};
RECORD_MEMBERS(Echo, "Tests.Echo", gdprStatus)

TEST_F(HttpTest, BackendAnswersAreMappedToResults) {
    Phone phone(backend);
    EXPECT_EQ(phone.SignIn().result, Login::AuthResult::Success);
    const std::string taken = R"({"error":{"code":"MultiplyAccountException"}})";
    struct {
        int status;
        std::string body;
        ErrorType errorType;
        std::string errorCode;
        std::string errorMessage;  // a part of the message
        int responseCode;
        // Empty if the response carries no record. That is no error in itself: the answer with
        // null data and the 204 both count as a success.
        std::optional<int> data;
    } const cases[] = {
        {200, R"({"data":{"gdprStatus":3},"error":null})", ErrorType::None, "", "", 200, 3},
        {200, R"({"data":null})", ErrorType::None, "", "", 200, {}},
        {204, "", ErrorType::None, "", "", 204, {}},
        {200, "no JSON", ErrorType::Unknown, "", "JSON", 0, {}},
        {409, taken, ErrorType::WebRequestError, "MultiplyAccountException", taken, 409, {}},
        {429,
         R"({"error":{"code":"ApiRateLimitException"}})",
         ErrorType::WebRequestError,
         "ApiRateLimitException",
         "",
         429,
         {}},
        {502, "<html>", ErrorType::WebRequestError, "Undefined", "JSON", 502, {}},
    };
    int lostSessions = 0;
    // Of all the cases only the 409 has the code that ends a session. The other error answers must
    // not raise this event, so the count is 1 at the end.
    const auto subscription = phone.authorized.OnAuthenticationInvalid.Subscribe([&](const std::string& code) {
        EXPECT_EQ(code, "MultiplyAccountException");
        ++lostSessions;
    });
    for (const auto& each : cases) {
        // The 204 case has no body of its own, so a line break is passed to the fault in its
        // place.
        backend.server.SimulateFault({.status = each.status, .body = each.body.empty() ? "\n" : each.body});
        const auto response = phone.Finish(phone.authorized.Request<Echo>(phone.BuildPing()));
        EXPECT_EQ(response.errorType, each.errorType) << each.body;
        EXPECT_EQ(response.errorCode, each.errorCode) << each.body;
        // An empty expected text is found in every message, so those cases leave the message
        // unchecked.
        EXPECT_NE(response.errorMessage.find(each.errorMessage), std::string::npos) << each.body << response.errorMessage;
        EXPECT_EQ(response.responseCode, each.responseCode) << each.body;
        EXPECT_EQ(response.response ? std::optional(response.response->gdprStatus) : std::nullopt, each.data) << each.body;
    }
    EXPECT_EQ(lostSessions, 1);
}

TEST_F(HttpTest, CallsWithAnExpiredTokenShareOneRefresh) {
    Phone phone(backend);
    phone.SignIn();
    const std::string expired = phone.user.AccessToken();
    backend.server.SimulateFault({.expireTokens = true});
    std::vector<Engine::Task<HttpResponse<std::string>>> calls;
    // All calls are started before the first is finished, so they meet the expired token together
    // and have to wait for the same refresh.
    for (int i = 0; i < 200; ++i) calls.push_back(phone.authorized.Request(phone.BuildPing()));
    for (const auto& response : phone.Finish(Engine::AllOf(std::move(calls)))) {
        EXPECT_TRUE(response.IsSuccess()) << response.errorMessage;
    }
    EXPECT_EQ(backend.server.CallsTo("api/secure/refresh-token"), 1);
    // Proves that the calls succeeded with a new token and not because the old one was still
    // accepted.
    EXPECT_NE(phone.user.AccessToken(), expired);
}

TEST_F(HttpTest, TheRefreshTokenIsKeptIfTheBackendSendsOnlyANewAccessToken) {
    Phone phone(backend);
    phone.SignIn();
    const std::string refreshToken = phone.user.RefreshToken();
    backend.server.SimulateFault({.expireTokens = true});
    // This fault is limited to the refresh route. Its answer has no refreshToken, and the stored
    // one must not be overwritten with an empty text, or the next refresh would have nothing to
    // send.
    backend.server.SimulateFault({.route = "refresh-token", .status = 200, .body = R"({"data":{"accessToken":"new"}})"});
    phone.Finish(phone.authorized.Request(phone.BuildPing()));
    EXPECT_EQ(phone.user.AccessToken(), "new");
    EXPECT_EQ(phone.user.RefreshToken(), refreshToken);
}

TEST_F(HttpTest, ARefreshContinuesWhenTheCallThatStartedItIsCancelled) {
    Phone phone(backend);
    phone.SignIn();
    backend.server.SimulateFault({.expireTokens = true});
    // The long delay holds the refresh open until EndFaults is called, so the steps between happen
    // while it is running.
    backend.server.SimulateFault({.route = "refresh-token", .delaySeconds = 60});
    Engine::CancellationSource impatient;
    auto first = phone.authorized.Request(phone.BuildPing(), impatient.Token());
    // The refresh must have reached the server before the cancellation; otherwise the test would
    // only cancel a plain request.
    ASSERT_TRUE(backend.live.RunUntil([&] { return backend.server.CallsTo("api/secure/refresh-token") == 1; }));
    auto second = phone.authorized.Request(phone.BuildPing());
    // The second call now depends on a refresh that it did not start. The cancellation may end the
    // first call but not the refresh they share.
    impatient.Cancel();
    EXPECT_EQ(first.Status(), Engine::TaskStatus::Cancelled);
    backend.server.EndFaults();
    EXPECT_TRUE(phone.Finish(std::move(second)).IsSuccess());
    // Still 1: the second call has used the running refresh and has not sent another.
    EXPECT_EQ(backend.server.CallsTo("api/secure/refresh-token"), 1);
}

TEST_F(HttpTest, AFailedRefreshFailsAllWaitingCallsAndIsRetriedByTheNextCall) {
    Phone phone(backend);
    phone.SignIn();
    backend.server.SimulateFault({.expireTokens = true});
    // Enough uses to make the refresh fail for the waiting calls and also for the later one.
    backend.server.SimulateFault({.route = "refresh-token", .times = 100, .status = 500, .code = "Undefined"});
    std::vector<Engine::Task<HttpResponse<std::string>>> calls;
    for (int i = 0; i < 3; ++i) calls.push_back(phone.authorized.Request(phone.BuildPing()));
    for (const auto& response : phone.Finish(Engine::AllOf(std::move(calls)))) {
        EXPECT_EQ(response.errorType, ErrorType::WebRequestError);
        // The callers see the 401 of their own request, not the 500 of the refresh behind it.
        EXPECT_EQ(response.responseCode, 401);
        EXPECT_EQ(response.errorCode, "");
    }
    // The count is compared with its earlier value, so the test makes no claim about how many
    // refreshes the three calls needed together.
    const int refreshes = backend.server.CallsTo("api/secure/refresh-token");
    phone.Finish(phone.authorized.Request(phone.BuildPing()));
    // A failed refresh is not remembered: the next call tries again, exactly once.
    EXPECT_EQ(backend.server.CallsTo("api/secure/refresh-token"), refreshes + 1);
}

TEST_F(HttpTest, APlayerWhoSignsOutDuringARefreshStaysSignedOut) {
    Phone phone(backend);
    phone.SignIn();
    backend.server.SimulateFault({.expireTokens = true});
    backend.server.SimulateFault({.route = "refresh-token", .delaySeconds = 60});
    auto call = phone.authorized.Request(phone.BuildPing());
    ASSERT_TRUE(backend.live.RunUntil([&] { return backend.server.CallsTo("api/secure/refresh-token") == 1; }));
    // The session ends while the refresh is still held back. EndFaults then lets its answer
    // arrive, and the new tokens must not sign the player in again.
    phone.login.TerminateSession();
    backend.server.EndFaults();
    EXPECT_FALSE(phone.Finish(std::move(call)).IsSuccess());
    EXPECT_FALSE(phone.user.IsAuthorized());
}

TEST_F(HttpTest, NothingIsSentForAPlayerWhoIsNotSignedIn) {
    Phone phone(backend);
    const auto response = phone.Finish(phone.authorized.Request(phone.BuildPing()));
    EXPECT_EQ(response.errorCode, "ApiJwtException");
    EXPECT_EQ(response.errorMessage, "Not authorized user");
    // The error comes from the client itself, before a request leaves the device.
    EXPECT_EQ(backend.server.CallsTo("api/health/ping-with-auth"), 0);
}

TEST_F(HttpTest, OnlyARequestWithoutAnAnswerIsSentAgain) {
    // No server is expected at this port, so the request fails without an answer and the response
    // code stays 0.
    Phone lost(backend, "lost", "http://127.0.0.1:1");
    std::vector<int32_t> asked;
    auto request = lost.builder.Build({.route = "api/health/ping"});
    // Gets the number of the retry, counted from 0, and returns the wait in milliseconds or
    // nothing to give up. Here 0 and 1 give 1000 each and 2 gives nothing: three questions and at
    // least 2 seconds of waiting.
    request.retryService = [&](int32_t retryNum) -> std::optional<int32_t> {
        asked.push_back(retryNum);
        return retryNum < 2 ? std::optional(1000) : std::nullopt;
    };
    const double start = backend.live.frame.Time();
    const auto response = lost.Finish(lost.http.Request(request));
    EXPECT_EQ(response.errorType, ErrorType::WebRequestError);
    EXPECT_EQ(response.responseCode, 0);
    EXPECT_EQ(asked, (std::vector{0, 1, 2}));
    EXPECT_GE(backend.live.frame.Time() - start, 2);

    Engine::CancellationSource leaving;
    request.retryService = [&](int32_t) {
        // Cancels just before a wait of one hour begins. The request must end at once and not
        // sleep through it.
        leaving.Cancel();
        return std::optional(3'600'000);
    };
    EXPECT_EQ(lost.Finish(lost.http.Request(request, leaving.Token())).errorType, ErrorType::RequestCanceled);

    Phone phone(backend);
    // Only one call fails, so a second attempt would succeed. Code 500 and a count of 1 show that
    // an answer, even a bad one, is final.
    backend.server.SimulateFault({.times = 1, .status = 500});
    request = phone.builder.Build({.route = "api/health/ping"});
    EXPECT_EQ(phone.Finish(phone.http.Request(request)).responseCode, 500);
    EXPECT_EQ(backend.server.CallsTo("api/health/ping"), 1);
}

// Servers outside this project rely on this format, so it must not change.
TEST_F(HttpTest, SignedRequestsHaveTheExpectedFormat) {
    Engine::ManualClock clock;
    // The time is part of the signed body, so it has to be fixed for the text to be comparable. It
    // appears in ts unchanged, in milliseconds.
    clock.SetUtcNow(Engine::UtcTime(std::chrono::milliseconds(1'700'000'000'123)));
    const AuthorizedRequestBuilder builder(TestBackend::ConfigurationFor("https://server"), clock);
    const HttpRequest post = builder.Build({.accessToken = "token", .route = "api/note"});
    EXPECT_EQ(post.url, "https://server/game/api/note");
    EXPECT_EQ(post.body, R"({"request_data":{"ts":"1700000000123"},"sig":"8379fb41d3fb6b1d331f046e049452cd"})");
    EXPECT_EQ(post.headers[0].name + "=" + post.headers[0].value, "X-API-KEY=token");
    EXPECT_EQ(post.headers[1].name + "=" + post.headers[1].value, "accept-encoding=gzip");
    const HttpRequest get = builder.Build({.route = "/api/ping", .requestMethod = RequestMethod::Get});
    // A GET has an empty body and carries the time in its query. A leading slash of the route is
    // kept, which gives the double slash.
    EXPECT_EQ(get.url + get.body, "https://server/game//api/ping?ts=1700000000123");
}

TEST_F(HttpTest, TheBackendRejectsWrongSignatures) {
    Phone phone(backend);
    phone.SignIn();
    // BuildPing returns a function, and the second pair of parentheses calls it to get the signed
    // request.
    auto request = phone.BuildPing()();
    // Changes the body after signing, so that sig no longer fits. The length stays the same and
    // the JSON valid, which leaves the signature as the reason for the refusal.
    request.body.replace(request.body.find("ts"), 2, "tz");
    const auto response = phone.Finish(phone.http.Request(request));
    EXPECT_EQ(response.responseCode, 400);
    EXPECT_NE(response.errorMessage.find("ApiSigException"), std::string::npos);
}

}
}
