#include "Game/SimulationServer/SimulationServer.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include "Engine/Records/RecordJson.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/SimulationServer/LevelSimulationRunner.h"
#include "Tests/Game/Core/SampleLevel.h"

namespace Game::SimulationServer {

using Core::PaywallStrategyType;

class SimulationServerTest : public testing::Test {
protected:
    struct SilentLogger : Velmora::Logging::ILogger {
        bool IsEnabled(Velmora::Logging::LogLevel) const override { return false; }
        void Write(const Velmora::Logging::LogEntry&) override {}
    };

    static SimulationRequest SampleRequest() {
        SimulationRequest request;
        request.levelJson = Core::Levels::MakeSampleLevel();
        request.accuracy = 12;
        request.penalty = 5;
        request.isStableMoves = true;
        request.movesLimitFrom = 90;
        request.movesLimitTo = 110;
        return request;
    }

    static httplib::Response Received(const httplib::Result& result) {
        if (result) return *result;
        httplib::Response none;
        none.status = 0;
        none.body = "no response: " + httplib::to_string(result.error());
        return none;
    }

    SimulationResponse Simulate(const SimulationRequest& request) {
        const auto response =
            Received(httplib::Client("localhost", port).Post("/simulate", Engine::ToJson(request), "application/json"));
        EXPECT_EQ(response.status, 200) << response.body;
        return Engine::FromJson<SimulationResponse>(response.body).value_or(SimulationResponse{});
    }

