#include "Engine/Web/Client.h"

#include <gtest/gtest.h>

#include "Engine/Compression/Gzip.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"
#include "Tests/Engine/Web/CannedServer.h"

namespace Engine::Web {
namespace {

std::string AnswerWith(std::string_view body, std::string_view headers = "") {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + std::string(headers) + "\r\n" +
           std::string(body);
}

std::string MovedTo(const std::string& url, int status = 302) {
    return "HTTP/1.1 " + std::to_string(status) + " Moved\r\nContent-Length: 4\r\nLocation: " + url + "\r\n\r\ngone";
}

struct WebClientTest : testing::Test {
    Answer Send(Request request) { return live.Finish(client.Send(std::move(request))); }

    LiveFrame live;
    Client client{live.frame};
};

TEST_F(WebClientTest, ARequestIsSentWithItsHeadersAndACompressedAnswerIsRead) {
    const std::string compressed = Compression::Gzip("hello");
    CannedServer server({AnswerWith(compressed, "Content-Encoding: gzip\r\nX-Note:  one \r\n")});
    const Answer answer = Send({.method = Method::Post,
                                .url = server.Url("/a?b=" + Escape("c d/é")),
                                .headers = {{"accept-encoding", "gzip"}, {"X-Empty", ""}, {"X-Split", "a\r\nX-Evil: b"}},
                                .body = "{}"});
    EXPECT_EQ(answer.outcome, Outcome::Success);
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, "hello");
    EXPECT_EQ(answer.receivedBytes, compressed.size());
    EXPECT_EQ(answer.Find("x-note"), "one");
    const std::string sent = server.Requests()[0];
    EXPECT_TRUE(sent.starts_with("POST /a?b=c%20d%2F%C3%A9 HTTP/1.1\r\n")) << sent;
    EXPECT_TRUE(sent.ends_with("\r\n\r\n{}")) << sent;
    for (const char* expected : {"\r\naccept-encoding: gzip\r\n", "\r\nX-Empty:\r\n", "\r\nX-Split: aX-Evil: b\r\n"}) {
        EXPECT_NE(sent.find(expected), std::string::npos) << expected << sent;
    }
    EXPECT_EQ(sent.find("Content-Type"), std::string::npos);
}

TEST_F(WebClientTest, FailuresAreReturnedWithTheirOutcome) {
    const std::string bomb = Compression::Gzip(std::string(1'000'000, ' '));
    struct {
        const char* what;
        std::string answer;
        Outcome outcome;
        int status;
        std::string body;
    } const cases[] = {
        {"an error status keeps its body", "HTTP/1.1 500 No\r\nContent-Length: 3\r\n\r\nbad", Outcome::StatusError, 500,
         "bad"},
        {"a truncated body", "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf", Outcome::ConnectionError, 200, ""},
        {"an answer that is not HTTP", "nonsense\r\n\r\n", Outcome::DataError, 0, ""},
        {"no answer", "", Outcome::ConnectionError, 0, ""},
        {"a damaged gzip body", AnswerWith("no gzip", "Content-Encoding: gzip\r\n"), Outcome::DataError, 200, ""},
        {"a body that is too large when decompressed", AnswerWith(bomb, "Content-Encoding: gzip\r\n"), Outcome::DataError,
         200, ""},
    };
    for (const auto& each : cases) {
        CannedServer server({each.answer});
        const Answer answer = Send({.url = server.Url(),
                                    .headers = {{"Accept-Encoding", "gzip"}},
                                    .timeoutSeconds = each.answer.empty() ? 0.05 : 30,
                                    .maximumBytes = 100'000});
        EXPECT_EQ(answer.outcome, each.outcome) << each.what << ": " << answer.error;
        EXPECT_EQ(answer.status, each.status) << each.what;
        EXPECT_EQ(answer.body, each.body) << each.what;
        if (each.answer.empty()) EXPECT_GE(answer.seconds, 0.05);
    }
    EXPECT_EQ(Send({.url = "http://127.0.0.1:1/"}).outcome, Outcome::ConnectionError);
    EXPECT_EQ(Send({.url = "file:///etc/hostname"}).outcome, Outcome::DataError);
    EXPECT_EQ(Send({.url = "nonsense://"}).outcome, Outcome::DataError);
}

TEST_F(WebClientTest, ARedirectIsFollowedOnlyToTheSameServer) {
    CannedServer stranger({AnswerWith("stolen")});
    CannedServer server({MovedTo("/new", 307), AnswerWith("here"), MovedTo(stranger.Url())});
    const Request request{
        .method = Method::Post, .url = server.Url("/old"), .headers = {{"X-API-KEY", "secret"}}, .body = "{}"};
    const Answer followed = Send(request);
    EXPECT_EQ(followed.body, "here");
    EXPECT_TRUE(server.Requests()[1].starts_with("POST /new ")) << server.Requests()[1];

    const Answer refused = Send(request);
    EXPECT_EQ(refused.outcome, Outcome::StatusError);
    EXPECT_EQ(refused.status, 302);
    EXPECT_TRUE(stranger.Requests().empty());
}

TEST_F(WebClientTest, ADownloadedFileIsCompleteOrDoesNotExist) {
    TemporaryFolder folder;
    CannedServer server({AnswerWith("level"), "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf", AnswerWith(""),
                         "HTTP/1.1 404 No\r\nContent-Length: 3\r\n\r\nbad"});
    const Request request{.url = server.Url(), .saveTo = folder / "file"};
    EXPECT_EQ(Send(request).body, "");
    EXPECT_EQ(folder.Read("file"), "level");
    const Answer half = Send(request);
    EXPECT_EQ(half.receivedBytes, 4u);
    EXPECT_EQ(half.Find("Content-Length"), "10");
    EXPECT_FALSE(std::filesystem::exists(request.saveTo));
    EXPECT_EQ(Send(request).outcome, Outcome::Success);
    EXPECT_TRUE(std::filesystem::exists(request.saveTo));
    EXPECT_EQ(Send(request).body, "bad");
    EXPECT_FALSE(std::filesystem::exists(request.saveTo));

    CannedServer another({AnswerWith("level")});
    EXPECT_EQ(Send({.url = another.Url(), .saveTo = folder / "no-folder" / "file"}).outcome, Outcome::DataError);
}

TEST_F(WebClientTest, SlowCallsDelayNeitherAnswersNorTimeouts) {
    constexpr size_t slowCalls = 9, mostCalls = 40;
    std::vector<std::string> answers(slowCalls);
    answers.push_back(AnswerWith("quick"));
    answers.resize(mostCalls);
    CannedServer server(answers);
    std::vector<Task<Answer>> slow;
    const auto callSlowly = [&](size_t count) {
        while (slow.size() < count) slow.push_back(client.Send({.url = server.Url()}));
    };
    callSlowly(slowCalls);
    while (server.Requests().size() < slowCalls) live.frame.Run(0.001);
    EXPECT_EQ(Send({.url = server.Url(), .timeoutSeconds = 10}).body, "quick");

    callSlowly(mostCalls);
    const Answer answer = Send({.url = server.Url(), .timeoutSeconds = 0.05});
    EXPECT_EQ(answer.outcome, Outcome::ConnectionError);
    EXPECT_GE(answer.seconds, 0.05);
}

TEST_F(WebClientTest, ARequestIsCancelledByItsTokenItsTaskOrItsClient) {
    CannedServer server({"", "", ""});
    auto own = std::make_unique<Client>(live.frame);
    CancellationSource source;
    auto cancelled = own->Send({.url = server.Url()}, source.Token());
    auto ended = own->Send({.url = server.Url()});
    auto orphaned = own->Send({.url = server.Url()});
    source.Cancel();
    EXPECT_EQ(cancelled.Status(), TaskStatus::Cancelled);
    ended.End();
    own.reset();
    EXPECT_EQ(orphaned.Status(), TaskStatus::Cancelled);
}

}
}