    SilentLogger logger;
    SimulationServer server{logger};
    const int port = server.Start(0);
};

TEST_F(SimulationServerTest, InvalidRequestsGetAnErrorResponse) {
    const auto refused = [](auto change) {
        SimulationRequest request = SampleRequest();
        change(request);
        return Engine::ToJson(request);
    };
    struct Case {
        const char* method;
        const char* path;
        std::string body;
        int status;
        const char* answer;
    };
    const Case cases[] = {
        {"GET", "/simulate", "", 405, R"({"error":"Method not allowed"})"},
        {"POST", "/health", "x", 405, R"({"error":"Method not allowed"})"},
        {"GET", "/health/", "", 404, R"({"error":"Not found"})"},
        {"POST", "/simulate", "", 400, R"({"error":"Request body is empty"})"},
        {"POST", "/simulate", "{nonsense", 400, R"({"error":"Invalid level JSON"})"},
        {"POST", "/simulate", "{}", 400, R"({"error":"Invalid level JSON"})"},
        {"POST", "/simulate", refused([](SimulationRequest& request) { request.movesLimitFrom = 0; }), 400,
         R"({"error":"Invalid moves limit range: 0 - 110"})"},
        {"POST", "/simulate", refused([](SimulationRequest& request) {
             request.enableLockers = true;
             request.patterns.resize(2);
             request.lockerPatternTo = 2;
         }),
         400, R"({"error":"Invalid lockers pattern range: 0 - 2"})"},
        {"POST", "/simulate", std::string(17 * 1024 * 1024, ' '), 413, R"({"error":"Request body is too large"})"},
    };
    for (const Case& c : cases) {
        httplib::Request request;
        request.method = c.method;
        request.path = c.path;
        request.body = c.body;
        const auto response = httplib::Client("localhost", port).send(request);
        ASSERT_TRUE(response) << c.path;
        EXPECT_EQ(response->status, c.status) << c.path;
        EXPECT_EQ(response->body, c.answer);
        EXPECT_EQ(response->get_header_value("Content-Type"), "application/json");
        EXPECT_EQ(response->get_header_value("Access-Control-Allow-Origin"), "*");
    }
}

TEST_F(SimulationServerTest, TheServerFindsADealWithTheRequestedNumberOfMoves) {
    const SimulationResponse response = Simulate(SampleRequest());
    ASSERT_TRUE(response.success) << response.error;
    EXPECT_GE(response.steps, 90);
    EXPECT_LE(response.steps, 110);
    EXPECT_EQ(response.lockerPatternID, -1);

    const LevelJson& file = *response.levelJson;
    EXPECT_EQ(file.movesLimit, response.steps);
    EXPECT_EQ(file.accuracy, 12);
    EXPECT_TRUE(file.isStableMoves);

    const auto stored = Engine::FromJson<Core::Levels::Level>(Engine::ToJson(file));
    const auto level = std::get<Core::Levels::LevelDto>(Core::Levels::LevelDataHandler::Convert(*stored));
    const Core::LogicDataContext context{.levelData = &level};
    Core::SimulationController controller(context);
    // The controller plays its first game with the strategy "Priority" and the second with "Equality".
    if (response.strategyType == "Equality") {
        controller.TryToWinLevel();
        controller.Reset();
    }
    const Core::SimulationResult result = controller.TryToWinLevel();
    EXPECT_TRUE(result.isWon);
    EXPECT_EQ(result.stepsAmount, response.steps);
}

TEST_F(SimulationServerTest, TheServerReturnsAnErrorIfNoDealFits) {
    SimulationRequest request = SampleRequest();
    request.movesLimitFrom = request.movesLimitTo = 3;
    const SimulationResponse response = Simulate(request);
    EXPECT_FALSE(response.success);
    EXPECT_FALSE(response.levelJson);
    EXPECT_EQ(response.attempts, 100);
    EXPECT_EQ(response.error, "Failed to find suitable configuration after 100 attempts");
}

TEST_F(SimulationServerTest, APresetChoosesTheLockerPatternOfEachLevel) {
    SimulationRequest request = SampleRequest();
    request.movesLimitFrom = 1;
    request.movesLimitTo = 500;
    request.enableLockers = true;
    request.patterns = {{.id = 40},
                        {.id = 41, .lockers = {{.lockerType = 1, .locker = {1, 3, 0}, .keys = {{1, 0, 1}}}}},
                        {.id = 42, .lockers = {{.lockerType = 1, .locker = {1, 99, 0}}}}};
    request.lockerPatternFrom = request.lockerPatternTo = 1;
    EXPECT_EQ(Simulate(request).lockerPatternID, 41);

    request.useLockerPreset = true;
    request.lockerPreset = {{"x", 0}, {"7", 1}, {"7", 0}};
    EXPECT_EQ(Simulate(request).lockerPatternID, 40);
    request.lockerPreset = {{"8", 1}};
    EXPECT_EQ(Simulate(request).lockerPatternID, -1);
    request.lockerPreset = {{"7", 2}};
    const SimulationResponse refused = Simulate(request);
    EXPECT_EQ(refused.error, "Invalid lockers pattern");
    EXPECT_EQ(refused.lockerPatternID, 42);
}

TEST(LevelLockerPresetLoaderTest, IfALevelHasSeveralEntriesTheLastOneIsUsed) {
    using Patterns = std::map<int32_t, int32_t>;
    EXPECT_EQ(LevelLockerPresetLoader::Load(
                  R"([{"id": "7", "lockerPattern": 1}, {"id": "x", "lockerPattern": 2}, {"id": "7", "lockerPattern": 3}])"),
              (Patterns{{7, 3}}));
    EXPECT_EQ(LevelLockerPresetLoader::Load("nonsense"), Patterns());
}

TEST_F(SimulationServerTest, ALevelWithTheContentTypeOfAFormIsAccepted) {
    std::string body = Engine::ToJson(SampleRequest());
    // Makes the body larger than the forms that httplib accepts by default.
    body.append(10'000, ' ');
    const auto response =
        Received(httplib::Client("localhost", port).Post("/simulate", body, "application/x-www-form-urlencoded"));
    EXPECT_EQ(response.status, 200) << response.body;
}

// Without data, `curl -X POST` sends no Content-Length.
TEST_F(SimulationServerTest, TheServerDoesNotWaitForABodyWithoutAContentLength) {
    for (const auto& [path, answer] : {std::pair("/simulate", "Request body is empty"), {"/health", "Method not allowed"}}) {
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        const timeval patience{.tv_sec = 1, .tv_usec = 0};
        setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        const sockaddr_in address{.sin_family = AF_INET,
                                  .sin_port = htons(static_cast<uint16_t>(port)),
                                  .sin_addr = {htonl(INADDR_LOOPBACK)},
                                  .sin_zero = {}};
        ASSERT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        const std::string request = std::string("POST ") + path + " HTTP/1.1\r\nHost: localhost\r\n\r\n";
        send(connection, request.data(), request.size(), 0);
        std::string received;
        char part[4096];
        for (ssize_t size = 0; (size = recv(connection, part, sizeof part, 0)) > 0;) {
            received.append(part, static_cast<size_t>(size));
        }
        close(connection);
        EXPECT_NE(received.find(answer), std::string::npos) << path << ": " << received;
    }
}

TEST_F(SimulationServerTest, TwoServersCannotShareAPort) { EXPECT_EQ(SimulationServer(logger).Start(port), 0); }

TEST_F(SimulationServerTest, SlowClientsDoNotBlockOtherRequests) {
    std::atomic<bool> isAnswered = false;
    std::vector<std::thread> senders;
    for (int i = 0; i < 20; ++i) {
        senders.emplace_back([&] {
            httplib::Client("localhost", port)
                .Post(
                    "/simulate", 100,
                    [&](size_t, size_t, httplib::DataSink& sink) {
                        std::this_thread::sleep_for(std::chrono::milliseconds(20));
                        return !isAnswered && sink.write(" ", 1);
                    },
                    "application/json");
        });
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    httplib::Client client("localhost", port);
    client.set_read_timeout(std::chrono::seconds(1));
    const auto response = client.Get("/health");
    EXPECT_TRUE(response);
    isAnswered = true;
    for (std::thread& sender : senders) {
        sender.join();
    }
}

TEST_F(SimulationServerTest, ASimulationCanBeStopped) {
    std::stop_source ending;
    ending.request_stop();
    const SimulationResponse response = LevelSimulationRunner(logger, ending.get_token()).ProcessLevel(SampleRequest());
    EXPECT_FALSE(response.success);
    EXPECT_EQ(response.attempts, 0);
}

TEST_F(SimulationServerTest, TheServerSimulatesOneLevelAtATimeAndStillAnswersHealthChecks) {
    SimulationRequest request = SampleRequest();
    request.movesLimitFrom = request.movesLimitTo = 3;
    const std::string body = Engine::ToJson(request);
    std::atomic<int> refused = 0;
    std::vector<std::thread> clients;
    for (int i = 0; i < 4; ++i) {
        clients.emplace_back([&] {
            httplib::Client client("localhost", port);
            for (int round = 0; round < 20; ++round) {
                const auto simulated = Received(client.Post("/simulate", body, "application/json"));
                EXPECT_NE(simulated.status, 0) << simulated.body;
                refused += simulated.status == 429;
                const auto health = Received(client.Get("/health"));
                EXPECT_EQ(health.status, 200) << health.body;
            }
        });
    }
    for (std::thread& client : clients) {
        client.join();
    }
    EXPECT_GT(refused, 0);
    EXPECT_LT(refused, 80);
}

}
